/*
 * Narrows the store's entry for one employee to its records, filters them by type and crosses them
 * with the viewer's rights and a feature flag, which gives the timeline items. Trouble travels on
 * separate streams, as the raw error or as a banner, so a caller listens to those too if it wants
 * to tell a late history from a failed one. The streams stay open: new records in the store run
 * through the same steps again.
 */
import { Injectable, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { Observable, combineLatest, distinctUntilChanged, filter, map, startWith, switchMap, take } from 'rxjs';
import { PersonRights } from '../../../core/employee-data/people/person-rights.service';
import { GENERIC_ERROR_KEY } from '../../../core/errors/error-messages';
import { failureKind } from '../../../core/errors/failure-kind';
import { FeatureFlagDirectory as flag } from '../../../core/flags/feature-flag-directory';
import { FeatureFlagsService } from '../../../core/flags/feature-flags.service';
import { BannerData } from '../../../ui-kit/banner/banner.component';
import { VIEW_HISTORY, VIEW_PAST_JOBS, VIEW_PAST_SALARIES, VIEW_PAST_STATUSES } from '../employment-rights';
import { recordsOfType, toHistoryItems } from './history-items';
import { EmploymentHistoryItem, EmploymentHistoryType, JobHistoryRecord } from './job-history.model';
import { getJobHistoryByEmployeeId, getJobHistoryRecordByEmployeeId } from './job-history.state';

/**
 * The id sits in a list of one, and historyOfPage reads exactly that first id as its problem key.
 */
const bannerOf = (id: string): BannerData => ({ mode: 'error', messageTranslations: [{ id }] });

/** What the viewer may see of an employment's history. It loads nothing, and takes the complete id. */
@Injectable({ providedIn: 'root' })
export class EmploymentHistoryService {
  private readonly store = inject(Store);
  private readonly rights = inject(PersonRights);
  private readonly flags = inject(FeatureFlagsService);

  /** Says nothing before a history is there, and while it is loaded anew. */
  getEmploymentHistoryByEmployeeId(
    employeeId: string,
    type = EmploymentHistoryType.All,
  ): Observable<readonly EmploymentHistoryItem[]> {
    // A loading entry and one without records both become undefined and are dropped, while an
    // empty list passes and reaches the viewer as empty. The records are compared by reference, so
    // a change elsewhere in the entry doesn't build the items again.
    return this.store.select(getJobHistoryByEmployeeId({ employeeId })).pipe(
      map((entry) => (entry?.loading ? undefined : entry?.jobHistory)),
      filter((records) => records !== undefined),
      distinctUntilChanged(),
      switchMap((records) => this.transformHistoryData(recordsOfType(records, type), employeeId)),
    );
  }

  /**
   * Null is filtered out, so the stream is silent as long as the record isn't found.
   */
  getEmployeeJobHistoryRecord(employeeId: string, recordId: string): Observable<JobHistoryRecord> {
    return this.store
      .select(getJobHistoryRecordByEmployeeId({ employeeId, recordId }))
      .pipe(filter((record) => record !== null));
  }

  /**
   * Falsy values never come through, so a listener isn't told when an error has gone; the banner
   * stream sends null for that.
   */
  getEmploymentHistoryByEmployeeIdError(employeeId: string): Observable<unknown> {
    return this.store.select(getJobHistoryByEmployeeId({ employeeId })).pipe(
      map((entry) => (entry?.loading ? null : entry?.error)),
      filter(Boolean),
    );
  }

  /** Null as long as nothing stands in the way: another try takes the banner away. */
  getEmploymentHistoryByEmployeeIdErrorBannerData(employeeId: string): Observable<BannerData | null> {
    // combineLatest waits for both sides. Starting with true lets an error through before the
    // right is answered, and spares a permitted viewer a wrong message.
    return combineLatest([
      this.rights.has(employeeId, VIEW_HISTORY).pipe(startWith(true)),
      this.store.select(getJobHistoryByEmployeeId({ employeeId })),
    ]).pipe(
      map(([mayView, entry]) => {
        // The right comes before the entry: without it there may be no entry that could carry an
        // error.
        if (!mayView) return bannerOf('mobile.http.noPermission');
        if (!entry?.error || entry.loading) return null;
        return bannerOf(failureKind(entry.error) === 'no right' ? 'mobile.http.noPermission' : GENERIC_ERROR_KEY);
      }),
    );
  }

  transformHistoryData(
    records: readonly JobHistoryRecord[],
    employeeId: string,
  ): Observable<readonly EmploymentHistoryItem[]> {
    // The first three keys are named as in HistoryRights, so what remains beside
    // showsStatusChanges is passed on as the rights. All four must answer once; take(1) then ends
    // it, and a right that changes later counts only with the next records.
    return combineLatest({
      salary: this.rights.has(employeeId, VIEW_PAST_SALARIES),
      job: this.rights.has(employeeId, VIEW_PAST_JOBS),
      status: this.rights.has(employeeId, VIEW_PAST_STATUSES),
      showsStatusChanges: this.flags.isOn(flag.STATUS_HISTORY_FEATURE_ENABLED),
    }).pipe(
      take(1),
      map(({ showsStatusChanges, ...rights }) => toHistoryItems(records, rights, showsStatusChanges)),
    );
  }
}
