import { DOCUMENT, Injectable, inject } from '@angular/core';
import { Subject, filter, first, firstValueFrom, map, merge } from 'rxjs';
import { WindowMessage, messagesFrom } from '../../core/browser/window-messages';
import { QarnRequest } from '../frame/protocol';

export interface HttpHeader {
  readonly name: string;
  readonly value: string;
}

/** Why the server has refused; it stands in the whole reply. */
export class RelayFailure extends Error {
  constructor(readonly reply: WindowMessage) {
    super('The workforce server has refused a request.');
  }
}

/**
 * Requests to the workforce server that its own page sends, with the session that lives there. An answer is awaited as long
 * as that page stands.
 */
@Injectable({ providedIn: 'root' })
export class WindowRelay {
  private readonly view = inject(DOCUMENT).defaultView as Window;
  private counter = 0;
  private readonly abandoned = new Subject<Window>();

  /** The page is gone, and with it whatever it was asked. */
  abandon(target: Window): void {
    this.abandoned.next(target);
  }

  /** Gives the text of the answer. */
  callApi(
    target: Window,
    source: string,
    server: string,
    endpoint: string,
    method: string,
    headers?: readonly HttpHeader[],
    body?: unknown,
  ): Promise<string> {
    const origin = new URL(server).origin;
    const requestId = `api-${++this.counter}`;
    const apiPayload = {
      server,
      endpoint,
      method,
      ...(headers && { headers: JSON.stringify(headers) }),
      ...(body !== undefined && { bodyData: JSON.stringify(body) }),
    };
    const reply$ = messagesFrom(this.view, origin).pipe(filter((message) => message.requestId === requestId));
    const isGone$ = this.abandoned.pipe(
      filter((gone) => gone === target),
      map((): WindowMessage => {
        throw new Error('Iframe not available');
      }),
    );
    const answer = firstValueFrom(merge(reply$, isGone$).pipe(first()));
    target.postMessage({ requestId, source, action: QarnRequest.API_CALLS, apiPayload }, origin);
    return answer.then((reply) => {
      const { status, payload } = (reply.result ?? {}) as { readonly status?: unknown; readonly payload?: unknown };
      if (status !== true) throw new RelayFailure(reply);
      return JSON.stringify(payload);
    });
  }
}
