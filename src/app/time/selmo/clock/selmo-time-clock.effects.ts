import { Injectable, inject } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { concatLatestFrom } from '@ngrx/operators';
import { Action, Store } from '@ngrx/store';
import {
  Observable,
  catchError,
  combineLatest,
  exhaustMap,
  forkJoin,
  from,
  map,
  merge,
  mergeMap,
  of,
  switchMap,
  take,
} from 'rxjs';
import { ShowTranslatedToast, ToastType, showFailure } from '../../../core/errors/toast.actions';
import { getGeolocationCoordinates } from '../../../core/location/geolocation.store';
import { LoggerService } from '../../../core/logging/logger.service';
import { navigatedToPage } from '../../../core/navigation/navigated-to-page';
import { ClockProducts } from '../../shared/clock/clock-products';
import { MissingPositionError, positionOfPunch } from '../../shared/clock/punch-position';
import { TimeClockUserActions, refreshClock } from '../../shared/clock/time-clock-page.actions';
import { TIME_CLOCK_PAGE } from '../../shared/clock/time-clock.pages';
import { SelmoPageActions } from '../context/selmo-context.state';
import { SelmoMyselfService } from '../context/selmo-myself.service';
import { SelmoErrorHandler } from '../foundation/selmo-error-handler';
import { SelmoTimeClockApiService, SelmoTransferType, TRANSFER_FIELDS } from './selmo-time-clock-api.service';
import {
  SelmoTimeClockActions as actions,
  selectSelmoEnforceGeolocation,
  selectSelmoIsClockedIn,
  selectSelmoTransactionTypes,
} from './selmo-time-clock.state';
import { timeZoneAt } from './selmo-time-zone';
import { Refusal } from '../../../core/http/retry-with-backoff';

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
  private readonly clocks = inject(ClockProducts);
  private readonly logger = inject(LoggerService);

  readonly navigatedToTimeClock$ = createEffect(() =>
    this.actions$.pipe(
      navigatedToPage(TIME_CLOCK_PAGE),
      this.clocks.whileShown('selmo'),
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
      this.clocks.whileShown('selmo'),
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

  readonly sendClock$ = createEffect(() =>
    merge(
      this.actions$.pipe(
        ofType(actions.sendClock),
        concatLatestFrom(() => this.store.select(selectSelmoIsClockedIn)),
        map(([{ payload }, isClockedIn]): ClockToSend => ({
          type: payload.forcedClockType ?? (isClockedIn ? 'OFF' : 'ON'),
        })),
      ),
      this.actions$.pipe(
        ofType(actions.sendTransferClock),
        map(({ payload: transfer }): ClockToSend => ({ type: transfer.type, transfer })),
      ),
      // exhaustMap: a clock that was sent counts, and the second tap of a double tap is none
    ).pipe(exhaustMap((clock) => this.send(clock))),
  );

  private send({ type, transfer }: ClockToSend): Observable<Action> {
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
        if (!transactionType) throw new Refusal(`The server knows no clock of the type ${type}`);
        return this.api.sendClock({
          timeZone: timeZoneAt(new Date()),
          type: transactionType,
          ...(transfer && { [TRANSFER_FIELDS[transfer.type]]: transfer.transferValue }),
          ...(position && { location: `${position.latitude},${position.longitude}` }),
        });
      }),
      mergeMap((response) => {
        const validationResponse = this.errors.formatValidationIssues(response);
        return [
          actions.sendClockSuccess({ payload: { type, validationResponse } }),
          ...(validationResponse.hasErrors ? [] : [recorded()]),
          actions.loadClockStatus(),
          actions.refreshTransactions(),
        ];
      }),
      catchError((err: unknown) => {
        this.logger.info(`SelmoTimeClockTransferEffects: Error sending ${transfer ? 'transfer ' : ''}clock`, {
          error: err,
        });
        const failed = actions.sendClockFail({ payload: { err } });
        if (err instanceof MissingPositionError) {
          return from([failed, showFailure('selmo.time_clock.location_error_message')]);
        }
        // nobody knows whether the clock counts: status and list tell, before the user tries again
        return from([
          failed,
          showFailure('selmo.mob_unknown_system_error'),
          actions.loadClockStatus(),
          actions.refreshTransactions(),
        ]);
      }),
    );
  }

  private known<T>(selector: (state: object) => T | null, request: Observable<T>): Observable<T> {
    return this.store.select(selector).pipe(
      take(1),
      switchMap((value) => (value === null ? request : of(value))),
    );
  }
}

const recorded = (): Action =>
  ShowTranslatedToast({
    payload: { id: 'SelmoClock', translationKey: 'mobile.punch.recorded.message', type: ToastType.Success },
  });
