/*
 * Collects everything that the job change form needs into one answer. The newest profile comes
 * first, because its country and company decide which lists are asked for. Then the job, the pay
 * and the lists are loaded through the store and JobDataService, and load waits for either the
 * complete set or the first failure.
 */
import { Injectable, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { Observable, combineLatest, filter, from, map, merge, of, switchMap, take, throwError } from 'rxjs';
import { GenericCodesService } from '../../core/code-tables/generic-codes.service';
import { ApiLoadEmploymentInfo } from '../employment/job-data/employment.actions';
import { JobDataService } from '../employment/job-data/job-data.service';
import { JobSalaryActionsService } from '../employment/job-data/job-salary-actions.service';
import { getJobInfoByEmployeeId, getSalaryInfoByEmployeeId } from '../people.state';
import { ProfileToEdit } from '../profile/profile-to-edit.service';
import { JobChangeFormData, JobSalaryFormState } from './job-change.model';

/**
 * What settled has to know of an entry in the store: whether it is still loading, and what went
 * wrong.
 */
interface Entry {
  readonly loading: boolean;
  readonly error?: unknown;
}
/** Fails when the load has. */
const settled = <E extends Entry>(entry$: Observable<E | null>): Observable<E> =>
  entry$.pipe(
    filter((entry) => !!entry && !entry.loading),
    take(1),
    switchMap((entry) => (entry?.error ? throwError(() => entry.error) : of(entry as E))),
  );

/**
 * The order counts: load takes the tables apart by position, so a name moved here would put its
 * codes into another field.
 */
const TABLES = ['SalaryOrHourly', 'FullOrPartTime', 'EmployeeType'] as const;

/** All that the form of a job change needs, loaded anew for each: a raise is reckoned from today's pay. */
@Injectable({ providedIn: 'root' })
export class JobChangeDataService {
  private readonly store = inject(Store);
  private readonly profiles = inject(ProfileToEdit);
  private readonly codes = inject(GenericCodesService);
  private readonly jobs = inject(JobDataService);
  private readonly rights = inject(JobSalaryActionsService);

  /** Gives one answer, or the first failure. */
  load(
    employeeId: string,
    state: JobSalaryFormState,
  ): Observable<{ readonly data: JobChangeFormData; readonly canChangeBoth: boolean }> {
    // only places that differ from the profile's are sent: an old one would keep a change from being taken back
    return from(this.profiles.newest(employeeId)).pipe(
      switchMap((profile) => {
        const [countryCode, coid] = [profile.companyCountryCode ?? '', profile.companyId];
        // Dispatched before the entries are selected below. settled takes the first entry that
        // isn't loading, so selecting first could hand over one from before this load.
        this.store.dispatch(ApiLoadEmploymentInfo({ payload: { id: employeeId } }));
        this.jobs.load({ countryCode, coid });
        // Whatever one of these streams emits is thrown as a failure. Without them a list that
        // never comes would keep data$ waiting without end.
        const failure$ = merge(
          this.jobs.getJobReasonsError$(),
          this.jobs.getOrgLevelsError$(),
          this.jobs.getJobGroupsError$(countryCode),
          this.jobs.getAllJobsByCountryIdError$(countryCode),
          this.jobs.getPayGroupsError$(coid),
        ).pipe(switchMap((error) => throwError(() => error)));
        // Emits only when every part has given a value, so the form never starts with half of its
        // lists.
        const data$ = combineLatest({
          canChangeBoth: this.rights.canEditJobAndSalary(employeeId),
          job: settled(this.store.select(getJobInfoByEmployeeId({ employeeId }))),
          salary: settled(this.store.select(getSalaryInfoByEmployeeId({ employeeId }))),
          tables: this.codes.getMultipleGenericCodes(TABLES),
          reasons: this.jobs.getJobReasons$(),
          jobGroups: this.jobs.getJobGroups$(countryCode),
          jobs: this.jobs.getAllJobsByCountryId$(countryCode),
          orgLevels: this.jobs.getOrgLevels$(),
          payGroups: this.jobs.getPayGroups$(coid),
        }).pipe(
          map(({ canChangeBoth, job, salary, tables, ...lists }) => {
            const [jobInfo, salaryInfo] = [job.jobInfo ?? null, salary.salaryInfo ?? null];
            // Who may change both needs both records, whatever the form was opened for; otherwise
            // only the half named by the state counts. With state Job and no pay, the form opens
            // if canChangeBoth is false and fails if it is true. JobAndSalary needs both in either
            // case.
            const isMissing =
              (!salaryInfo && (canChangeBoth || state !== 'Job')) ||
              (!jobInfo && (canChangeBoth || state !== 'Salary'));
            // Thrown inside map, this becomes an error of the stream and reaches the caller like a
            // failed load.
            if (isMissing) throw new Error('The job or the pay is missing.');
            // A table that is undefined becomes an empty list.
            const [hourlySalariedList = [], fullPartTimeList = [], employeeTypes = []] = TABLES.map(
              (name) => tables[name],
            );
            const data = {
              ...lists,
              profile,
              jobInfo,
              salaryInfo,
              hourlySalariedList,
              fullPartTimeList,
              employeeTypes,
            };
            return { data, canChangeBoth };
          }),
        );
        // After the first answer the store is no longer followed, so later changes there can't
        // replace the data under a form that is being filled in.
        return merge(data$, failure$).pipe(take(1));
      }),
    );
  }
}
