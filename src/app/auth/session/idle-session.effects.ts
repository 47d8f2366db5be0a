import { Injectable, Injector, inject } from '@angular/core';
import { toObservable } from '@angular/core/rxjs-interop';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import {
  EMPTY,
  Observable,
  combineLatest,
  concat,
  defer,
  distinctUntilChanged,
  filter,
  finalize,
  from,
  fromEvent,
  map,
  merge,
  of,
  startWith,
  switchMap,
  take,
  tap,
  timer,
  withLatestFrom,
} from 'rxjs';
import { getAppIsOffline } from '../../core/app-state';
import { AlertsService } from '../../core/overlays/alerts.service';
import { OfflineStrip } from '../../core/pages/standing-task';
import { runningInQuillon } from '../../core/session/session';
import { APP_IS_READY$, PLATFORM_RESUME$ } from '../auth.tokens';
import { authActions } from './auth.actions';
import { selectIsLoggedIn, selectLastUserActivityTime } from './auth.selectors';
import { ACTIVITY_PAUSE, LONGEST_DELIVERY, LONGEST_SILENCE, WARNING_TIME } from './session-times';
import { SharedActivity } from './shared-activity.service';

const SIGNS_OF_LIFE = ['pointerdown', 'keydown', 'wheel', 'touchmove'];

/** Ends a session that nobody uses: the screen may show somebody's pay. The host has a rule of its own. */
@Injectable()
export class IdleSessionEffects {
  private readonly actions$ = inject(Actions);
  private readonly store = inject(Store);
  private readonly injector = inject(Injector);
  private readonly alerts = inject(AlertsService);
  private readonly shared = inject(SharedActivity);
  private readonly resume$ = inject(PLATFORM_RESUME$);
  private isAsking = false;

  private readonly isLoggedIn$: Observable<boolean> = inject(runningInQuillon)
    ? EMPTY
    : inject(APP_IS_READY$).pipe(
        take(1),
        switchMap(() => this.store.select(selectIsLoggedIn)),
      );

  readonly noteActivity$ = createEffect(() =>
    this.isLoggedIn$.pipe(
      switchMap((isLoggedIn) => (isLoggedIn ? merge(this.ownActivity(), this.shared.ofOthers) : EMPTY)),
      map((payload) => authActions.userIsThere({ payload })),
    ),
  );

  private readonly strip = inject(OfflineStrip);
  private readonly waiting$ = toObservable(this.strip.waiting).pipe(startWith(null));
  /**
   * Who is of use without a connection stays signed in until there is one again: nobody could punch out any more. Then the
   * silence counts, once that is sent what was done meanwhile: it would wait for the next sign-in.
   */
  private readonly isNeeded$ = combineLatest([
    this.store.select(getAppIsOffline),
    toObservable(this.strip.isOfUse).pipe(startWith(false)),
    this.waiting$,
  ]).pipe(
    switchMap(([isOffline, isOfUse, waiting]) => {
      if (isOffline || !waiting) return of(isOffline && isOfUse);
      return concat(of(true), timer(LONGEST_DELIVERY).pipe(map(() => false)));
    }),
    distinctUntilChanged(),
  );

  /** switchMap: each sign of life starts the wait anew, and takes the question away. */
  readonly watchSilence$ = createEffect(() =>
    combineLatest([this.isLoggedIn$, this.store.select(selectLastUserActivityTime), this.isNeeded$]).pipe(
      switchMap(([isLoggedIn, last, isNeeded]) =>
        isLoggedIn && last > 0 && !isNeeded ? this.afterSilenceSince(last) : EMPTY,
      ),
    ),
  );

  /** Whoever comes back finds the sign-in page, and learns why. What waits is told a turn late: as it was at the end. */
  readonly explainTimeOut$ = createEffect(
    () =>
      this.actions$.pipe(
        ofType(authActions.sessionTimedOut),
        withLatestFrom(this.waiting$),
        tap(([, waiting]) => void this.alerts.tell({ message: waiting ?? 'mobile.session.timedOut' })),
      ),
    { dispatch: false },
  );

  private ownActivity(): Observable<number> {
    const signs = SIGNS_OF_LIFE.map((type) => fromEvent(document, type, { capture: true, passive: true }));
    return merge(...signs).pipe(
      // the question wants an answer
      filter(() => !this.isAsking),
      startWith(null),
      map(() => Date.now()),
      // by the clock: a timer stands still in the background, and the first tap after it would count for nothing
      distinctUntilChanged((noted, now) => Math.abs(now - noted) < ACTIVITY_PAUSE),
      tap((time) => this.shared.tell(time)),
    );
  }

  private afterSilenceSince(
    last: number,
  ): Observable<ReturnType<typeof authActions.sessionTimedOut | typeof authActions.userIsThere>> {
    const end = last + LONGEST_SILENCE;
    return merge(timer(Math.max(0, end - WARNING_TIME - Date.now())), this.resume$).pipe(
      // timers stand still in the background
      filter(() => Date.now() >= end - WARNING_TIME),
      take(1),
      switchMap(() => {
        const ofOthers = this.shared.last();
        if (ofOthers > last) return of(authActions.userIsThere({ payload: ofOthers }));
        return Date.now() >= end ? of(authActions.sessionTimedOut()) : this.ask(end);
      }),
    );
  }

  /** The question itself says when the time is over; without its scripts the app does. */
  private ask(
    timeOutTime: number,
  ): Observable<ReturnType<typeof authActions.sessionTimedOut | typeof authActions.userIsThere>> {
    return defer(() => {
      this.isAsking = true;
      return this.openQuestion(timeOutTime);
    }).pipe(
      switchMap((question) =>
        question
          ? // also by the browser's back button, which takes away what lies over the page
            from(question.isClosing).pipe(map(() => this.noteAnswer()))
          : timer(timeOutTime - Date.now()).pipe(map(() => authActions.sessionTimedOut())),
      ),
      finalize(() => {
        this.isAsking = false;
        void document.querySelector<HTMLIonModalElement>('ion-modal.session-time-out')?.dismiss();
      }),
    );
  }

  /** Whoever closes the question is there. The other tabs ask, too, and would end the session for all of them. */
  private noteAnswer(): ReturnType<typeof authActions.userIsThere> {
    const time = Date.now();
    this.shared.tell(time);
    return authActions.userIsThere({ payload: time });
  }

  private async openQuestion(timeOutTime: number): Promise<{ readonly isClosing: Promise<unknown> } | null> {
    try {
      const [{ ModalController }, { AccessibilityTimeoutComponent }] = await Promise.all([
        import('../../core/overlays/modal-controller'),
        import('./accessibility-timeout.component'),
      ]);
      const modal = await this.injector.get(ModalController).create({
        component: AccessibilityTimeoutComponent,
        componentProps: { timeOutTime },
        cssClass: 'session-time-out',
        backdropDismiss: false,
      });
      const isClosing = modal.onWillDismiss();
      if (this.isAsking) await modal.present();
      return { isClosing };
    } catch {
      return null;
    }
  }
}
