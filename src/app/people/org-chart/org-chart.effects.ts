import { Injectable, inject } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { concatLatestFrom } from '@ngrx/operators';
import { Store } from '@ngrx/store';
import { EMPTY, catchError, filter, map, merge, of, switchMap, take, takeUntil, tap } from 'rxjs';
import { MyselfDataService } from '../../core/employee-data/myself/myself-data.service';
import { EmployeeDataService, PeopleResetActions } from '../../core/employee-data/people/employee-data.service';
import { PXEmployeeService } from '../../core/employee-data/people/px-employee.service';
import { navigatedToPage } from '../../core/navigation/navigated-to-page';
import { RouterNavigated } from '../../core/navigation/navigation.actions';
import { NavigationService } from '../../core/navigation/navigation.service';
import { OrgChartPeople } from './org-chart-people.service';
import { FocusOrgChartEmployee, orgChartActions } from './org-chart.actions';
import { ORG_CHART_PAGE } from './org-chart.pages';
import { selectFoundInChart } from './org-chart.state';

@Injectable()
export class OrgChartEffects {
  private readonly actions$ = inject(Actions);
  private readonly store = inject(Store);
  private readonly people = inject(OrgChartPeople);
  private readonly api = inject(PXEmployeeService);
  private readonly employees = inject(EmployeeDataService);
  private readonly myself = inject(MyselfDataService);
  private readonly navigation = inject(NavigationService);
  private readonly focused$ = this.actions$.pipe(
    ofType(FocusOrgChartEmployee),
    map(({ payload }) => payload.id),
  );

  readonly navigatedToOrgChart$ = createEffect(() =>
    this.actions$.pipe(
      navigatedToPage(ORG_CHART_PAGE),
      map(({ queryParams }) => {
        const employeeId = (queryParams['employeeId'] as string | undefined) || null;
        return orgChartActions.opened({ payload: { employeeId } });
      }),
    ),
  );

  /** Who leaves the page before it is known who they are must not find this in the address of another one. */
  readonly defaultToMyself$ = createEffect(
    () =>
      this.actions$.pipe(
        ofType(orgChartActions.opened),
        filter(({ payload }) => !payload.employeeId),
        switchMap(() => this.myself.getMyId().pipe(take(1), takeUntil(this.actions$.pipe(ofType(RouterNavigated))))),
        tap((employeeId) => this.navigation.replaceQueryParams({ employeeId })),
      ),
    { dispatch: false },
  );

  readonly loadFocusedEmployee$ = createEffect(() => this.focused$.pipe(tap((id) => this.people.loadEmployee(id))), {
    dispatch: false,
  });

  readonly loadDirectReportsForFocusedEmployee$ = createEffect(
    () => this.focused$.pipe(tap((id) => this.people.loadDirectReport(id))),
    { dispatch: false },
  );

  readonly loadManagersForFocusedEmployee$ = createEffect(
    () => this.focused$.pipe(tap((id) => this.people.loadManager(id))),
    { dispatch: false },
  );

  /** They are the people of the manager, who has to be known first. */
  readonly loadPeersForFocusedEmployee$ = createEffect(
    () =>
      this.focused$.pipe(
        switchMap((id) =>
          this.people.getManagerFromStore(id).pipe(
            take(1),
            tap((manager) => {
              if (manager) this.people.loadPeers(id, manager.id);
            }),
            // the chart itself tells of it
            catchError(() => EMPTY),
          ),
        ),
      ),
    { dispatch: false },
  );

  readonly triggerSearchOnQuery$ = createEffect(() =>
    this.actions$.pipe(
      ofType(orgChartActions.queryChanged),
      filter(({ payload }) => !!payload.query),
      map(({ payload: { query } }) => orgChartActions.search({ payload: { query, page: 1 } })),
    ),
  );

  readonly loadMoreSearchResults$ = createEffect(() =>
    this.actions$.pipe(
      ofType(orgChartActions.loadMoreResults),
      concatLatestFrom(() => [
        this.store.select(selectFoundInChart.query),
        this.store.select(selectFoundInChart.nextPage),
        this.store.select(selectFoundInChart.loading),
      ]),
      filter(([, , , loading]) => !loading),
      map(([, query, page]) => orgChartActions.search({ payload: { query: query ?? '', page } })),
    ),
  );

  readonly orgChartApiSearch$ = createEffect(() =>
    this.actions$.pipe(
      ofType(orgChartActions.search, orgChartActions.queryChanged),
      switchMap((action) => {
        // whoever types on wants another answer
        if (!('page' in action.payload)) return EMPTY;
        const { query, page } = action.payload;
        return this.api.search({ name: query, page }).pipe(
          map((response) => orgChartActions.searchSuccess({ payload: { query, response } })),
          catchError((error: unknown) => of(orgChartActions.searchFail({ payload: { query, error } }))),
        );
      }),
    ),
  );

  readonly apiSearchSuccess = createEffect(
    () =>
      this.actions$.pipe(
        ofType(orgChartActions.searchSuccess),
        tap(({ payload }) => this.employees.addEmployees(payload.response.items)),
      ),
    { dispatch: false },
  );

  readonly clearOrgChart$ = createEffect(() =>
    merge(this.employees.onClearEmployeeData(), inject(PeopleResetActions).onResetPeopleState()).pipe(
      map(() => orgChartActions.clear()),
    ),
  );
}
