import { Injectable, inject } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { concatLatestFrom } from '@ngrx/operators';
import { Action, Store } from '@ngrx/store';
import { Observable, catchError, concatMap, exhaustMap, map, merge, mergeMap, of, switchMap } from 'rxjs';
import { showFailure } from '../../../core/errors/toast.actions';
import { toldOf } from '../shared/selmo-outcomes';
import { SelmoScheduleApiService } from './selmo-schedule-api.service';
import { SelmoScheduleShiftSwapService } from './selmo-schedule-shift-swap.service';
import { SelmoShiftSwapActions as swap, SelmoShiftSwapScheduleActions as actions } from './selmo-schedule.actions';
import { selectSubstituteEmployees } from './selmo-shift-swap.state';

/** Open shifts, and shifts that coworkers swap. */
@Injectable()
export class SelmoShiftSwapEffects {
  private readonly actions$ = inject<Actions>(Actions);
  private readonly store = inject(Store);
  private readonly api = inject(SelmoScheduleApiService);
  private readonly selmoScheduleShiftSwapService = inject(SelmoScheduleShiftSwapService);

  /** mergeMap: each answer says which question it belongs to. */
  readonly loadFilterOptions$ = createEffect(() =>
    this.actions$.pipe(
      ofType(swap.loadFilterOptions),
      mergeMap(({ payload }) =>
        this.selmoScheduleShiftSwapService.getLookupData(payload).pipe(
          map(({ entities: filterOptions }) =>
            swap.loadFilterOptionsSuccess({ payload: { ...payload, filterOptions } }),
          ),
          catchError((error: unknown) => of(swap.loadFilterOptionsFail({ payload: { ...payload, error } }))),
        ),
      ),
    ),
  );
  readonly loadSubstituteEmployees$ = createEffect(() =>
    merge(
      this.actions$.pipe(
        ofType(actions.reloadSubstituteEmployees),
        map(({ payload }) => [payload, 1] as const),
      ),
      this.actions$.pipe(
        ofType(actions.loadMoreSubstituteEmployees),
        concatLatestFrom(() => this.store.select(selectSubstituteEmployees.nextPage)),
        map(([{ payload }, page]) => [payload, page] as const),
      ),
    ).pipe(
      // the newest search counts
      switchMap(([search, page]) =>
        this.selmoScheduleShiftSwapService.getSubstituteEmployees(search, page).pipe(
          map((found) => actions.loadSubstituteEmployeesSuccess({ payload: { search, ...found } })),
          catchError((error: unknown) => of(actions.loadSubstituteEmployeesFail({ payload: { search, error } }))),
        ),
      ),
    ),
  );
  /** mergeMap: two employees are compared. */
  readonly loadShiftSwapSchedule$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.loadShiftSwapSchedule),
      mergeMap(({ payload: period }) =>
        this.api.getEmployeeSchedule(period).pipe(
          map((schedule) => actions.loadShiftSwapScheduleSuccess({ payload: { period, schedule } })),
          catchError((error: unknown) => of(actions.loadShiftSwapScheduleFail({ payload: { period, error } }))),
        ),
      ),
    ),
  );
  readonly loadShiftSwapById$ = createEffect(() =>
    this.actions$.pipe(
      ofType(swap.loadShiftSwapById),
      switchMap(({ payload: { busObjId } }) =>
        this.selmoScheduleShiftSwapService.getShiftSwap(busObjId).pipe(
          map((shiftSwap) => swap.loadShiftSwapByIdSuccess({ payload: { shiftSwap } })),
          catchError((error: unknown) => of(swap.loadShiftSwapByIdFail({ payload: { busObjId, error } }))),
        ),
      ),
    ),
  );
  readonly loadSyncCalendarUrl$ = createEffect(() =>
    this.actions$.pipe(
      ofType(swap.loadSyncCalendarUrl),
      exhaustMap(() =>
        this.selmoScheduleShiftSwapService.getSyncCalendarUrl().pipe(
          map((payload) => swap.loadSyncCalendarUrlSuccess({ payload })),
          catchError((error: unknown) => of(swap.loadSyncCalendarUrlFail({ payload: { error } }))),
        ),
      ),
    ),
  );

  /** concatMap, here and below: what was sent is never taken back. */
  readonly decideShiftSwap$ = createEffect(() =>
    this.actions$.pipe(
      ofType(swap.decideShiftSwap),
      concatMap(({ payload: { decisionRequest, inboxItem } }) =>
        this.selmoScheduleShiftSwapService.decideShiftSwap(decisionRequest).pipe(
          map((response) =>
            swap.decideShiftSwapResponse({ payload: { response, busObjId: decisionRequest.busobjId, inboxItem } }),
          ),
          catchError((error: unknown) => of(swap.decideShiftSwapFail({ payload: { error } }))),
        ),
      ),
    ),
  );
  readonly postShiftSwap$ = createEffect(() =>
    this.actions$.pipe(
      ofType(swap.postShiftSwap),
      concatMap(({ payload }) =>
        this.selmoScheduleShiftSwapService.postShiftSwap(payload.shiftSwap).pipe(
          map((response) => swap.postShiftSwapResponse({ payload: { response } })),
          catchError((error: unknown) => of(swap.postShiftSwapFail({ payload: { error } }))),
        ),
      ),
    ),
  );
  readonly claimOpenShift$ = createEffect(() =>
    this.actions$.pipe(
      ofType(swap.claimOpenShift),
      concatMap(({ payload }) =>
        this.selmoScheduleShiftSwapService.claimOpenShift(payload.bbClaimRequest).pipe(
          map((response) => swap.claimOpenShiftResponse({ payload: { response } })),
          catchError((error: unknown) => of(swap.claimOpenShiftFail({ payload: { error } }))),
        ),
      ),
    ),
  );

  /** The sheet that has sent it is closed by then. */
  readonly tellOutcome$ = createEffect((): Observable<Action> =>
    merge(
      this.actions$.pipe(
        ofType(swap.claimOpenShiftResponse),
        map(({ payload }) => toldOf(payload.response, 'selmo.schedule.claim_bbShift_success')),
      ),
      this.actions$.pipe(
        ofType(swap.claimOpenShiftFail),
        map(() => showFailure('selmo.schedule.claim_bbShift_fail')),
      ),
      this.actions$.pipe(
        ofType(swap.postShiftSwapResponse),
        map(({ payload }) => toldOf(payload.response, 'selmo.schedule.shift_swap_success')),
      ),
      this.actions$.pipe(
        ofType(swap.postShiftSwapFail),
        map(() => showFailure('selmo.schedule.shift_swap_fail')),
      ),
    ),
  );
}
