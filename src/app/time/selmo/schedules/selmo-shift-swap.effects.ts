import { Injectable, inject } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { concatLatestFrom } from '@ngrx/operators';
import { Store } from '@ngrx/store';
import { catchError, exhaustMap, map, merge, mergeMap, of, switchMap } from 'rxjs';
import { Change } from '../../../core/changes/change';
import { Changes } from '../../../core/changes/changes.service';
import { SelmoValidationResult } from '../foundation/selmo-error-handler';
import { warningsOf } from '../shared/selmo-outcomes';
import { SelmoScheduleApiService } from './selmo-schedule-api.service';
import { SelmoScheduleShiftSwapService } from './selmo-schedule-shift-swap.service';
import {
  SelmoEmployeeScheduleActions,
  SelmoShiftSwapActions as swap,
  SelmoShiftSwapScheduleActions as actions,
} from './selmo-schedule.actions';
import { selectSubstituteEmployees } from './selmo-shift-swap.state';

/** Open shifts, and shifts that coworkers swap. */
@Injectable()
export class SelmoShiftSwapEffects {
  private readonly actions$ = inject<Actions>(Actions);
  private readonly store = inject(Store);
  private readonly api = inject(SelmoScheduleApiService);
  private readonly selmoScheduleShiftSwapService = inject(SelmoScheduleShiftSwapService);
  private readonly changes = inject(Changes);

  private readonly ofOwnWeek = {
    isContested: true as const,
    warnings: warningsOf,
    lookAt: 'mobile.home.schedule',
    loadAnew: () => [SelmoEmployeeScheduleActions.refreshShownSchedule()],
  };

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

  readonly postShiftSwap$ = this.changes.on(
    swap.postShiftSwap,
    ({ payload: { shiftSwap } }): Change<SelmoValidationResult> => ({
      ...this.ofOwnWeek,
      // the week shows a swap only once it is approved
      lookAt: { sentence: 'mobile.selmo.schedule.swapUnanswered' },
      send: () => this.selmoScheduleShiftSwapService.postShiftSwap(shiftSwap),
      saved: 'selmo.schedule.shift_swap_success',
      refused: 'selmo.schedule.shift_swap_fail',
      onSaved: (response) => swap.postShiftSwapResponse({ payload: { response } }),
      onFailed: (error) => swap.postShiftSwapFail({ payload: { error } }),
    }),
  );
  readonly claimOpenShift$ = this.changes.on(
    swap.claimOpenShift,
    ({ payload: { bbClaimRequest } }): Change<SelmoValidationResult> => ({
      ...this.ofOwnWeek,
      send: () => this.selmoScheduleShiftSwapService.claimOpenShift(bbClaimRequest),
      saved: 'selmo.schedule.claim_bbShift_success',
      refused: 'selmo.schedule.claim_bbShift_fail',
      onSaved: (response) => swap.claimOpenShiftResponse({ payload: { response } }),
      onFailed: (error) => swap.claimOpenShiftFail({ payload: { error } }),
    }),
  );
}
