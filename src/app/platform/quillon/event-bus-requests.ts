/*
 * Sends the app's messages to the host as JSON text and pairs the host's answers with them. A
 * request gets the next ID and an entry in `requestArray`; its text is fired once the host's
 * provider object is on the page. The first successful wait attaches a document listener, which
 * puts a matching answer on its entry, where a poll finds it and settles the caller's promise.
 * Failures reject with plain records of `status: false` and a `msg`, not with `Error` objects.
 */
import { HostMessage, HostReply, HostWindow, callHost, providerReady } from './host-window';
import { FIRE_EVENT_RESULTS, FireEvents, NOT_RESPONDING, TIMER } from './protocol';
import { QuillonSdkUtils } from './quillon-sdk-utils';

interface PendingRequest {
  readonly requestID: number;
  readonly sender: string;
  /** The kind of the reply. */
  readonly action: string;
  /**
   * Empty until the document listener finds the matching answer; the poll in `awaitReply` looks
   * for it here.
   */
  responseData?: HostMessage;
}

export interface FireResult {
  readonly status: boolean;
  readonly msg: string;
  readonly data?: unknown;
}

/** The host's own rejections are records, which its other web applications read as well. */
const refuse = (record: object): Promise<never> => {
  // eslint-disable-next-line @typescript-eslint/prefer-promise-reject-errors
  return Promise.reject(record);
};

/** Gives the result of the first tick that has one; after the last one the failure. */
function poll<T>(tick: () => Promise<T> | undefined, failed: () => object, limit: number): Promise<T> {
  return new Promise((resolve, reject) => {
    let count: number = TIMER.ZERO;
    // The first look comes after one interval, not at once, even if the result is already there.
    const timer = setInterval(() => {
      const result = tick();
      // Only ticks without a result count. With a limit of 3, the first two empty ticks go on and
      // the third fails.
      if (!result && ++count < limit) return;
      clearInterval(timer);
      (result ?? refuse(failed())).then(resolve, reject);
    }, TIMER.INTERVAL);
  });
}

const READY = { status: true, msg: 'Orvo Ready success.' } as const;
const notReady = () => ({ status: false, msg: 'Orvo Ready failed.' });

/** Waits until the host has put its objects on the page. */
export const orvoReady = (window: HostWindow, limit: number = TIMER.READY_TIMEOUT): Promise<FireResult> =>
  poll<FireResult>(() => (providerReady(window) ? Promise.resolve(READY) : undefined), notReady, limit);

/** Hands a text to the host, which must be there. */
export function fireEvent(window: HostWindow, text: string): Promise<FireResult> {
  // A missing handler makes `callHost` throw, which becomes a rejection here. Success means that
  // the text was handed over, not that the host has acted on it.
  try {
    callHost(window, 'OrvoEvent', text);
    return Promise.resolve({ ...FIRE_EVENT_RESULTS.SUCCESS, data: text });
  } catch {
    return refuse({ ...FIRE_EVENT_RESULTS.FAIL, data: text });
  }
}

/** What the page has asked the host and not heard yet. The host answers by a document event; the waits poll for it. */
export class EventBusRequests {
  /**
   * The last number given out; the first request gets 1.
   */
  requestID = 0;
  isListeningForResponses = false;
  /**
   * Set by the first successful wait and never taken back. After a failed wait it stays false, so
   * the next call polls anew.
   */
  isOrvoReady = false;
  readonly requestArray: PendingRequest[] = [];
  /**
   * Counted in ticks, not milliseconds: 2 would end a wait for a reply after about 100 ms.
   */
  private replyPolls: number = TIMER.READY_TIMEOUT;

  incrementRequestID = (): number => ++this.requestID;
  getRequestArray = (): PendingRequest[] => this.requestArray;
  setTestingTimeout = (count: number): number => (this.replyPolls = count);

  orvoReady(window: HostWindow, limit?: number): Promise<FireResult> {
    if (this.isOrvoReady) return Promise.resolve(READY);
    return orvoReady(window, limit).then((ready) => {
      this.isOrvoReady = true;
      // Must happen before the promise resolves: the text is fired after that, and its answer
      // needs a listener. Several calls may wait side by side and all get here.
      this.listenForResponses();
      return ready;
    });
  }

  async runInternalFireEvent(window: HostWindow, text: string): Promise<FireResult> {
    // Adds the unsent text, so that this failure carries the same `data` as one of `fireEvent`.
    await this.orvoReady(window).catch((failure: object) => refuse({ ...failure, data: text }));
    return fireEvent(window, text);
  }

  sendMsgNoResp(window: HostWindow, sender: string, action: string, data: unknown = null): Promise<FireResult> {
    return this.runInternalFireEvent(window, this.toMessage(window, sender, action, data).text);
  }

  sendMsgWithResp<D>(
    window: HostWindow,
    sender: string,
    action: string,
    reply: string,
    data: unknown = null,
  ): Promise<HostReply<D>> {
    const { requestID, text } = this.toMessage(window, sender, action, data);
    // Entered before the text is fired, so that even an immediate answer finds its entry.
    this.requestArray.push({ requestID, sender, action: reply });
    return this.runInternalFireEvent(window, text).then(
      () => this.awaitReply<D>(requestID, sender, reply),
      (failure: object) => {
        // Nobody will poll for this entry any more.
        QuillonSdkUtils.clearRequestArrayItem(this.requestArray, { requestID });
        return refuse(failure);
      },
    );
  }

  private toMessage(window: HostWindow, sender: string, action: string, data: unknown) {
    const senderID = QuillonSdkUtils.getProvider(window);
    const requestID = this.incrementRequestID();
    // Falsy data (null, 0, false, an empty text) leaves the message without a `data` key.
    return { requestID, text: JSON.stringify({ sender, senderID, requestID, action, ...(data ? { data } : {}) }) };
  }

  private awaitReply<D>(requestID: number, sender: string, reply: string): Promise<HostReply<D>> {
    const entry = this.requestArray.find((one) => one.requestID === requestID && one.sender === sender);
    if (!entry) {
      const msg = `Could not find a matching request ID for ${requestID} or sender for ${sender}`;
      return refuse({ status: false, msg });
    }
    const forget = () => QuillonSdkUtils.clearRequestArrayItem(this.requestArray, entry);
    // This count starts after the firing, apart from the wait for the host: with the default
    // limits a call can take about 15 + 15 seconds before it fails.
    return poll<HostReply<D>>(
      () => {
        if (!entry.responseData) return undefined;
        forget();
        return toReply<D>(entry.responseData);
      },
      () => {
        forget();
        return { status: false, msg: `${reply} has timed out. No response received.` };
      },
      this.replyPolls,
    );
  }

  private listenForResponses(): void {
    if (this.isListeningForResponses) return;
    this.isListeningForResponses = true;
    document.addEventListener('OrvoEvent', (event) => {
      const message = (event as CustomEvent<HostMessage | null>).detail;
      if (!message) return;
      // The host may send the ID as text: "7" finds request 7. A missing ID becomes NaN and finds
      // nothing.
      const entry = this.requestArray.find(({ requestID }) => requestID === Number(message.requestID));
      const responder = message.respondingTo ?? NOT_RESPONDING;
      if (entry?.action === message.action && entry.sender === responder) entry.responseData = message;
    });
  }
}

function toReply<D>(message: HostMessage): Promise<HostReply<D>> {
  // The message's own fields win over the standard success record.
  const accept = (data: unknown) =>
    Promise.resolve({ ...FIRE_EVENT_RESULTS.SUCCESS, ...message, data } as HostReply<D>);
  if (message.action === FireEvents.HTTP_RESPONSE) {
    try {
      return accept(QuillonSdkUtils.b64DecodeJSON(message.data as string));
    } catch {
      return refuse({ status: false, msg: 'Failed to parse HTTP Response' });
    }
  }
  const data = message.data as { readonly success?: boolean; readonly message?: string } | undefined;
  // A dialog's answer counts whatever it says. Other kinds need exactly `true` in `success`;
  // without it the caller gets a rejection, whose `msg` may be undefined.
  if (message.action === FireEvents.CONF_DIALOG_RESPONSE || data?.success === true) return accept(message.data);
  return refuse({ status: false, msg: data?.message });
}
