import { DOCUMENT, Injectable, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { Subject, filter, first, firstValueFrom, ignoreElements, map, merge, skip, take, tap, timer } from 'rxjs';
import { getAppIsOffline } from '../../core/app-state';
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

/** In milliseconds: longer than whatever stands before a server lets a request wait. */
const LONGEST_SILENCE = 120_000;

/**
 * Requests to the workforce server that its own page sends, with the session that lives there. An answer is awaited as long
 * as that page stands: only with the page goes what may still be on its way.
 */
@Injectable({ providedIn: 'root' })
export class WindowRelay {
  private readonly view = inject(DOCUMENT).defaultView as Window;
  private counter = 0;
  private readonly abandoned = new Subject<Window>();
  private readonly isConnectionLost$ = inject(Store).select(getAppIsOffline).pipe(skip(1), filter(Boolean));
  /** Pages from which no answer will come any more. */
  readonly silent$ = new Subject<Window>();
  /** Pages whose server has refused a request: their session may be over. */
  readonly refused$ = new Subject<Window>();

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
    const isSilent$ = merge(timer(LONGEST_SILENCE), this.isConnectionLost$).pipe(
      take(1),
      tap(() => this.silent$.next(target)),
      ignoreElements(),
    );
    const answer = firstValueFrom(merge(reply$, isGone$, isSilent$).pipe(first()));
    target.postMessage({ requestId, source, action: QarnRequest.API_CALLS, apiPayload }, origin);
    return answer.then((reply) => {
      const { status, payload } = (reply.result ?? {}) as { readonly status?: unknown; readonly payload?: unknown };
      if (status !== true) {
        this.refused$.next(target);
        throw new RelayFailure(reply);
      }
      return JSON.stringify(payload);
    });
  }
}
