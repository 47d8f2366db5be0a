import { Injectable, inject } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { concatLatestFrom } from '@ngrx/operators';
import { Store } from '@ngrx/store';
import { catchError, filter, map, mergeMap, of, switchMap } from 'rxjs';
import { ENVIRONMENT } from '../../../core/configuration/environment';
import { navigatedToPage } from '../../../core/navigation/navigated-to-page';
import { SelmoActions, SelmoApiActions } from '../context/selmo-context.state';
import { SelmoMyStaffApiService } from './selmo-my-staff-api.service';
import {
  SelmoMyStaffActions as actions,
  selectSelmoStaffNextPage,
  selectSelmoStaffStatus,
} from './selmo-my-staff.state';
import { SELMO_MY_STAFF_PAGE } from './selmo-staff.pages';

@Injectable()
export class SelmoMyStaffEffects {
  private readonly actions$ = inject<Actions>(Actions);
  private readonly store = inject(Store);
  private readonly selmoMyStaffApi = inject(SelmoMyStaffApiService);
  private readonly pageSize = inject(ENVIRONMENT).defaultPageSize;

  readonly navigatedToMyStaff$ = createEffect(() =>
    this.actions$.pipe(
      navigatedToPage(SELMO_MY_STAFF_PAGE),
      mergeMap(() => [actions.loadAttendanceSummary(), SelmoApiActions.loadUserLocale()]),
    ),
  );
  /** switchMap, here and below: the newest answer counts. */
  readonly loadAttendanceSummary$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.loadAttendanceSummary),
      switchMap(() =>
        this.selmoMyStaffApi.getAttendanceSummary().pipe(
          map((attendanceSummaryDto) => actions.loadAttendanceSummarySuccess({ payload: { attendanceSummaryDto } })),
          catchError((err: unknown) => of(actions.loadAttendanceSummaryFail({ payload: { err } }))),
        ),
      ),
    ),
  );
  readonly selmoMyStaffEmployees$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.loadEmployees),
      switchMap(({ payload }) =>
        this.selmoMyStaffApi.getEmployees(payload.status, payload.index, payload.max).pipe(
          map((employees) => actions.loadEmployeesSuccess({ payload: { ...payload, employees } })),
          catchError((error: unknown) => of(actions.loadEmployeesFail({ payload: { status: payload.status, error } }))),
        ),
      ),
    ),
  );
  readonly loadMoreEmployees$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.loadMoreEmployees),
      concatLatestFrom(() => [this.store.select(selectSelmoStaffStatus), this.store.select(selectSelmoStaffNextPage)]),
      map(([, status, page]) => ({ status, index: (page - 1) * this.pageSize, max: this.pageSize })),
      filter((rows): rows is typeof rows & { status: NonNullable<typeof rows.status> } => rows.status !== null),
      map((payload) => actions.loadEmployees({ payload })),
    ),
  );
  readonly rememberEmployees$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.loadEmployeesSuccess),
      map(({ payload }) => SelmoActions.employeesReceived({ payload: { employeeLookups: payload.employees } })),
    ),
  );

  readonly loadEmpLastClock$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.loadEmployeeLastClock),
      mergeMap(({ payload: { empName } }) =>
        this.selmoMyStaffApi.getEmployeeLastClock(empName).pipe(
          map((lastClockDto) => actions.loadEmployeeLastClockSuccess({ payload: { empName, lastClockDto } })),
          catchError((error: unknown) =>
            of(actions.loadEmployeeDetailFail({ payload: { empName, detail: 'lastClock', error } })),
          ),
        ),
      ),
    ),
  );
  readonly loadEmpImmediateSchedules$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.loadEmployeeSchedule),
      mergeMap(({ payload: { empName } }) =>
        this.selmoMyStaffApi.getImmediateSchedules(empName).pipe(
          map((schedule) => actions.loadEmployeeScheduleSuccess({ payload: { empName, schedule } })),
          catchError((error: unknown) =>
            of(actions.loadEmployeeDetailFail({ payload: { empName, detail: 'schedule', error } })),
          ),
        ),
      ),
    ),
  );
}
