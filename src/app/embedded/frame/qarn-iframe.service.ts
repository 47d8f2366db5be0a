import { DOCUMENT, DestroyRef, Injectable, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Store } from '@ngrx/store';
import {
  BehaviorSubject,
  EMPTY,
  Observable,
  Subject,
  TimeoutError,
  asapScheduler,
  catchError,
  combineLatest,
  defer,
  distinctUntilChanged,
  exhaustMap,
  filter,
  finalize,
  first,
  from,
  fromEvent,
  map,
  merge,
  mergeMap,
  observeOn,
  of,
  repeat,
  skip,
  switchMap,
  take,
  takeUntil,
  takeWhile,
  tap,
  timeout,
  timer,
  withLatestFrom,
} from 'rxjs';
import { selectIdTokenValue } from '../../auth/session/auth.selectors';
import { getAppIsOffline } from '../../core/app-state';
import { WindowMessage } from '../../core/browser/window-messages';
import { writeDown } from '../../core/logging/log-record';
import { LoggerService } from '../../core/logging/logger.service';
import { AuthDataService } from '../../core/session/session';
import { DevicePlugins } from '../../platform/plugins/device-plugins';
import { QarnUrlProvider } from '../navigation/qarn-url-provider';
import { pauseAfter } from '../plugin/pause-after';
import { QarnPluginService } from '../plugin/qarn-plugin.service';
import { WindowRelay } from '../plugin/window-relay';
import { QarnCapability, SESSION_PAGE } from './protocol';
import { QarnEmbeddedAppService } from './qarn-embedded-app.service';
import { QarnIframe, QarnIframeConfig, isQarnIframeConfigDifferent, newQarnIframe } from './qarn-iframe';
import { QarnIframeMessagingService } from './qarn-iframe-messaging.service';

const NAME = '[kovr] QarnIframeService';
const CHECK_AFTER = 100;
/** A page that hasn't said anything by then isn't going to. */
const READY_LIMIT = 60_000;
const SHORTEST_SESSION = 10 * 60_000;

interface Wanted extends QarnIframeConfig {
  readonly owner: string;
}

/**
 * Keeps the user's session in the workforce application: one frame, signed in with the user's id token. A frame belongs to
 * one user, and never outlives their session for the next.
 */
@Injectable({ providedIn: 'root' })
export class QarnIframeService {
  private readonly document = inject(DOCUMENT);
  private readonly destroyRef = inject(DestroyRef);
  private readonly store = inject(Store);
  private readonly session = inject(AuthDataService);
  private readonly urls = inject(QarnUrlProvider);
  private readonly messaging = inject(QarnIframeMessagingService);
  private readonly embeddedApp = inject(QarnEmbeddedAppService);
  private readonly plugin = inject(QarnPluginService);
  private readonly relay = inject(WindowRelay);
  private readonly devicePlugins = inject(DevicePlugins);
  private readonly logger = inject(LoggerService);

  private readonly _qarnIframe$ = new BehaviorSubject<QarnIframe | null>(null);
  readonly qarnIframe$ = this._qarnIframe$.asObservable();
  private readonly retryTrigger$ = new Subject<void>();
  private serviceInitialized = false;
  /** Frames in the document, those that couldn't be signed out included. */
  private readonly frames = new Set<QarnIframe>();
  /** What is left of a session must be gone before the next one begins. */
  private readonly isPurged$ = new BehaviorSubject(true);
  private readonly purgeDue$ = new Subject<void>();

  private readonly isOffline$ = this.store.select(getAppIsOffline);
  private readonly isOnline$ = this.isOffline$.pipe(filter((isOffline) => !isOffline));
  /** On a bad line the device itself may never say that there is no connection. A refusal stays one. */
  private readonly isUnansweredForLong$ = this._qarnIframe$.pipe(
    switchMap((frame) => frame?.error$ ?? EMPTY),
    filter((error) => error instanceof TimeoutError),
    switchMap((_, before) => timer(pauseAfter(before + 1))),
  );

  private readonly idToken$ = this.store.select(selectIdTokenValue);
  private readonly owner$ = this.session.getAccessToken().pipe(
    map((token) => token?.sub ?? null),
    distinctUntilChanged(),
  );
  /** Null while nobody is signed in, and for a company without the workforce application. */
  readonly wanted$: Observable<Wanted | null> = combineLatest([this.owner$, this.urls.getQarnWebUrl()]).pipe(
    map(([owner, url]) =>
      owner && url ? { owner, src: `${url}/${SESSION_PAGE}`, targetOrigin: new URL(url).origin } : null,
    ),
    distinctUntilChanged((a, b) => a?.owner === b?.owner && a?.src === b?.src),
  );

  private readonly qarnIframeCreator$ = combineLatest([
    this.wanted$,
    this._qarnIframe$,
    this.isPurged$,
    this.isOffline$,
  ]).pipe(
    // a new frame in the middle of telling that the old one has gone would be forgotten at once
    observeOn(asapScheduler),
    tap(([wanted, frame, isPurged, isOffline]) => {
      if (wanted && !frame && !this._qarnIframe$.value && isPurged && !isOffline) this.create(wanted);
    }),
  );

  /** Each sign-in begins a session of the server with a proof of its own: without it no kept punch goes up. */
  private readonly pluginSessionHandler$ = this._qarnIframe$.pipe(
    switchMap((frame) =>
      frame
        ? frame.isLoggedIn$.pipe(switchMap((isLoggedIn) => (isLoggedIn ? this.beginPluginSession(frame) : EMPTY)))
        : EMPTY,
    ),
  );

  /**
   * The workforce application asks for it, the user's token was renewed, or the session seems to be over, as after hours
   * without a connection: the same frame signs in again.
   */
  private readonly sessionKeepAliveHandler$ = this._qarnIframe$.pipe(
    switchMap((frame) => {
      if (!frame) return EMPTY;
      const isRenewed$ = this.idToken$.pipe(filter((token) => token !== null && token !== frame.idToken));
      // a young session was refused for something else, which another one wouldn't change
      const isOver$ = this.relay.refused$.pipe(
        filter((window) => window === frame.window && Math.abs(Date.now() - frame.signedInAt) > SHORTEST_SESSION),
      );
      return merge(isRenewed$, isOver$, this.messaging.getSessionRestarts(frame.targetOrigin)).pipe(
        withLatestFrom(this.owner$),
        filter(([, owner]) => owner === frame.owner && frame.isLoggedIn$.value && !frame.isLoggingInOrOut$.value),
        exhaustMap(() => this.loginWithToken(frame)),
      );
    }),
  );

  private readonly loginHandler$ = this._qarnIframe$.pipe(
    switchMap((frame) => (frame ? this.whenReady(frame).pipe(switchMap(() => this.begin(frame))) : EMPTY)),
  );

  private readonly logoutHandler$ = this.session.onLogout().pipe(
    mergeMap(() => {
      this.embeddedApp.forget();
      const frame = this._qarnIframe$.value;
      return frame ? this.end(frame) : EMPTY;
    }),
  );

  private readonly configChangedHandler$ = this.wanted$.pipe(
    mergeMap((wanted) => {
      const frame = this._qarnIframe$.value;
      return wanted && frame && isQarnIframeConfigDifferent(wanted, frame) ? this.end(frame) : EMPTY;
    }),
  );

  /** Also where nobody has answered the sign-out: at the latest when the next user is there. */
  private readonly purgeInvalidQarnIframeHandler$ = merge(this.purgeDue$, this.owner$.pipe(filter(Boolean))).pipe(
    filter(() => !this.isPurged$.value),
    exhaustMap(() => {
      for (const frame of [...this.frames]) this.remove(frame);
      return this.clearSessionCookies().pipe(tap(() => this.isPurged$.next(true)));
    }),
  );

  /** Runs for the life of the app. */
  initialize(): void {
    if (this.serviceInitialized) return;
    this.serviceInitialized = true;
    const handlers: readonly Observable<unknown>[] = [
      this.qarnIframeCreator$,
      this.sessionKeepAliveHandler$,
      this.pluginSessionHandler$,
      this.loginHandler$,
      this.logoutHandler$,
      this.configChangedHandler$,
      this.purgeInvalidQarnIframeHandler$,
      // a failure without a connection is over with it
      merge(this.retryTrigger$, this.isOnline$, this.isUnansweredForLong$).pipe(tap(() => this.startAnew())),
      this.relay.silent$.pipe(tap((window) => this.replace(window))),
    ];
    for (const handler of handlers) {
      handler
        .pipe(takeUntilDestroyed(this.destroyRef))
        .subscribe({ error: (error: unknown) => this.logger.error(`${NAME}: a handler has ended.`, { error }) });
    }
  }

  retry(): void {
    this.retryTrigger$.next();
  }

  /** Gives the answer of the workforce application, or null when the sign-in has failed. */
  login(frame: QarnIframe, idToken: string): Observable<WindowMessage | null> {
    return defer(() => {
      this.logger.info(`${NAME}: Begin User Login...`);
      frame.isLoggingInOrOut$.next(true);
      return this.messaging.login(frame.window, frame.targetOrigin, idToken);
    }).pipe(
      map((reply) => {
        if (!reply.result) throw new Error(`Login response did not have expected result: ${JSON.stringify(reply)}`);
        this.logger.info(`${NAME}: User Login Success!`);
        frame.idToken = idToken;
        frame.signedInAt = Date.now();
        frame.error$.next(null);
        frame.isLoggedIn$.next(true);
        return reply;
      }),
      catchError((error: unknown) => {
        this.logger.error(`${NAME}: User Login Error! ${writeDown(error instanceof Error ? error.message : error)}`);
        frame.idToken = null;
        frame.error$.next(error);
        return of(null);
      }),
      tap(() => frame.isLoggingInOrOut$.next(false)),
    );
  }

  /** Says nothing when nobody answers. */
  logout(frame: QarnIframe): Observable<WindowMessage> {
    return defer(() => {
      this.logger.info(`${NAME}: Begin User Logout...`);
      frame.isLoggingInOrOut$.next(true);
      return this.messaging.logout(frame.window, frame.targetOrigin);
    }).pipe(
      tap((reply) => {
        if (reply.result === true) this.logger.info(`${NAME}: User Logout Success!`);
        else this.logger.error(`${NAME}: User Logout Error! Did not get expected response`, { context: reply });
        frame.isLoggedIn$.next(false);
        frame.isLoggingInOrOut$.next(false);
      }),
      catchError((error: unknown) => {
        this.logger.error(`${NAME}: User Logout Error!`, { context: { error } });
        return EMPTY;
      }),
    );
  }

  /** A frame whose sign-out nobody has answered stays, until it is purged. */
  destroyQarnIframe(frame: QarnIframe): Observable<unknown> {
    return defer(() => {
      this.logger.info(`${NAME}: Destroying Iframe '${frame.iframeId}'...`);
      return frame.isLoggedIn$.value ? this.logout(frame) : of(null);
    }).pipe(
      tap(() => {
        this.remove(frame);
        this.logger.info(`${NAME}: Iframe '${frame.iframeId}' Destroyed`);
      }),
    );
  }

  checkInitializationComplete(frame: QarnIframe, reason: string): void {
    if (frame.error$.value || frame.isInitialized$.value) return;
    setTimeout(() => {
      if (!frame.window || frame.capabilities.size === 0 || frame.isInitialized$.value) return;
      this.logger.info(`${NAME}: Iframe '${frame.iframeId}' Initialized! (${reason})`);
      frame.isInitialized$.next(true);
    }, CHECK_AFTER);
  }

  isQarnIframeConfigDifferent(a: QarnIframeConfig, b: QarnIframeConfig): boolean {
    return isQarnIframeConfigDifferent(a, b);
  }

  clearSessionCookies(): Observable<unknown> {
    return defer(() => {
      if (this.devicePlugins.canClearCookies) {
        this.logger.info(`${NAME}: Clearing Session Cookies`);
        return from(this.devicePlugins.clearCookies()).pipe(
          catchError((error: unknown) => {
            // as where it can't be done: the next user must get a session all the same
            this.logger.warn(`${NAME}: Unable to clear Session Cookies`, { error });
            return of(null);
          }),
        );
      }
      this.logger.warn(`${NAME}: Unable to clear Session Cookies`);
      return of(null);
    });
  }

  private create({ owner, ...config }: Wanted): void {
    const frame = newQarnIframe(this.document, config, owner);
    this.frames.add(frame);
    this._qarnIframe$.next(frame);
    // whoever listens does so before the page can speak
    frame.element.src = frame.src;
    this.document.body.append(frame.element);
  }

  private whenReady(frame: QarnIframe): Observable<unknown> {
    const loaded$ = fromEvent(frame.element, 'load').pipe(
      take(1),
      tap(() => (frame.window = frame.element.contentWindow)),
    );
    const announced$ = this.messaging.getHandlerReady(frame.targetOrigin).pipe(
      tap((capabilities) => {
        for (const one of [QarnCapability.Requests, ...capabilities]) frame.capabilities.add(one);
      }),
    );
    return combineLatest([loaded$, announced$]).pipe(
      first(),
      timeout(READY_LIMIT),
      catchError((error: unknown) => {
        frame.error$.next(error);
        return EMPTY;
      }),
    );
  }

  /** Signs in, then learns what there is. */
  private begin(frame: QarnIframe): Observable<unknown> {
    return this.loginWithToken(frame).pipe(
      filter((reply) => reply !== null),
      tap(() => this.checkInitializationComplete(frame, 'signed in')),
      switchMap(() => this.embeddedApp.initializeMenuItems(frame.window, frame.targetOrigin, frame.capabilities)),
      catchError((error: unknown) => {
        frame.error$.next(error);
        return EMPTY;
      }),
    );
  }

  private beginPluginSession(frame: QarnIframe): Observable<boolean> {
    const nextTry = (failures: number) =>
      merge(timer(pauseAfter(failures)), this.isOffline$.pipe(skip(1))).pipe(
        switchMap(() => this.isOnline$),
        take(1),
      );
    return defer(() => this.plugin.initSession(frame.window)).pipe(
      repeat({ delay: nextTry }),
      takeWhile((hasBegun) => !hasBegun),
      // also where nobody has answered the sign-out
      takeUntil(this.isPurged$.pipe(filter((isPurged) => !isPurged))),
    );
  }

  /** The id token is as old as the access token, and too old a one would be refused. */
  private loginWithToken(frame: QarnIframe): Observable<WindowMessage | null> {
    return this.session.getUsableAccessToken().pipe(
      switchMap(() => this.idToken$),
      first((token) => token !== null),
      switchMap((token) => this.login(frame, token)),
      catchError(() => {
        // nobody has refused anything: it is tried again like whatever stays without an answer
        frame.error$.next(new TimeoutError());
        return EMPTY;
      }),
    );
  }

  /** Its session is over. Whatever comes of the sign-out, nothing of it is left for the next user. */
  private end(frame: QarnIframe): Observable<unknown> {
    this.isPurged$.next(false);
    this.plugin.clearSession();
    return this.destroyQarnIframe(frame).pipe(
      takeUntil(this.isPurged$.pipe(filter(Boolean))),
      finalize(() => this.purgeDue$.next()),
    );
  }

  private startAnew(): void {
    const frame = this._qarnIframe$.value;
    if (frame?.error$.value) this.remove(frame);
  }

  /** Nothing is sent again while the first may still be on its way: that ends with its page. */
  private replace(window: Window): void {
    const frame = this._qarnIframe$.value;
    if (frame?.window === window) this.remove(frame);
  }

  private remove(frame: QarnIframe): void {
    frame.element.src = '';
    frame.element.remove();
    this.frames.delete(frame);
    if (this._qarnIframe$.value !== frame) return;
    this.plugin.clearSession();
    this._qarnIframe$.next(null);
  }
}
