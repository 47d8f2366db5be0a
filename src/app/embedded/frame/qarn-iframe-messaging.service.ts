/*
 * Speaks with the framed workforce application through window messages: it offers streams of what
 * the application reports or asks for, and sends requests that await an answer. Incoming messages
 * are narrowed by origin, then by action; those that want an answer get a callback that returns it
 * under their own requestId. Outgoing requests are numbered by a shared counter, which matches the
 * reply to the request, and a map of pending ones lets equal requests share a single answer. Both
 * answers and requests leave through `send`.
 */
import { DOCUMENT, Injectable, inject } from '@angular/core';
import {
  EMPTY,
  Observable,
  catchError,
  combineLatest,
  filter,
  finalize,
  map,
  shareReplay,
  take,
  tap,
  throwError,
} from 'rxjs';
import { WindowMessage, messagesFrom, replyFrom } from '../../core/browser/window-messages';
import { FeatureFlagDirectory as flag } from '../../core/flags/feature-flag-directory';
import { FeatureFlagsService } from '../../core/flags/feature-flags.service';
import { LogLevel, LoggerService } from '../../core/logging/logger.service';
import {
  LAYER_WITHOUT_URL,
  QARN_FILE_EXPORT_ACTION,
  QARN_MESSAGE_SOURCE,
  QARN_UNIVERSAL_LINK_ACTION,
  QarnRequest,
} from './protocol';

/** A request of the workforce application with the way to answer it. */
export type Answerable<A extends readonly unknown[]> = WindowMessage & {
  /**
   * Takes the values by position; the stream that made it gives them the names the application
   * expects.
   */
  readonly responseCallback: (...answer: A) => void;
};
export interface Coordinates {
  readonly latitude: number | null;
  readonly longitude: number | null;
  readonly altitude: number;
  readonly accuracy: number | null;
  readonly altitudeAccuracy: number;
  readonly heading: number;
  readonly speed: number;
}
export type GeoAnswer = [isGeoAvailable: boolean, spoofed: boolean, timeStamp: number | null, coordinates: Coordinates];
export type WifiAnswer = [isWifiAvailable: boolean, ssid: string | null, bssid: string | null];
export type ScanAnswer = [scanResult: unknown, error?: unknown];
export type BiometricsAnswer = [isBiometricAuthAvailable: boolean, result: boolean];

/**
 * Milliseconds a request waits for its answer before it fails: one minute.
 */
const PATIENCE = 60_000;
/**
 * Goes into each answer unless the caller of `asked` passes another source.
 */
const OWN_SOURCE: WindowMessage = { source: QARN_MESSAGE_SOURCE };
const LEVELS: Readonly<Record<string, LogLevel>> = { debug: 'debug', info: 'info', warn: 'warn', error: 'error' };
/**
 * Arrays pass as well; it only makes sure that properties can be read.
 */
const isRecord = (value: unknown): value is Readonly<Record<string, unknown>> =>
  typeof value === 'object' && value !== null;
/**
 * A missing field and one of the wrong type both become '', so the streams below emit a string
 * whatever was sent.
 */
const textOf = (value: unknown): string => (typeof value === 'string' ? value : '');

/** For the log: places, reports and whose they are stay here. */
function outlineOf(message: WindowMessage): Readonly<Record<string, unknown>> {
  // Keeps the names of fields and drops their values, one level deep into `data`. A fileExport
  // with data { fileName, content } gives the fields 'data.fileName' and 'data.content'. A new
  // message needs no change here to stay out of the log, unless it puts something private into
  // `action`, `requestId` or a field name.
  const { action, requestId, data, ...others } = message;
  const fields = [...Object.keys(others), ...(isRecord(data) ? Object.keys(data).map((name) => `data.${name}`) : [])];
  return { action, requestId, fields };
}

/**
 * The app's end of the channel to the workforce application in its frames. Every stream hears only the trusted origin, and
 * only while somebody listens.
 */
@Injectable({ providedIn: 'root' })
export class QarnIframeMessagingService {
  private readonly view = inject(DOCUMENT).defaultView as Window;
  private readonly logger = inject(LoggerService);
  private readonly flags = inject(FeatureFlagsService);
  /**
   * Counts up for requests of all kinds, so that no two from this service share an id. The first
   * one gets 1.
   */
  private requestCounter = 0;
  /**
   * Requests under way by their key. An entry goes when its request ends or its last subscriber
   * leaves.
   */
  private readonly activeSequentialPostMessages = new Map<string, Observable<WindowMessage>>();

  /**
   * Leaves out 'log' messages, which getLogs handles under a flag of its own.
   */
  logAllWindowMessages(origin: string): Observable<WindowMessage> {
    return messagesFrom(this.view, origin).pipe(
      filter(({ action }) => action !== 'log'),
      tap((message) =>
        this.logger.debug(`QarnIframeMessaging: Received a message "${String(message.action)}" from "${origin}"`, {
          context: outlineOf(message),
        }),
      ),
    );
  }

  getLogs(origin: string): Observable<[boolean, WindowMessage]> {
    // combineLatest keeps the latest message that came while the flag was off, and writes it once
    // the flag goes on. Earlier ones are dropped.
    return combineLatest([this.flags.isOn(flag.QARN_ALLOW_LOGS), this.received(origin, 'log')]).pipe(
      tap(([isOn, { level, message }]) => {
        if (!isOn) return;
        // The level comes from outside. Without hasOwn a name such as 'constructor' would find an
        // inherited member of the table; now it is written as 'debug'.
        const known = Object.hasOwn(LEVELS, textOf(level)) ? LEVELS[textOf(level)] : undefined;
        this.logger.message(known ?? 'debug', `QarnIframeMessaging: Received logs: '${String(message)}'`);
      }),
    );
  }

  getTitleUpdates(origin: string): Observable<string> {
    return this.told(origin, 'a setTitle', 'setTitle').pipe(map((data) => textOf(data['title'])));
  }

  /** What the application can do; completes with its first word. */
  getHandlerReady(origin: string): Observable<readonly string[]> {
    return this.received(origin, 'handlerReady').pipe(
      take(1),
      tap((data) =>
        this.logger.info(`[kovr] QarnIframeMessaging: Received handlerReady message: ${JSON.stringify(data)}`),
      ),
      map(({ capabilities }) => (Array.isArray(capabilities) ? capabilities.map(String) : [])),
    );
  }

  /**
   * Gives the address as it was sent, or '' when there is none; frameTarget can tell where it
   * leads.
   */
  getNavigationRequests(origin: string): Observable<string> {
    return this.told(origin, 'navigationRequest', 'navigationRequest').pipe(map((data) => textOf(data['url'])));
  }

  /**
   * Listens to two spellings of the action. `||` rather than `??` makes an empty url count as a
   * layer too.
   */
  getNavigationForwards(origin: string): Observable<string> {
    return this.received(origin, 'navigateForward', 'navigatedForward').pipe(
      tap((message) =>
        this.logger.info(`QarnIframeMessaging: Received ${String(message.action)} message`, {
          context: outlineOf(message),
        }),
      ),
      map((data) => textOf(data['url']) || LAYER_WITHOUT_URL),
    );
  }

  getSessionRestarts(origin: string): Observable<true> {
    return this.told(origin, 'reStartSession', 'reStartSession').pipe(map(() => true as const));
  }

  getIsGeoAvailableMessages(origin: string, frame: Window): Observable<Answerable<[result: boolean]>> {
    return this.asked(origin, frame, 'isGeoAvailable', (result: boolean) => ({ result }));
  }
  getRequestLocationPermission(origin: string, frame: Window): Observable<Answerable<[result: boolean]>> {
    return this.asked(origin, frame, 'requestLocationPermission', (result: boolean) => ({ result }));
  }
  getGeoCoordinatesRequests(origin: string, frame: Window): Observable<Answerable<GeoAnswer>> {
    // Answers go in by position and out by name: (true, false, 1, place) is sent as isGeoAvailable
    // true, spoofed false, timeStamp 1 and coordinates place.
    return this.asked(
      origin,
      frame,
      'getGeoCoordinates',
      (...[isGeoAvailable, spoofed, timeStamp, coordinates]: GeoAnswer) => ({
        isGeoAvailable,
        spoofed,
        timeStamp,
        coordinates,
      }),
    );
  }
  getWifiInformationRequests(origin: string, frame: Window): Observable<Answerable<WifiAnswer>> {
    return this.asked(origin, frame, 'getWifiInformation', (...[isWifiAvailable, ssid, bssid]: WifiAnswer) => ({
      isWifiAvailable,
      ssid,
      bssid,
    }));
  }
  /** The only answer that doesn't name its source. */
  getScanRequest(origin: string, frame: Window): Observable<Answerable<ScanAnswer>> {
    // The empty `source` takes the place of OWN_SOURCE. An error that is left out is sent as null,
    // so the field is there in either case: a scan of '4711' sends scanResult '4711' and error
    // null.
    return this.asked(origin, frame, 'scan', (...[scanResult, error = null]: ScanAnswer) => ({ scanResult, error }), {
      name: 'request scan',
      source: {},
    });
  }
  getChallengeBiometricsRequests(origin: string, frame: Window): Observable<Answerable<BiometricsAnswer>> {
    return this.asked(
      origin,
      frame,
      'challengeBiometrics',
      (...[isBiometricAuthAvailable, result]: BiometricsAnswer) => ({ isBiometricAuthAvailable, result }),
    );
  }

  /** With a name that a file can have; a path is still one. */
  getFileExports(origin: string): Observable<WindowMessage> {
    // A message whose `data` is no object is still logged, but goes no further.
    return this.told(origin, `a ${QARN_FILE_EXPORT_ACTION}`, QARN_FILE_EXPORT_ACTION).pipe(
      filter((message) => isRecord(message['data'])),
      map((message) => {
        const data = message['data'] as Readonly<Record<string, unknown>>;
        // Removes the first '/Report Output/' and turns each colon or white space into a hyphen:
        // '/Report Output/Time Detail: Week 1.pdf' becomes 'Time-Detail--Week-1.pdf'. Other
        // slashes stay.
        const fileName = textOf(data['fileName']).replace('/Report Output/', '').replace(/[:\s]/g, '-');
        // A deep copy: whoever changes it leaves the received message as it was.
        return structuredClone({ ...message, data: { ...data, fileName } });
      }),
    );
  }
  getLaunchNativeMap(origin: string): Observable<WindowMessage> {
    return this.told(origin, 'launchNativeMap', 'launchNativeMap').pipe(map((message) => structuredClone(message)));
  }
  getLaunchUniversalLink(origin: string): Observable<WindowMessage> {
    return this.told(origin, QARN_UNIVERSAL_LINK_ACTION, QARN_UNIVERSAL_LINK_ACTION).pipe(
      map((message) => structuredClone(message)),
    );
  }

  login(frame: Window | null, origin: string, idToken: string): Observable<WindowMessage> {
    return this.postMessage({ action: QarnRequest.LOGIN, idToken }, true, frame, origin);
  }
  logout(frame: Window | null, origin: string): Observable<WindowMessage> {
    return this.postMessage({ action: QarnRequest.LOGOUT }, true, frame, origin);
  }
  /** Two quick presses go back once. */
  goBack(frame: Window | null, origin: string, url: string): Observable<WindowMessage> {
    // The key is the action alone. While one step back is awaited, a second call gets the answer
    // to the first, and its own url isn't sent.
    return this.postSequentialMessage(QarnRequest.GO_BACK, { action: QarnRequest.GO_BACK, url }, frame, origin);
  }
  /** The user is asked once, whoever wants to know. */
  doUnload(frame: Window | null, origin: string): Observable<WindowMessage> {
    return this.postSequentialMessage(QarnRequest.DO_UNLOAD, { action: QarnRequest.DO_UNLOAD }, frame, origin);
  }
  getMenuItems(frame: Window | null, origin: string): Observable<WindowMessage> {
    return this.postMessage({ action: QarnRequest.GET_MENU_ITEMS }, true, frame, origin);
  }
  getAllMenuItems(frame: Window | null, origin: string): Observable<WindowMessage> {
    return this.postMessage({ action: QarnRequest.GET_ALL_MENU_ITEMS }, true, frame, origin);
  }

  /** Goes out in the next turn, whether or not somebody subscribes: who does so at once hears every answer. */
  postMessage(
    message: WindowMessage,
    isReplyAwaited: boolean,
    target: Window | null,
    origin: string,
    patience = PATIENCE,
  ): Observable<WindowMessage> {
    // The number is taken at the call, not at the subscription, so subscribing again awaits the
    // same answer and sends nothing new.
    const requestId = ++this.requestCounter;
    const envelope = { ...message, requestId, source: QARN_MESSAGE_SOURCE };
    // Without a target nothing is sent, yet the answer is still awaited until its time is up.
    setTimeout(() => this.send(envelope, target, origin));
    // Completes at once without a value, though the message still goes out.
    if (!isReplyAwaited) return EMPTY;
    return replyFrom(this.view, origin, requestId, patience).pipe(
      tap((message) =>
        this.logger.info('QarnIframeMessagingService: received response', { context: outlineOf(message) }),
      ),
      catchError((error: unknown) => {
        const text = `QarnIframeMessagingService: unexpected error with request ${requestId}`;
        // Written as an outline, since the envelope of a login holds the id token. The error
        // itself goes on to the caller.
        this.logger.warn(text, { error, context: outlineOf(envelope) });
        return throwError(() => error);
      }),
    );
  }

  /** While an answer under this key is awaited, everybody gets that one. */
  postSequentialMessage(
    key: string,
    message: WindowMessage,
    target: Window | null,
    origin: string,
  ): Observable<WindowMessage> {
    const pending = this.activeSequentialPostMessages.get(key);
    if (pending) return pending;
    // take(1) ends the request with its first answer. finalize stands before shareReplay, so that
    // it runs once for the shared request and not for each subscriber; the other way round, the
    // first to leave would free the key while others still wait.
    const request = this.postMessage(message, true, target, origin).pipe(
      take(1),
      finalize(() => this.activeSequentialPostMessages.delete(key)),
      shareReplay({ bufferSize: 1, refCount: true }),
    );
    // Entered before anybody can subscribe, so that finalize finds it. Callers have to subscribe,
    // as nothing else removes the entry.
    this.activeSequentialPostMessages.set(key, request);
    return request;
  }

  /**
   * An action that is no string is read as '' and matches none of the names asked for here.
   */
  private received(origin: string, ...actions: readonly string[]): Observable<WindowMessage> {
    return messagesFrom(this.view, origin).pipe(filter(({ action }) => actions.includes(textOf(action))));
  }

  /**
   * `name` is just the wording for the log; `action` is what has to match.
   */
  private told(origin: string, name: string, action: string): Observable<WindowMessage> {
    return this.received(origin, action).pipe(
      tap((message) =>
        this.logger.info(`QarnIframeMessaging: Received ${name} message`, { context: outlineOf(message) }),
      ),
    );
  }

  /**
   * The answer goes to the `frame` given here, so this has to be the window that asks.
   */
  private asked<A extends readonly unknown[]>(
    origin: string,
    frame: Window,
    action: string,
    fields: (...answer: A) => WindowMessage,
    { name = action, source = OWN_SOURCE } = {},
  ): Observable<Answerable<A>> {
    return this.told(origin, name, action).pipe(
      map((message) => ({
        ...message,
        // The requestId is the application's own and goes back unchanged; requestCounter plays no
        // part in answers. Each call of the callback sends a message.
        responseCallback: (...answer: A) =>
          this.send({ requestId: message.requestId, ...source, ...fields(...answer) }, frame, origin),
      })),
    );
  }

  private send(message: WindowMessage, target: Window | null, origin: string): void {
    if (!target) return;
    this.logger.info('QarnIframeMessagingService: sending postMessage', { context: outlineOf(message) });
    // The browser delivers this only if the target shows a page of `origin` at that moment, so a
    // frame that has moved elsewhere doesn't get it.
    target.postMessage(message, origin);
  }
}
