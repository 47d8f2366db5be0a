/*
 * Turns requests for a lookup list into HTTP calls and reports each page, or its failure, back to
 * the store. Loading and searching begin at row 0, while loading more begins at the number of ids
 * already held. Both paths meet in one `switchMap`, so a new request discards the answer still
 * pending.
 */
import { Injectable, inject } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { concatLatestFrom } from '@ngrx/operators';
import { Store } from '@ngrx/store';
import { Observable, catchError, map, merge, of, switchMap } from 'rxjs';
import { ENVIRONMENT } from '../../../core/configuration/environment';
import { gatewayPath } from '../../../core/http/gateway-address';
import { SelmoMyselfService } from '../context/selmo-myself.service';
import { SelmoNamed, SelmoPage } from '../foundation/selmo-records';
import { elementOf } from './selmo-timesheet-rights';
import { SelmoLookup, SelmoLookupActions as actions, selectLookupPage } from './selmo-timesheet-lookups.state';
import { SelmoLookupEntryField } from './selmo-timesheet.model';
import { SelmoTimesheetsApiService } from './selmo-timesheets-api.service';

const PATHS: Readonly<Record<SelmoLookupEntryField, string>> = {
  TimeCode: 'time-codes',
  HourType: 'hour-types',
  Job: 'jobs',
  Project: 'projects',
  Team: 'teams',
  Department: 'departments',
  Docket: 'dockets',
};

/** The lists from which entries are put together. */
@Injectable()
export class SelmoTimesheetLookupsEffects {
  private readonly actions$ = inject<Actions>(Actions);
  private readonly store = inject(Store);
  private readonly api = inject(SelmoTimesheetsApiService);
  private readonly myself = inject(SelmoMyselfService);
  /**
   * Serves both as the `max` sent to the server and as the measure of a full page, so the two have
   * to stay the same value.
   */
  private readonly pageSize = inject(ENVIRONMENT).defaultPageSize;

  /** switchMap: one list is open at a time, and of it the newest answer counts. */
  readonly loadLookup$ = createEffect(() =>
    merge(
      this.actions$.pipe(
        ofType(actions.loadSelmoLookup, actions.searchSelmoLookup),
        map(({ payload: lookup }) => ({ lookup, index: 0 })),
      ),
      this.actions$.pipe(
        ofType(actions.loadMoreSelmoLookup),
        concatLatestFrom(({ payload }) => this.store.select(selectLookupPage(payload))),
        map(([{ payload: lookup }, { ids }]) => ({ lookup, index: ids.length })),
      ),
    ).pipe(
      switchMap(({ lookup, index }) =>
        this.getLookup(lookup, index).pipe(
          map((page) => {
            // A full page is taken to mean that more follows. With a page size of 20, 20 rows give
            // true and 19 give false; a list of exactly 40 takes a third, empty page to find its
            // end.
            const hasMoreResults = page.entities.length === this.pageSize;
            // The lookup is passed along because the reducer derives the key of the list from it.
            return actions.loadSelmoLookupSuccess({ payload: { ...lookup, page, index, hasMoreResults } });
          }),
          catchError((error: unknown) => of(actions.loadSelmoLookupFail({ payload: { ...lookup, error } }))),
        ),
      ),
    ),
  );

  /**
   * The employee's name is needed for the query, so it is fetched first. An error in either step
   * reaches the `catchError` inside the `switchMap`, which keeps the effect alive for later
   * requests.
   */
  private getLookup(
    { entryType, entryField, parameters }: SelmoLookup,
    index: number,
  ): Observable<SelmoPage<SelmoNamed>> {
    // WorkDetails with Job, for example, leads to `lookups/work/jobs`.
    const kind = entryType === 'AbsentLta' ? 'absence' : 'work';
    return this.myself
      .getEmployee()
      .pipe(
        switchMap(({ name: empName }) =>
          this.api.getLookupData(
            elementOf(entryType, entryField),
            gatewayPath`/api/v1/selmo/timesheet/lookups/${kind}/${PATHS[entryField]}`,
            { ...parameters, empName, index, max: this.pageSize },
          ),
        ),
      );
  }
}
