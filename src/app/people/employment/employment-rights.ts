import { FeatureFlagDirectory as flag } from '../../core/flags/feature-flag-directory';
import { PersonRight } from '../../core/flags/person-right';

/** Who has one of them may see the job; they count for oneself as well. */
const JOB_FLAGS = [
  flag.CORE_TEAM_EMPLOYEE_JOB_AND_ORG_VIEW,
  flag.CORE_TEAM_EMPLOYEE_JOB_AND_SALARY_EDIT,
  flag.CORE_TEAM_SALARY_VIEW,
];

export const VIEW_PAYROLL: PersonRight = { ofTeam: JOB_FLAGS };
export const VIEW_EMPLOYMENT: PersonRight = { own: [flag.CORE_MYSELF_SALARY_INFO_VIEW], ofTeam: JOB_FLAGS };
export const VIEW_SALARY: PersonRight = {
  own: [flag.CORE_MYSELF_SALARY_INFO_VIEW],
  ofTeam: [flag.CORE_TEAM_SALARY_VIEW],
};
export const VIEW_STATUS: PersonRight = {
  own: [flag.CORE_MYSELF_PROFILE_VIEW],
  ofTeam: [flag.CORE_TEAM_EMPLOYEE_JOB_AND_ORG_VIEW],
};
/** Never one's own. */
export const VIEW_TERMINATION: PersonRight = { own: [], ofTeam: [flag.CORE_TEAM_TERMINATION_VIEW] };

export const VIEW_HISTORY: PersonRight = {
  own: [flag.CORE_MYSELF_JOB_HISTORY_SUMMARY],
  ofTeam: [flag.CORE_TEAM_JOB_HISTORY_SUMMARY],
};
export const VIEW_PAST_SALARIES: PersonRight = {
  own: [flag.CORE_MYSELF_JOB_HISTORY_SALARY_DETAILS],
  ofTeam: [flag.CORE_TEAM_JOB_HISTORY_SALARY_DETAILS],
};
export const VIEW_PAST_JOBS: PersonRight = {
  own: [flag.CORE_MYSELF_JOB_HISTORY_JOB_DETAILS],
  ofTeam: [flag.CORE_TEAM_JOB_HISTORY_JOB_DETAILS],
};
export const VIEW_PAST_STATUSES: PersonRight = {
  own: [flag.CORE_MYSELF_STATUS_HISTORY_DETAILS],
  ofTeam: [flag.CORE_TEAM_JOB_HISTORY_STATUS_DETAILS],
};

/** All that the employment pages ask of a person: one request instead of one for each section. */
export const EMPLOYMENT_FLAGS = [
  ...JOB_FLAGS,
  flag.CORE_TEAM_JOB_HISTORY_SUMMARY,
  flag.CORE_TEAM_JOB_HISTORY_SALARY_DETAILS,
  flag.CORE_TEAM_JOB_HISTORY_JOB_DETAILS,
];
