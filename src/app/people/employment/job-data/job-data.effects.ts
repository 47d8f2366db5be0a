/*
 * Turns the load actions for jobs, pay and form lists into requests, and their outcome into
 * success or fail actions for the reducers. Employment details take two steps: LoadEmploymentInfo
 * is a wish that is checked against rights and store, and ApiLoadEmploymentInfo is the request
 * itself, which marks the entry as loading. The form lists have no such check, so each load action
 * sends a request, and a newer one cancels the one before it. Each class also dispatches a reset
 * action when the people state is reset.
 */
import { Injectable, inject } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { Action, Store } from '@ngrx/store';
import {
  Observable,
  OperatorFunction,
  catchError,
  combineLatest,
  filter,
  map,
  mergeMap,
  of,
  switchMap,
  take,
  tap,
} from 'rxjs';
import { getInboxPendingWFItemsCountById } from '../../../core/changes/pending-workflow.state';
import { LoadEmploymentInfo } from '../../../core/employee-data/people/employee.actions';
import { PeopleResetActions } from '../../../core/employee-data/people/employee-data.service';
import { PersonRights } from '../../../core/employee-data/people/person-rights.service';
import { PXEmployeeService } from '../../../core/employee-data/people/px-employee.service';
import { FeatureFlagsService } from '../../../core/flags/feature-flags.service';
import { isOfToday } from '../../../core/lists/kept-day';
import { newestOfEach } from '../../../core/lists/of-each';
import { LoggerService } from '../../../core/logging/logger.service';
import { PeopleConstants } from '../../people-constants';
import { getJobInfoByEmployeeId, getSalaryInfoByEmployeeId } from '../../people.state';
import { EMPLOYMENT_FLAGS, VIEW_EMPLOYMENT, VIEW_PAYROLL } from '../employment-rights';
import * as actions from './employment.actions';
import {
  PXJobReasonsService,
  PXOrgLevelsService,
  PXPayGroupsService,
  PellixJobGroupsService,
  PellixJobsService,
} from './job-data-api.services';

/**
 * The inner function calls inject while createEffect runs it, so this has to be called where
 * injection is possible, as in the field initializers below.
 */
const resetWith = (reset: () => Action) =>
  createEffect(() => inject(PeopleResetActions).onResetPeopleState().pipe(map(reset)));

/** Of one kind of list only the newest request runs, also when it is for another country or company. */
const askForNewest = <A extends Action, T>(
  ask: (action: A) => Observable<T>,
  taken: (action: A, list: T) => Action,
  failed: (action: A, error: unknown) => Action,
): OperatorFunction<A, Action> =>
  switchMap((action) =>
    ask(action).pipe(
      map((list) => taken(action, list)),
      catchError((error: unknown) => of(failed(action, error))),
    ),
  );

@Injectable()
export class EmploymentInfoEffects {
  private readonly actions$ = inject(Actions);
  private readonly store = inject(Store);
  private readonly employees = inject(PXEmployeeService);
  private readonly rights = inject(PersonRights);
  private readonly flags = inject(FeatureFlagsService);
  private readonly reasons = inject(PXJobReasonsService);

  /** The id may be "myself"; what is known of a person is kept under the complete one. */
  readonly loadEmploymentInfo$ = createEffect(() =>
    this.actions$.pipe(
      ofType(LoadEmploymentInfo),
      mergeMap(({ payload }) => this.rights.wholeId(payload.id)),
      tap((id) => this.flags.loadEmployeeFeatureFlags(id, EMPLOYMENT_FLAGS)),
      // of two questions for one person only one may end in a request
      newestOfEach(
        (id) => id,
        (id) => this.ifMissingAndVisible(id),
      ),
      map((id) => actions.ApiLoadEmploymentInfo({ payload: { id } })),
    ),
  );

  /**
   * Whoever dispatches ApiLoadEmploymentInfo directly skips the checks of ifMissingAndVisible,
   * which forces a reload. The one answer goes out with the id beside its contents, and the
   * jobInfo and salaryInfo reducers each take their part of it.
   */
  readonly employeeApiloadEmploymentInfo$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.ApiLoadEmploymentInfo),
      // after a change the later answer is the right one
      newestOfEach(
        ({ payload }) => payload.id,
        ({ payload: { id } }) =>
          this.employees.getEmploymentInfo(id).pipe(
            map((info) => actions.ApiLoadEmploymentInfoSuccess({ payload: { id, ...info } })),
            catchError((error: unknown) => of(actions.ApiLoadEmploymentInfoFail({ payload: { id, error } }))),
          ),
      ),
    ),
  );

  /**
   * The answer is the payload as it stands, because the service has already put the list into an
   * object.
   */
  readonly loadJobReasons$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.LoadJobReasons),
      askForNewest(
        () => this.reasons.getEmploymentReasons(),
        (_, payload) => actions.LoadJobReasonsSuccess({ payload }),
        (_, error) => actions.LoadJobReasonsFail({ payload: { error } }),
      ),
    ),
  );
  readonly resetData$ = resetWith(actions.ResetEmploymentInfo);

  /**
   * Emits the id once if a request is due, and otherwise completes without a value. It waits until
   * both rights have answered, and one of them is enough. Then it takes a single look at the
   * store, so later changes there start no load by themselves. A running load stops it. After that
   * any one reason will do: a missing job or salary, a job that isn't of today, or waiting items.
   * With both parts loaded today, a count of 2 leads to a request and a count of 0 doesn't.
   */
  private ifMissingAndVisible(id: string): Observable<string> {
    // one's own flag, or those that hang on the person, which can be oneself
    return combineLatest([this.rights.has(id, VIEW_EMPLOYMENT), this.rights.has(id, VIEW_PAYROLL)]).pipe(
      take(1),
      filter((rights) => rights.includes(true)),
      switchMap(() =>
        combineLatest([
          this.store.select(getJobInfoByEmployeeId({ employeeId: id })),
          this.store.select(getSalaryInfoByEmployeeId({ employeeId: id })),
          // what waited at the last visit may have been approved since
          this.store.select(getInboxPendingWFItemsCountById({ employeeId: id, jobCode: PeopleConstants.JobPosition })),
        ]),
      ),
      take(1),
      filter(([job, salary]) => !job?.loading && !salary?.loading),
      filter(([job, salary, waiting]) => !job?.jobInfo || !salary?.salaryInfo || !isOfToday(job) || !!waiting),
      map(() => id),
    );
  }
}

@Injectable()
export class JobGroupsEffects {
  private readonly actions$ = inject(Actions);
  private readonly jobGroups = inject(PellixJobGroupsService);
  private readonly logger = inject(LoggerService);

  /**
   * Spreading the payload carries the country code over to the outcome, where the reducer needs it
   * to find the entry. Without it the entry would stay as loading.
   */
  readonly getJobsGroupsApi$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.LoadJobGroups),
      askForNewest(
        ({ payload }) => this.jobGroups.getJobGroups(payload.countryCode),
        ({ payload }, jobGroups) => actions.LoadJobGroupsSuccess({ payload: { ...payload, jobGroups } }),
        ({ payload }, error) => {
          // Reached by failed requests and by answers without the list, but not by a request that
          // a newer one has cancelled.
          this.logger.error('Error: Unable to get job groups', { error });
          return actions.LoadJobGroupsFail({ payload: { ...payload, error } });
        },
      ),
    ),
  );
  readonly resetData$ = resetWith(actions.ResetJobGroups);
}

@Injectable()
export class JobsByCountryEffects {
  private readonly actions$ = inject(Actions);
  private readonly jobs = inject(PellixJobsService);
  private readonly logger = inject(LoggerService);

  /**
   * Asks without a group code, so the store gets all jobs of the country.
   */
  readonly getJobsByCountryApi$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.LoadJobsByCountry),
      askForNewest(
        ({ payload }) => this.jobs.getJobs(payload.countryCode),
        ({ payload }, jobs) => actions.LoadJobsByCountrySuccess({ payload: { ...payload, jobs } }),
        ({ payload }, error) => {
          this.logger.error('Error: Unable to get jobs by country code', { error });
          return actions.LoadJobsByCountryFail({ payload: { ...payload, error } });
        },
      ),
    ),
  );
  readonly resetData$ = resetWith(actions.ResetJobsByCountry);
}

@Injectable()
export class OrgLevelsEffects {
  private readonly actions$ = inject(Actions);
  private readonly orgLevels = inject(PXOrgLevelsService);
  private readonly logger = inject(LoggerService);

  /**
   * There is no key to repeat, so the payload is built from the outcome alone.
   */
  readonly getOrgLevelsApi$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.LoadOrgLevels),
      askForNewest(
        () => this.orgLevels.getOrgLevels(),
        (_, orgLevels) => actions.LoadOrgLevelsSuccess({ payload: { orgLevels } }),
        (_, error) => {
          this.logger.error('Error: Unable to get org levels', { error });
          return actions.LoadOrgLevelsFail({ payload: { error } });
        },
      ),
    ),
  );
  readonly resetData$ = resetWith(actions.ResetOrgLevels);
}

@Injectable()
export class PayGroupsEffects {
  private readonly actions$ = inject(Actions);
  private readonly payGroups = inject(PXPayGroupsService);
  private readonly logger = inject(LoggerService);

  /**
   * The newest request wins across companies too: asking for a second coid cancels the request for
   * the first, which then has to be asked for again.
   */
  readonly getPayGroupsByCoidApi$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.LoadPayGroups),
      askForNewest(
        ({ payload }) => this.payGroups.getPayGroups(payload.coid),
        ({ payload }, payGroups) => actions.LoadPayGroupsSuccess({ payload: { ...payload, payGroups } }),
        ({ payload }, error) => {
          this.logger.error('Error: Unable to get pay groups', { error });
          return actions.LoadPayGroupsFail({ payload: { ...payload, error } });
        },
      ),
    ),
  );
  readonly resetData$ = resetWith(actions.ResetPayGroups);
}

/**
 * JobDataService.load needs all five classes, also EmploymentInfoEffects, since that is where
 * LoadJobReasons is answered.
 */
export const JobFormServicesEffects = [
  EmploymentInfoEffects,
  JobGroupsEffects,
  JobsByCountryEffects,
  OrgLevelsEffects,
  PayGroupsEffects,
];
