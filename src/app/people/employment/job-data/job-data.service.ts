/*
 * Gives a job form its lists and their errors as streams over the store. Calling load dispatches
 * one action per list, the effects fetch them, and the getters pass on what the reducers have
 * stored. A value or an error comes through only while its entry isn't loading, so load has to
 * come before subscribing, or the form hears what an earlier load has left.
 */
import { Injectable, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { Observable, filter, map } from 'rxjs';
import { Code, PayGroup } from '../../../core/employee-data/people/employment.model';
import { RemoteValue } from '../../../core/lists/remote-value';
import * as actions from './employment.actions';
import {
  getJobGroupsByCountryCode,
  getJobReasonsState,
  getJobsByCountryCode,
  getOrgLevelsState,
  getPayGroupsByCompanyId,
} from './employment.state';
import { Job, JobGroup, OrgLevel } from './job-data.model';

type Entry<T> = RemoteValue<T> | null;

/** Only what came of a load that has ended: while a form opens, the store still holds what an earlier one has left. */
const settled = <T>(entry$: Observable<Entry<T>>): Observable<RemoteValue<T>> =>
  entry$.pipe(
    filter((entry) => entry !== null),
    filter(({ loading, value, error }) => !loading && (value !== null || !!error)),
  );
const valueOf = <T>(entry$: Observable<Entry<T>>): Observable<T> =>
  settled(entry$).pipe(
    map(({ value }) => value),
    filter((value) => value !== null),
  );
const errorOf = <T>(entry$: Observable<Entry<T>>): Observable<unknown> =>
  settled(entry$).pipe(
    map(({ error }) => error),
    filter(Boolean),
  );

/** What the form of a job change offers to choose from. Ask with `load`, then listen. */
@Injectable({ providedIn: 'root' })
export class JobDataService {
  private readonly store = inject(Store);

  /**
   * Doesn't look at what the store already holds: each call asks for all five lists again. The
   * entries are marked as loading before this returns, which silences the getters until the new
   * answers are in.
   */
  load({ countryCode, coid }: { readonly countryCode: string; readonly coid: string }): void {
    this.store.dispatch(actions.LoadJobReasons());
    this.store.dispatch(actions.LoadOrgLevels());
    this.store.dispatch(actions.LoadJobGroups({ payload: { countryCode } }));
    this.store.dispatch(actions.LoadJobsByCountry({ payload: { countryCode } }));
    this.store.dispatch(actions.LoadPayGroups({ payload: { coid } }));
  }

  getJobReasons$(): Observable<readonly Code[]> {
    return valueOf(this.store.select(getJobReasonsState)).pipe(map(({ reasons }) => reasons));
  }
  getOrgLevels$(): Observable<readonly OrgLevel[]> {
    return valueOf(this.store.select(getOrgLevelsState));
  }
  /**
   * The country code has to be the one given to load; for another one that was never asked for,
   * the stream stays silent.
   */
  getJobGroups$(countryCode: string): Observable<readonly JobGroup[]> {
    return valueOf(this.store.select(getJobGroupsByCountryCode({ countryCode })));
  }
  getAllJobsByCountryId$(countryCode: string): Observable<readonly Job[]> {
    return valueOf(this.store.select(getJobsByCountryCode({ countryCode })));
  }
  getPayGroups$(coid: string): Observable<readonly PayGroup[]> {
    return valueOf(this.store.select(getPayGroupsByCompanyId({ coid })));
  }

  /**
   * The error getters run beside the value getters and don't end them, so a form can show an error
   * and still receive the list of a later load.
   */
  getJobReasonsError$(): Observable<unknown> {
    return errorOf(this.store.select(getJobReasonsState));
  }
  getOrgLevelsError$(): Observable<unknown> {
    return errorOf(this.store.select(getOrgLevelsState));
  }
  getJobGroupsError$(countryCode: string): Observable<unknown> {
    return errorOf(this.store.select(getJobGroupsByCountryCode({ countryCode })));
  }
  getAllJobsByCountryIdError$(countryCode: string): Observable<unknown> {
    return errorOf(this.store.select(getJobsByCountryCode({ countryCode })));
  }
  getPayGroupsError$(coid: string): Observable<unknown> {
    return errorOf(this.store.select(getPayGroupsByCompanyId({ coid })));
  }
}
