import { Injectable, inject } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { concatLatestFrom } from '@ngrx/operators';
import { Store } from '@ngrx/store';
import { catchError, filter, map, mergeMap, of, switchMap, takeUntil, tap } from 'rxjs';
import { EmployeeDataService } from '../people/employee-data.service';
import { PXEmployeeService } from '../people/px-employee.service';
import * as directory from './directory.actions';
import { selectDirectoryFilters, selectFound, selectSearch } from './directory.state';

@Injectable()
export class DirectoryPageEffects {
  private readonly actions$ = inject(Actions);
  private readonly store = inject(Store);
  private readonly people = inject(PXEmployeeService);
  private readonly employees = inject(EmployeeDataService);

  readonly directoryPageInitLoadFilters$ = createEffect(() =>
    this.actions$.pipe(
      ofType(directory.InitDirectorySearch, directory.RefreshDirectorySearch),
      concatLatestFrom(() => this.store.select(selectDirectoryFilters)),
      filter(([, filters]) => !filters?.length),
      map(() => directory.LoadDirectoryFilters()),
    ),
  );

  readonly loadDirectoryFilters$ = createEffect(() =>
    this.actions$.pipe(
      ofType(directory.LoadDirectoryFilters),
      switchMap(() =>
        this.people.getSearchFilters().pipe(
          map((filters) => directory.LoadDirectoryFiltersSuccess({ filters })),
          catchError((error: unknown) => of(directory.LoadDirectoryFiltersFail({ error }))),
        ),
      ),
    ),
  );

  readonly triggerDirectorySearch$ = createEffect(() =>
    this.actions$.pipe(
      ofType(
        directory.InitDirectorySearch,
        directory.SetDirectoryQuery,
        directory.SetDirectoryFilters,
        directory.RefreshDirectorySearch,
      ),
      map(({ instanceId }) => directory.DirectorySearch({ instanceId, page: 1 })),
    ),
  );

  /** A newer search of the same screen ends an older one: its answer would not fit what is asked now. */
  readonly employeeApiSearch$ = createEffect(() =>
    this.actions$.pipe(
      ofType(directory.DirectorySearch),
      concatLatestFrom(({ instanceId }) => this.store.select(selectSearch(instanceId))),
      mergeMap(([{ instanceId, page }, { query, currentFilters }]) => {
        const chosen = Object.entries(currentFilters).flatMap(([key, [value]]) =>
          value ? [[key, value] as const] : [],
        );
        return this.people
          .search({ page, ...Object.fromEntries<string>(chosen), ...(query ? { name: query } : {}) })
          .pipe(
            map((response) => directory.DirectorySearchSuccess({ instanceId, response })),
            catchError((error: unknown) => of(directory.DirectorySearchFail({ instanceId, error }))),
            takeUntil(
              this.actions$.pipe(
                ofType(directory.DirectorySearch, directory.DirectorySearchClear, directory.ClearDirectory),
                filter((action) => !('instanceId' in action) || action.instanceId === instanceId),
              ),
            ),
          );
      }),
    ),
  );

  /** From there the list takes them, and so does the hub of whoever is opened. */
  readonly employeeApiSearchSuccess = createEffect(
    () =>
      this.actions$.pipe(
        ofType(directory.DirectorySearchSuccess),
        tap(({ response }) => this.employees.addEmployees(response.items)),
      ),
    { dispatch: false },
  );

  readonly employeeApiSearchLoadMore$ = createEffect(() =>
    this.actions$.pipe(
      ofType(directory.LoadMoreDirectoryResults),
      concatLatestFrom(({ instanceId }) => {
        const { nextPage, loading } = selectFound(instanceId);
        return [this.store.select(nextPage), this.store.select(loading)];
      }),
      filter(([, , loading]) => !loading),
      map(([{ instanceId }, page]) => directory.DirectorySearch({ instanceId, page })),
    ),
  );

  readonly clearDirectoryData$ = createEffect(() =>
    this.employees.onClearEmployeeData().pipe(map(() => directory.ClearDirectory())),
  );
}
