/*
 * Keeps what the time clock page knows in the NgRx store: the clock status, the transaction types,
 * the geolocation flag and the list of clock transactions. Actions go through the reducer, which
 * updates the parts with shared helpers for remote values and collections, and the selectors at
 * the end read the result. Sending a clock touches the same state: a success writes the new status
 * directly, and a failure without an answer makes status and transactions count as not loaded.
 * SelmoActions.clearAllData puts everything back to the start.
 */
import { createActionGroup, createReducer, createSelector, emptyProps, on, props } from '@ngrx/store';
import { RemoteCollection, RemoteCollectionSteps } from '../../../core/lists/remote-collection';
import { RemoteValue, failValue, notLoaded, startValue, takeValue } from '../../../core/lists/remote-value';
import { isUnanswered } from '../../../core/http/retry-with-backoff';
import { SelmoActions } from '../context/selmo-context.state';
import { CLOCK_TYPES } from '../foundation/selmo-clock-constants';
import { SelmoNamed } from '../foundation/selmo-records';
import { selectSelmoSlice } from '../selmo-slices';
import { SelmoClock, SelmoClockStatus, SelmoTransferType } from './selmo-time-clock-api.service';

/**
 * Fail events wrap the error in an object, so the reducer has to hand on payload.err, not the
 * payload.
 */
interface Failed {
  readonly err: unknown;
}

/**
 * NgRx derives the creators from these names: 'Load Clock Status Success' becomes
 * loadClockStatusSuccess. Renaming an event therefore renames its creator too.
 */
export const SelmoTimeClockActions = createActionGroup({
  source: 'SELMO Time Clock Page',
  events: {
    'Load Clock Status': emptyProps(),
    'Load Clock Status Success': props<{ payload: SelmoClockStatus }>(),
    'Load Clock Status Fail': props<{ payload: Failed }>(),
    'Load Transaction Types': emptyProps(),
    'Load Transaction Types Success': props<{ payload: readonly SelmoNamed[] }>(),
    'Load Transaction Types Fail': props<{ payload: Failed }>(),
    'Load Enforce Geolocation': emptyProps(),
    'Load Enforce Geolocation Success': props<{ payload: boolean }>(),
    'Load Enforce Geolocation Fail': props<{ payload: Failed }>(),
    'Refresh Transactions': emptyProps(),
    'Refresh Transactions Success': props<{ payload: readonly SelmoClock[] }>(),
    'Refresh Transactions Fail': props<{ payload: Failed }>(),
    /** Without a kind it does what the button says: on, or off again. */
    'Send Clock': props<{ payload: { readonly forcedClockType?: 'ON' | 'OFF' } }>(),
    'Send Transfer Clock': props<{
      payload: { readonly type: SelmoTransferType; readonly transferValue: string };
    }>(),
    'Send Clock Success': props<{ payload: { readonly type: string } }>(),
    'Send Clock Fail': props<{ payload: Failed }>(),
  },
});

export interface SelmoTimeClockState {
  readonly status: RemoteValue<SelmoClockStatus>;
  readonly transactionTypes: RemoteValue<readonly SelmoNamed[]>;
  readonly enforceGeolocation: RemoteValue<boolean>;
  readonly transactions: RemoteCollection<SelmoClock>;
}

const steps = new RemoteCollectionSteps<SelmoClock>({
  selectId: ({ id }) => id,
  // The arguments are swapped so that the latest time comes first: for '08:00' and '17:00' the
  // call is '17:00'.localeCompare('08:00'), which is positive and puts '08:00' behind. It compares
  // text, so the order is that of time only while the strings share one sortable format.
  sortComparer: (a, b) => b.time.localeCompare(a.time),
});
/**
 * Also the value to return to: clearAllData restores it whole, and an unanswered clock takes its
 * status and transactions from here.
 */
const atStart: SelmoTimeClockState = {
  status: notLoaded,
  transactionTypes: notLoaded,
  enforceGeolocation: notLoaded,
  transactions: steps.initial,
};
const clock = SelmoTimeClockActions;

/**
 * In sendClockFail, spreading false adds nothing, so a clock that was refused with an answer keeps
 * the known status and list. Transaction types and the geolocation flag survive both kinds of
 * failure.
 */
export const selmoTimeClockReducer = createReducer(
  atStart,
  on(clock.loadClockStatus, (state): SelmoTimeClockState => ({ ...state, status: startValue(state.status) })),
  on(clock.loadClockStatusSuccess, (state, { payload }): SelmoTimeClockState => ({
    ...state,
    status: takeValue(state.status, payload),
  })),
  on(clock.loadClockStatusFail, (state, { payload }): SelmoTimeClockState => ({
    ...state,
    status: failValue(state.status, payload.err),
  })),
  on(clock.loadTransactionTypesSuccess, (state, { payload }): SelmoTimeClockState => ({
    ...state,
    transactionTypes: takeValue(state.transactionTypes, payload),
  })),
  on(clock.loadEnforceGeolocationSuccess, (state, { payload }): SelmoTimeClockState => ({
    ...state,
    enforceGeolocation: takeValue(state.enforceGeolocation, payload),
  })),
  on(clock.refreshTransactions, (state): SelmoTimeClockState => ({
    ...state,
    transactions: steps.start(state.transactions),
  })),
  on(clock.refreshTransactionsSuccess, (state, { payload }): SelmoTimeClockState => ({
    ...state,
    transactions: steps.success(state.transactions, { items: payload }),
  })),
  on(clock.refreshTransactionsFail, (state, { payload }): SelmoTimeClockState => ({
    ...state,
    transactions: steps.fail(state.transactions, { error: payload.err }),
  })),
  on(clock.sendClockSuccess, (state, { payload: { type } }): SelmoTimeClockState => ({
    ...state,
    // at once: a second tap must not do the same again. A transfer goes on working
    status:
      type === CLOCK_TYPES.ON || type === CLOCK_TYPES.OFF ? takeValue(state.status, { status: type }) : state.status,
  })),
  on(clock.sendClockFail, (state, { payload }): SelmoTimeClockState => ({
    ...state,
    // what was known before would say that a clock without an answer doesn't count
    ...(isUnanswered(payload.err) && { status: atStart.status, transactions: atStart.transactions }),
  })),
  on(SelmoActions.clearAllData, (): SelmoTimeClockState => atStart),
);

const selectClock = selectSelmoSlice('timeClock', atStart);
const transactions = steps.selectors(createSelector(selectClock, (state) => state.transactions));

export const selectSelmoClockStatus = createSelector(selectClock, ({ status }) => status);
/**
 * False both for a clocked-out user and while no status is known, since value?.status is then
 * undefined. Who must tell the two apart needs selectSelmoClockStatus.
 */
export const selectSelmoIsClockedIn = createSelector(
  selectSelmoClockStatus,
  ({ value }) => value?.status === CLOCK_TYPES.ON,
);
export const selectSelmoTransactionTypes = createSelector(selectClock, (state) => state.transactionTypes.value);
export const selectSelmoEnforceGeolocation = createSelector(selectClock, (state) => state.enforceGeolocation.value);
export const selectSelmoAllClockTransactions = transactions.items;
export const selectSelmoClockTransactionsLoading = transactions.loading;
export const selectSelmoClockTransactionsError = transactions.error;
