import { Injectable, inject } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { Observable, catchError, combineLatest, forkJoin, map, mergeMap, of, switchMap, take, throwError } from 'rxjs';
import { Change } from '../../../core/changes/change';
import { Changes } from '../../../core/changes/changes.service';
import { getGeolocationCoordinates } from '../../../core/location/geolocation.store';
import { navigatedToPage } from '../../../core/navigation/navigated-to-page';
import { ShownClock } from '../../shared/clock/shown-clock.service';
import { PunchGuard } from '../../shared/clock/punch-guard.service';
import { positionOfPunch } from '../../shared/clock/punch-position';
import { PunchRefusal } from '../../shared/clock/punch-refusal';
import { TimeClockUserActions, refreshClock } from '../../shared/clock/time-clock-page.actions';
import { TIME_CLOCK_PAGE } from '../../shared/clock/time-clock.pages';
import { SelmoPageActions } from '../context/selmo-context.state';
import { SelmoMyselfService } from '../context/selmo-myself.service';
import { SelmoErrorHandler, SelmoValidationResult } from '../foundation/selmo-error-handler';
import { SelmoTimeClockApiService, SelmoTransferType, TRANSFER_FIELDS } from './selmo-time-clock-api.service';
import {
  SelmoTimeClockActions as actions,
  selectSelmoEnforceGeolocation,
  selectSelmoIsClockedIn,
  selectSelmoTransactionTypes,
} from './selmo-time-clock.state';
import { timeZoneAt } from './selmo-time-zone';

interface ClockToSend {
  readonly type: string;
  /** What the employee is booked to from now on. */
  readonly transfer?: { readonly type: SelmoTransferType; readonly transferValue: string };
}

@Injectable()
export class SelmoTimeClockEffects {
  private readonly actions$ = inject<Actions>(Actions);
  private readonly store = inject(Store);
  private readonly api = inject(SelmoTimeClockApiService);
  private readonly errors = inject(SelmoErrorHandler);
  private readonly myself = inject(SelmoMyselfService);
  private readonly clock = inject(ShownClock);
  private readonly changes = inject(Changes);
  private readonly guard = inject(PunchGuard);
  private readonly isClockedIn = this.store.selectSignal(selectSelmoIsClockedIn);

  readonly navigatedToTimeClock$ = createEffect(() =>
    this.actions$.pipe(
      navigatedToPage(TIME_CLOCK_PAGE),
      this.clock.whileShown('selmo'),
      map(() => SelmoPageActions.navigatedToSELMOTimeClock()),
    ),
  );
  readonly loadOnArrival$ = createEffect(() =>
    this.actions$.pipe(
      ofType(SelmoPageActions.navigatedToSELMOTimeClock),
      mergeMap(() => [
        actions.loadClockStatus(),
        actions.loadEnforceGeolocation(),
        actions.loadTransactionTypes(),
        actions.refreshTransactions(),
      ]),
    ),
  );
  readonly pullToRefresh$ = createEffect(() =>
    this.actions$.pipe(
      ofType(TimeClockUserActions.pullToRefresh),
      this.clock.whileShown('selmo'),
      switchMap(() =>
        refreshClock(this.actions$, [
          {
            begin: actions.loadClockStatus(),
            ends: [actions.loadClockStatusSuccess, actions.loadClockStatusFail],
          },
          {
            begin: actions.loadEnforceGeolocation(),
            ends: [actions.loadEnforceGeolocationSuccess, actions.loadEnforceGeolocationFail],
          },
          {
            begin: actions.refreshTransactions(),
            ends: [actions.refreshTransactionsSuccess, actions.refreshTransactionsFail],
          },
        ]),
      ),
    ),
  );

  /** switchMap, here and below: the newest answer counts. */
  readonly loadClockStatus$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.loadClockStatus),
      switchMap(() =>
        this.api.getClockStatus().pipe(
          map((payload) => actions.loadClockStatusSuccess({ payload })),
          catchError((err: unknown) => of(actions.loadClockStatusFail({ payload: { err } }))),
        ),
      ),
    ),
  );
  readonly loadTransactionTypes$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.loadTransactionTypes),
      switchMap(() =>
        this.api.getTransactionTypes().pipe(
          map((payload) => actions.loadTransactionTypesSuccess({ payload })),
          catchError((err: unknown) => of(actions.loadTransactionTypesFail({ payload: { err } }))),
        ),
      ),
    ),
  );
  readonly loadEnforceGeolocation$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.loadEnforceGeolocation),
      switchMap(() =>
        this.api.getEnforceGeolocation().pipe(
          map((payload) => actions.loadEnforceGeolocationSuccess({ payload })),
          catchError((err: unknown) => of(actions.loadEnforceGeolocationFail({ payload: { err } }))),
        ),
      ),
    ),
  );
  readonly refreshTransactions$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.refreshTransactions),
      switchMap(() =>
        this.myself.getEmployee().pipe(
          switchMap(({ name }) =>
            forkJoin([this.api.getClockPendingTransactions(name), this.api.getClockTransactions(name)]),
          ),
          map((lists) => actions.refreshTransactionsSuccess({ payload: lists.flat() })),
          catchError((err: unknown) => of(actions.refreshTransactionsFail({ payload: { err } }))),
        ),
      ),
    ),
  );

  readonly sendClock$ = this.changes.on(actions.sendClock, ({ payload }) =>
    this.send({ type: payload.forcedClockType ?? (this.isClockedIn() ? 'OFF' : 'ON') }),
  );
  readonly sendTransferClock$ = this.changes.on(actions.sendTransferClock, ({ payload: transfer }) =>
    this.send({ type: transfer.type, transfer }),
  );

  private send(clock: ClockToSend): Change<SelmoValidationResult> | null {
    return this.guard.changeOf({
      punch$: this.post(clock),
      refused: 'selmo.mob_unknown_system_error',
      warnings: ({ messages }) => messages.map(({ text }) => text),
      loadAnew: () => [actions.loadClockStatus(), actions.refreshTransactions()],
      // clocks come from elsewhere, too
      isContested: true,
      onSaved: () => actions.sendClockSuccess({ payload: { type: clock.type } }),
      onFailed: (err) => actions.sendClockFail({ payload: { err } }),
    });
  }

  private post({ type, transfer }: ClockToSend): Observable<SelmoValidationResult> {
    return combineLatest([
      // what hasn't come yet is asked for now: without it the clock would be refused, or go out without its place
      this.known(selectSelmoTransactionTypes, this.api.getTransactionTypes()),
      this.known(selectSelmoEnforceGeolocation, this.api.getEnforceGeolocation()),
      this.store.select(getGeolocationCoordinates),
    ]).pipe(
      take(1),
      switchMap(([types, isEnforced, coordinates]) => {
        const position = positionOfPunch(coordinates, isEnforced);
        const transactionType = types.find(({ name }) => name === type);
        if (!transactionType) throw new PunchRefusal('selmo.mob_unknown_system_error');
        return this.api.sendClock({
          timeZone: timeZoneAt(new Date()),
          type: transactionType,
          ...(transfer && { [TRANSFER_FIELDS[transfer.type]]: transfer.transferValue }),
          ...(position && { location: `${position.latitude},${position.longitude}` }),
        });
      }),
      map((response) => {
        const result = this.errors.formatValidationIssues(response);
        if (!result.hasErrors) return result;
        throw new PunchRefusal({ value: result.messages.map(({ text }) => text).join(' ') });
      }),
    );
  }

  private known<T>(selector: (state: object) => T | null, request: Observable<T>): Observable<T> {
    return this.store.select(selector).pipe(
      take(1),
      switchMap((value) => (value === null ? request : of(value))),
      // nothing was sent yet
      catchError(() => throwError(() => new PunchRefusal('selmo.mob_unknown_system_error'))),
    );
  }
}
