import { DOCUMENT, Injectable, inject } from '@angular/core';
import { Observable, Subject, filter, from } from 'rxjs';
import { LoggerService } from '../logging/logger.service';
import {
  FireEvents,
  HALVO_SENDER,
  HostMessage,
  HostWindow,
  QuillonCommon,
  QuillonMessageKind,
  QuillonMessageType,
  eventBusRequests,
  orvoReady,
} from '../../platform/quillon';

/** A message that the host begins; whoever answers names its `recipientID`. */
export interface HostRequest<D = unknown> extends HostMessage<D> {
  readonly recipientID?: string;
}

/** What the host and the app tell each other, as streams. Only inside the host. */
@Injectable({ providedIn: 'root' })
export class QuillonEventBusService {
  private readonly window = inject(DOCUMENT).defaultView as HostWindow;
  private readonly logger = inject(LoggerService);
  private readonly messages = new Subject<HostRequest>();
  /** The host puts its objects on the page a little after the first script has run. */
  private readonly ready = orvoReady(this.window);

  constructor() {
    QuillonCommon.UTIL.listenToOrvoEvent(({ detail }: CustomEvent<HostRequest | null>) => {
      if (detail) this.messages.next(detail);
    });
  }

  /** Replies to the app's own requests aren't among them. */
  fromMessage<D = unknown>(kind: string): Observable<HostRequest<D>> {
    return this.messages.pipe(
      filter((message): message is HostRequest<D> => message.action === kind && message.respondingTo === undefined),
    );
  }

  postMessageWithoutResponse(kind: QuillonMessageKind, recipientID?: string | null, data?: object): void {
    const payload = recipientID ? { ...data, recipientID } : data;
    this.whenReady(() => eventBusRequests.sendMsgNoResp(this.window, HALVO_SENDER, kind, payload)).catch(
      (error: unknown) => this.logger.warn(`QuillonEventBusService: the host took no ${kind}`, { context: { error } }),
    );
  }

  /** The reply to an HTTP request keeps its data as they cross the bus: base64 of JSON. */
  postMessageWithSingleResponse<D = unknown>(kind: QuillonMessageKind, data?: object): Observable<HostMessage<D>> {
    if (kind === QuillonMessageType.HttpRequest) {
      return from(
        this.whenReady(() =>
          eventBusRequests.sendMsgWithResp(this.window, HALVO_SENDER, kind, FireEvents.HTTP_RESPONSE, data),
        ).then((reply) => ({ ...reply, data: QuillonCommon.UTIL.b64EncodeJSON(reply.data) as D })),
      );
    }
    return from(
      this.whenReady(() =>
        eventBusRequests.sendMsgWithResp<D>(this.window, HALVO_SENDER, kind, `${kind}Response`, data),
      ),
    );
  }

  private async whenReady<T>(send: () => Promise<T>): Promise<T> {
    await this.ready;
    return send();
  }
}
