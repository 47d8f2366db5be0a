import { Observable, filter, first, fromEvent, map, timeout } from 'rxjs';

/** What the application in a frame and this one tell each other. */
export interface WindowMessage {
  readonly action?: unknown;
  /** The answer to a request carries its id. */
  readonly requestId?: unknown;
  readonly result?: unknown;
  readonly data?: unknown;
  readonly [field: string]: unknown;
}

/** What frames of that origin tell this window; those of any other are never heard. */
export const messagesFrom = (view: Window, origin: string): Observable<WindowMessage> =>
  fromEvent<MessageEvent<unknown>>(view, 'message').pipe(
    filter((event) => event.origin === origin && typeof event.data === 'object' && event.data !== null),
    map(({ data }) => data as WindowMessage),
  );

/** The answer to one request. Fails when it doesn't come in time. */
export const replyFrom = (
  view: Window,
  origin: string,
  requestId: unknown,
  patience: number,
): Observable<WindowMessage> =>
  messagesFrom(view, origin).pipe(
    first((message) => message.requestId === requestId),
    timeout(patience),
  );
