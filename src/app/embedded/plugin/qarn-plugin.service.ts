/*
 * Holds the current session and runs the library's calls, logging how they end. `initSession`
 * finds the server's address, lets the library open the session and publishes it with its window;
 * `clearSession` takes it back. Calls that go through `guarded` need that session and fail without
 * it, while the calls for offline users and punches go straight to the library. Uploads form a
 * chain, each starting when the one before has ended.
 */
import { Injectable, inject } from '@angular/core';
import {
  BehaviorSubject,
  EMPTY,
  Observable,
  catchError,
  defer,
  distinctUntilChanged,
  firstValueFrom,
  from,
  map,
  tap,
  throwError,
  timeout,
} from 'rxjs';
import { writeDown } from '../../core/logging/log-record';
import { LoggerService } from '../../core/logging/logger.service';
import { QarnUrlProvider } from '../navigation/qarn-url-provider';
import { OfflineData, OfflineUser, StoredUser } from './offline-users';
import { QarnLogger } from './qarn-logger';
import { QarnSessionInfo } from './session-info';
import { ChatwellAuthRequest } from './universal-links';
import { LibraryResult, ServerPunches, WorkforceLibrary } from './workforce-library';

/**
 * Window and session are published as one value, so a call can't get the window of one session and
 * the data of another.
 */
interface CurrentSession {
  readonly iframe: Window;
  readonly qarnSessionInfo: QarnSessionInfo;
}
export interface UploadResult {
  readonly partialResult: boolean;
  readonly count: number;
}

const NAME = 'QarnPluginService';
const APP_ID = 'zaveruvoz';
/**
 * In milliseconds. It limits how long a subscriber waits; the promise beneath isn't stopped by it.
 */
const SERVICE_TIMEOUT = 30_000;
/** JSON finds nothing in an error. */
const describe = (error: unknown): string =>
  error instanceof Error ? writeDown({ ...error, name: error.name, message: error.message }) : writeDown(error);

/** The one way of the app to the workforce plug-in library. */
@Injectable({ providedIn: 'root' })
export class QarnPluginService {
  private readonly urls = inject(QarnUrlProvider);
  private readonly logger = inject(LoggerService);
  private readonly qarnLogger = inject(QarnLogger);
  private readonly library = inject(WorkforceLibrary);
  private readonly _currentSession$ = new BehaviorSubject<CurrentSession | null>(null);
  /** The next punch goes out only when this one has ended: nobody else knows what the server has taken. */
  private runningUpload: Promise<UploadResult> | null = null;

  /**
   * A number instead of a flag: an `initSession` compares it with the count at its own start, and
   * so notices an end even if another session has begun since.
   */
  private endedSessions = 0;

  readonly currentQarnSession$: Observable<QarnSessionInfo | null> = this._currentSession$.pipe(
    map((session) => session?.qarnSessionInfo ?? null),
    distinctUntilChanged(),
  );
  /** Null where the user has no messaging application. */
  readonly openChatwellAppFn$: Observable<(() => void) | null> = this.whereChatwellIs((tenantId, vanityUrl) =>
    this.openUniversalLink(vanityUrl, tenantId, vanityUrl),
  );
  authChatwellAppFn$(request: ChatwellAuthRequest): Observable<(() => void) | null> {
    return this.whereChatwellIs(() => this.authChatwell(request));
  }

  /** False where another try may help. */
  async initSession(iframeWindow: Window | null): Promise<boolean> {
    if (!iframeWindow) {
      this.logger.error(`[kovr] ${NAME}: Init Session Error! No iframe`);
      this.clearSession();
      return false;
    }
    const begun = this.endedSessions;
    const hasEnded = () => begun !== this.endedSessions;
    // An address that can't be had is treated like an empty one.
    const server = await this.getQarnVanityUrl().catch(() => undefined);
    // True although there is no session: it was ended on purpose, so another try isn't wanted.
    if (hasEnded()) return true;
    if (!server) {
      this.logger.error(`[kovr] ${NAME}: No vanity url`);
      this.clearSession();
      return false;
    }
    try {
      const qarnSessionInfo = await this.library.initSession({
        appID: APP_ID,
        server,
        isOrganizationalDevice: false,
        iframeWindow,
        mobileAppName: 'Orvo Halvo Mobile App',
        logger: this.qarnLogger,
      });
      // a device that stores slowly: its user may have signed out meanwhile
      if (hasEnded()) return true;
      const { serverUrl, offlineUser, mobileExtras } = qarnSessionInfo;
      const shown = { qarnUrl: server, serverUrl, offlineUser, mobileExtras };
      this.logger.info(`[kovr] ${NAME}: Init Session Success! ${writeDown(shown)}`);
      // Published last, when the library has finished, because from here on guarded calls may use
      // the window.
      this._currentSession$.next({ iframe: iframeWindow, qarnSessionInfo });
      return true;
    } catch (error) {
      this.logger.error(`[kovr] ${NAME}: Init Session Error! QARN URL: '${server}' Error: ${describe(error)}`);
      return false;
    }
  }

  clearSession(): void {
    this.logger.debug(`${NAME}: Clear Session`);
    // Raised before the rest, so that an `initSession` still under way finds its session ended at
    // its next check.
    this.endedSessions++;
    this.library.endSession();
    this._currentSession$.next(null);
  }

  getQarnVanityUrl(): Promise<string> {
    // Takes the first address; if the stream ends without one the promise is rejected, which
    // `initSession` catches.
    return firstValueFrom(this.urls.getQarnVanityUrl());
  }

  launchNativeMap(employees: unknown, period: unknown): Observable<LibraryResult> {
    return this.guarded('Launch Native Map', ({ iframe }) => {
      // The library has to know the window before the map is launched.
      this.library.setMapVariables(iframe, false, APP_ID);
      return this.library.launchMapPlugin(employees, period);
    });
  }
  openUniversalLink(deeplink: string, tenantId: string, vanityUrl: string): Observable<LibraryResult> {
    return this.guarded('Open Universal Link', () => {
      this.logger.info(`${NAME}: Opening Universal Link: ${writeDown({ deeplink, tenantId, vanityUrl })}`);
      return this.library.launchTileLink(deeplink, tenantId, vanityUrl);
    });
  }
  authChatwell(payload: ChatwellAuthRequest): Observable<LibraryResult> {
    // A failure ends the stream without a value, so the subscriber sees it complete and nothing
    // more.
    return this.guarded(
      'Auth Chatwell',
      () => {
        this.logger.info(`${NAME}: Auth Chatwell: ${writeDown({ payload })}`);
        return this.library.authChatwell(payload);
      },
      '🎙 Auth Chatwell',
    ).pipe(catchError(() => EMPTY));
  }

  async getOfflineUsers(serverUrl: string): Promise<readonly StoredUser[]> {
    try {
      const users = await this.library.getOfflineUsers(serverUrl);
      this.logger.info(`${NAME}: Get Offline Users Success! Users: ${users.length}`);
      return users;
    } catch (error) {
      this.logger.error(`${NAME}: Get Offline Users Error! ServerURL: '${serverUrl}' Error: ${describe(error)}`);
      // An empty list therefore means either that nobody is stored or that reading failed; the log
      // tells which.
      return [];
    }
  }
  async getOfflineUserOrNull(personId: string, serverUrl: string): Promise<StoredUser | null> {
    try {
      const users = await this.getOfflineUsers(serverUrl);
      // The stored id may be a number, so it is compared as text.
      const user = users.find((one) => String(one.personId) === personId) ?? null;
      const outcome = user ? 'found!' : 'is not an offline user!';
      this.logger.info(`${NAME}: Get Offline User: Person ID '${personId}' ${outcome} `);
      return user;
    } catch (error) {
      this.logger.error(`${NAME}: Get Offline User Error! PersonID: '${personId}' Error: ${describe(error)}`);
      return null;
    }
  }
  async setOfflineSessionOrNull(personId: string): Promise<OfflineUser | null> {
    try {
      const user = await this.library.setOfflineSession(personId);
      const { offlineData } = user;
      this.logger.info(`${NAME}: Set Offline Session Success! ${writeDown({ personId, offlineData })}`);
      return user;
    } catch (error) {
      this.logger.error(`${NAME}: Set Offline Session Error! PersonID: '${personId}' Error: ${describe(error)}`);
      return null;
    }
  }
  async getOfflineDataOrNull(personId: string): Promise<OfflineData | null> {
    try {
      // Asking for the data also makes this person the current one on the device, just as
      // `setOfflineSessionOrNull` does.
      const { offlineData } = await this.library.setOfflineSession(personId);
      const shown = writeDown({ personId, offlineData });
      this.logger.info(`${NAME}: Get Offline Data Success! PersonID: '${personId}' ${shown}`);
      return offlineData;
    } catch (error) {
      this.logger.error(`${NAME}: Get Offline Data Error! PersonID: '${personId}' Error: ${describe(error)}`);
      return null;
    }
  }

  async createOfflinePunch(
    cancelDeduct: boolean,
    transfer?: string,
    mustShareLocation = false,
    authType = 'notrequired',
  ): Promise<void> {
    const asked = { cancelDeduct, transfer, mustShareLocation, authType };
    try {
      const result = await this.library.doOfflinePunch(
        cancelDeduct,
        transfer,
        mustShareLocation,
        mustShareLocation,
        authType,
      );
      this.logger.info(`${NAME}: Offline Punch Created! ${writeDown({ ...asked, result })}`);
    } catch (error) {
      this.logger.error(`${NAME}: Create Offline Punch Error! ${writeDown({ ...asked, error: describe(error) })}`);
      // Passed on after logging, since the caller mustn't take the punch for kept.
      throw error;
    }
  }
  async getOfflinePunches(): Promise<readonly ServerPunches[]> {
    try {
      const servers = await this.library.getAllOfflinePunches();
      this.logger.info(`${NAME}: Get Offline Punches Success! Servers: ${servers.length}`);
      return servers;
    } catch (error) {
      this.logger.error(`${NAME}: Get Offline Punches Error!`, { context: { error } });
      // Not turned into an empty list, which would look as if there were no punches.
      throw error;
    }
  }

  /**
   * Whoever asks during an upload gets its result, and that of another one for what was punched since it began. Both at once
   * would book the same punches twice.
   */
  uploadOfflinePunches(): Observable<UploadResult> {
    return this.guarded('Upload Offline Punches', () => {
      const running = this.runningUpload;
      // A third caller waits for the second's promise, and so on. If the upload before fails,
      // those chained to it fail too without sending anything.
      const upload = running ? running.then((first) => this.submitRest(first)) : this.submitPunches();
      this.runningUpload = upload;
      const end = () => {
        // When the first upload ends, the field may already hold a chained one; clearing it then
        // would let the next caller start beside that one.
        if (this.runningUpload === upload) this.runningUpload = null;
      };
      // `end` handles failure as well: the next upload is free to start, and this branch leaves no
      // unhandled rejection. It runs when the promise settles, not when a subscriber has stopped
      // waiting.
      upload.then(end, end);
      return upload;
    });
  }

  private async submitPunches(): Promise<UploadResult> {
    // Looked up again, because a chained upload starts later than the check in `guarded`, and the
    // session may have ended meanwhile.
    const session = this._currentSession$.value;
    if (!session) throw new Error('Iframe not available');
    this.library.setIframeWindow(session.iframe);
    this.library.setAppID(APP_ID);
    const { is207, count } = await this.library.submitOfflinePunches();
    // The count may come as text: "3" gives 3, and a missing one gives NaN and so 0.
    return { partialResult: is207 === true, count: Number.parseInt(String(count), 10) || 0 };
  }
  private async submitRest(first: UploadResult): Promise<UploadResult> {
    const { partialResult, count } = await this.submitPunches();
    // With a refusal and 2 punches first, then none refused and 1 punch, the result is partial
    // with a count of 3.
    return { partialResult: first.partialResult || partialResult, count: first.count + count };
  }

  private guarded<T>(name: string, call: (session: CurrentSession) => Promise<T>, shownAs = name): Observable<T> {
    // Nothing runs until somebody subscribes, and the session is the one of that moment. Each
    // further subscription makes the call again.
    return defer(() => {
      const session = this._currentSession$.value;
      if (!session) return throwError(() => new Error('Iframe not available'));
      return from(call(session)).pipe(
        timeout(SERVICE_TIMEOUT),
        tap((result) => this.logger.info(`${NAME}: ${shownAs} Success! ${writeDown(result)}`)),
        catchError((error: unknown) => {
          // Running out of time lands here as well. The error is logged and still reaches the
          // subscriber.
          this.logger.error(`${NAME}: ${name} Error! Error: ${describe(error)}`);
          return throwError(() => error);
        }),
      );
    });
  }

  private whereChatwellIs(
    open: (tenantId: string, vanityUrl: string) => Observable<unknown>,
  ): Observable<(() => void) | null> {
    // Used while `openChatwellAppFn$` is being initialised, so `currentQarnSession$` has to be
    // declared above it.
    return this.currentQarnSession$.pipe(
      map((session) => {
        if (!session) return null;
        // The empty object lets a session without `chatwell` end in null instead of throwing.
        const { tenantId, vanityUrl } = session.mobileExtras.chatwell ?? {};
        const shown = writeDown({ tenantId, vanityUrl });
        if (!tenantId || !vanityUrl) {
          this.logger.info(`${NAME}: QarnSession does not have Chatwell universal link: ${shown}`);
          return null;
        }
        this.logger.info(`${NAME}: Chatwell universal link: ${shown}`);
        // The function keeps the ids of the session it was made for. Errors are swallowed, as the
        // click that calls it has nowhere to show them.
        return () => void open(tenantId, vanityUrl).subscribe({ error: () => undefined });
      }),
    );
  }
}
