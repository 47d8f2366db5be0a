/*
 * Keeps the job and pay details of employees, and the lists that a job form offers, in the people
 * state, with selectors to read the lists. A load action marks an entry as loading, and its
 * success or fail action ends that. Job and pay details are kept per employee id and answer to the
 * same actions, so one response fills both slices. Reasons and org levels are single values, while
 * job groups and jobs are kept per country code and pay groups per coid. Reset actions put the
 * slices back to their initial state.
 */
import { createReducer, createSelector, on } from '@ngrx/store';
import { InboxPageItemActionComplete } from '../../../core/changes/inbox-item.actions';
import { today } from '../../../core/dates/instant';
import { personPageActions } from '../../../core/employee-data/people/employee.actions';
import { PayGroup } from '../../../core/employee-data/people/employment.model';
import { withoutDays } from '../../../core/lists/kept-day';
import { RemoteValue, failValue, notLoaded, startValue, takeValue } from '../../../core/lists/remote-value';
import { RemoteValues, failValueOf, startValueOf, takeValueOf } from '../../../core/lists/remote-values';
import { JobInfoEntry, SalaryInfoEntry, selectPeopleSlice } from '../../people.state';
import * as actions from './employment.actions';
import { Job, JobGroup, JobReasons, OrgLevel } from './job-data.model';

type ByEmployee<E> = Readonly<Record<string, E>>;

/**
 * Copies the map and merges the changes into one entry, so fields that the changes don't name stay
 * as they were. An id without an entry starts from nothing, since spreading undefined adds no
 * fields: change({}, '7|C1', isLoading) gives { '7|C1': { loading: true, error: null } }. The
 * other entries stay the same objects.
 */
const change = <E extends object>(entries: ByEmployee<E>, id: string, changes: E): ByEmployee<E> => ({
  ...entries,
  [id]: { ...entries[id], ...changes },
});
type JobInfos = ByEmployee<JobInfoEntry>;
type SalaryInfos = ByEmployee<SalaryInfoEntry>;
type Reasons = RemoteValue<JobReasons>;
type OrgLevels = RemoteValue<readonly OrgLevel[]>;
type JobGroups = RemoteValues<readonly JobGroup[]>;
type Jobs = RemoteValues<readonly Job[]>;
type PayGroups = RemoteValues<readonly PayGroup[]>;

/**
 * Starting a load clears the last error, which is why the success handlers below don't have to.
 */
const isLoading = { loading: true, error: null };
/**
 * An error of null or undefined becomes true, so that a failed entry still differs from one
 * without an error.
 */
const failed = (error: unknown) => ({ loading: false, error: error ?? true });

/**
 * This slice alone carries the day of the load, and the effect that decides whether to ask again
 * reads it for job and pay together. Whatever should make either of them count as old has to act
 * here. Dropping the days leaves jobInfo in place, so a page goes on showing it until the next
 * answer.
 */
const jobInfo = createReducer<JobInfos>(
  {},
  on(actions.ApiLoadEmploymentInfo, (entries, { payload }): JobInfos => change(entries, payload.id, isLoading)),
  on(actions.ApiLoadEmploymentInfoSuccess, (entries, { payload }): JobInfos =>
    change(entries, payload.id, { loading: false, jobInfo: payload.jobInfo, day: today() }),
  ),
  // a change that waited may have been approved
  on(personPageActions.refreshRequested, InboxPageItemActionComplete, (entries): JobInfos => withoutDays(entries)),
  on(actions.ApiLoadEmploymentInfoFail, (entries, { payload }): JobInfos =>
    // the next visit asks again: what is kept may be older than the change after which this load came
    change(entries, payload.id, { ...failed(payload.error), day: null }),
  ),
  on(actions.ResetEmploymentInfo, (): JobInfos => ({})),
);

/**
 * Follows the same loads as jobInfo but keeps no day of its own. A failure writes just loading and
 * error, so a salary that was there before can still be read next to the error.
 */
const salaryInfo = createReducer<SalaryInfos>(
  {},
  on(actions.ApiLoadEmploymentInfo, (entries, { payload }): SalaryInfos => change(entries, payload.id, isLoading)),
  on(actions.ApiLoadEmploymentInfoSuccess, (entries, { payload }): SalaryInfos =>
    change(entries, payload.id, { loading: false, salaryInfo: payload.salaryInfo }),
  ),
  on(actions.ApiLoadEmploymentInfoFail, (entries, { payload }): SalaryInfos =>
    change(entries, payload.id, failed(payload.error)),
  ),
  on(actions.ResetEmploymentInfo, (): SalaryInfos => ({})),
);

/**
 * Takes the whole payload, an object around the list, where the reducers below take one member of
 * theirs. It shares its reset action with jobInfo and salaryInfo.
 */
const jobReasons = createReducer<Reasons>(
  notLoaded,
  on(actions.LoadJobReasons, (state): Reasons => startValue(state)),
  on(actions.LoadJobReasonsSuccess, (state, { payload }): Reasons => takeValue(state, payload)),
  on(actions.LoadJobReasonsFail, (state, { payload }): Reasons => failValue(state, payload.error)),
  on(actions.ResetEmploymentInfo, (): Reasons => notLoaded),
);

/**
 * A single value without a key, as the request names neither a country nor a company.
 */
const orgLevels = createReducer<OrgLevels>(
  notLoaded,
  on(actions.LoadOrgLevels, (state): OrgLevels => startValue(state)),
  on(actions.LoadOrgLevelsSuccess, (state, { payload }): OrgLevels => takeValue(state, payload.orgLevels)),
  on(actions.LoadOrgLevelsFail, (state, { payload }): OrgLevels => failValue(state, payload.error)),
  on(actions.ResetOrgLevels, (): OrgLevels => notLoaded),
);

/**
 * The success and fail actions have to repeat the country code of the request, because it is the
 * key of the entry that they end.
 */
const jobGroups = createReducer<JobGroups>(
  {},
  on(actions.LoadJobGroups, (lists, { payload }): JobGroups => startValueOf(lists, payload.countryCode)),
  on(actions.LoadJobGroupsSuccess, (lists, { payload }): JobGroups =>
    takeValueOf(lists, payload.countryCode, payload.jobGroups),
  ),
  on(actions.LoadJobGroupsFail, (lists, { payload }): JobGroups =>
    failValueOf(lists, payload.countryCode, payload.error),
  ),
  on(actions.ResetJobGroups, (): JobGroups => ({})),
);

const jobsByCountry = createReducer<Jobs>(
  {},
  on(actions.LoadJobsByCountry, (lists, { payload }): Jobs => startValueOf(lists, payload.countryCode)),
  on(actions.LoadJobsByCountrySuccess, (lists, { payload }): Jobs =>
    takeValueOf(lists, payload.countryCode, payload.jobs),
  ),
  on(actions.LoadJobsByCountryFail, (lists, { payload }): Jobs =>
    failValueOf(lists, payload.countryCode, payload.error),
  ),
  on(actions.ResetJobsByCountry, (): Jobs => ({})),
);

const payGroups = createReducer<PayGroups>(
  {},
  on(actions.LoadPayGroups, (lists, { payload }): PayGroups => startValueOf(lists, payload.coid)),
  on(actions.LoadPayGroupsSuccess, (lists, { payload }): PayGroups =>
    takeValueOf(lists, payload.coid, payload.payGroups),
  ),
  on(actions.LoadPayGroupsFail, (lists, { payload }): PayGroups => failValueOf(lists, payload.coid, payload.error)),
  on(actions.ResetPayGroups, (): PayGroups => ({})),
);

/** Nothing of it outlives a sign-out or a restart. */
export const employmentReducers = {
  jobInfo,
  salaryInfo,
  jobReasons,
  orgLevels,
  jobGroups,
  jobsByCountry,
  payGroups,
};

export const getJobReasonsState = selectPeopleSlice<Reasons>('jobReasons', notLoaded);
/**
 * Null as long as no reasons have come. An empty list stays an empty list, since ?? replaces just
 * null and undefined.
 */
export const getJobReasons = createSelector(getJobReasonsState, ({ value }) => value?.reasons ?? null);
export const getOrgLevelsState = selectPeopleSlice<OrgLevels>('orgLevels', notLoaded);

/** Null until somebody asks for the list of that company; so are the lists of a country below. */
export const getPayGroupsByCompanyId = ({ coid }: { readonly coid: string }) =>
  createSelector(
    selectPeopleSlice<PayGroups>('payGroups', {}),
    (lists): RemoteValue<readonly PayGroup[]> | null => lists[coid] ?? null,
  );

interface OfCountry {
  readonly countryCode: string;
}
/**
 * Each call builds a new selector with a memory of its own, so two calls with the same country
 * code share no cached result.
 */
export const getJobGroupsByCountryCode = ({ countryCode }: OfCountry) =>
  createSelector(
    selectPeopleSlice<JobGroups>('jobGroups', {}),
    (lists): RemoteValue<readonly JobGroup[]> | null => lists[countryCode] ?? null,
  );
export const getJobsByCountryCode = ({ countryCode }: OfCountry) =>
  createSelector(
    selectPeopleSlice<Jobs>('jobsByCountry', {}),
    (lists): RemoteValue<readonly Job[]> | null => lists[countryCode] ?? null,
  );
