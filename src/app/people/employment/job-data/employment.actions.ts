import { createAction, props } from '@ngrx/store';
import { JobInfo, PayGroup, SalaryInfo } from '../../../core/employee-data/people/employment.model';
import { Job, JobGroup, JobReasons, OrgLevel } from './job-data.model';

interface OfEmployee {
  /** The complete id. */
  readonly id: string;
}
interface OfCountry {
  readonly countryCode: string;
}
interface OfCompany {
  readonly coid: string;
}
interface Failure {
  readonly error: unknown;
}

/** Fetches job and pay, also when they are there. `LoadEmploymentInfo` asks first whether that is needed and allowed. */
export const ApiLoadEmploymentInfo = createAction(
  '[Employment API] Load Employment Info',
  props<{ payload: OfEmployee }>(),
);
export const ApiLoadEmploymentInfoSuccess = createAction(
  '[Employment API] Load Employment Info Success',
  props<{ payload: OfEmployee & { readonly salaryInfo: SalaryInfo | null; readonly jobInfo: JobInfo | null } }>(),
);
export const ApiLoadEmploymentInfoFail = createAction(
  '[Employment API] Load Employment Info Fail',
  props<{ payload: OfEmployee & Failure }>(),
);
export const ResetEmploymentInfo = createAction('[Employment] Reset Employment Info');

/** What a change of job or pay lets the user choose from: the reasons, and the lists that follow. */
export const LoadJobReasons = createAction('[Job Data] Load Job Reasons');
export const LoadJobReasonsSuccess = createAction(
  '[Job Data] Load Job Reasons Success',
  props<{ payload: JobReasons }>(),
);
export const LoadJobReasonsFail = createAction('[Job Data] Load Job Reasons Fail', props<{ payload: Failure }>());

export const LoadJobGroups = createAction('[Job Data] Load Job Groups', props<{ payload: OfCountry }>());
export const LoadJobGroupsSuccess = createAction(
  '[Job Data] Load Job Groups Success',
  props<{ payload: OfCountry & { readonly jobGroups: readonly JobGroup[] } }>(),
);
export const LoadJobGroupsFail = createAction(
  '[Job Data] Load Job Groups Fail',
  props<{ payload: OfCountry & Failure }>(),
);
export const ResetJobGroups = createAction('[Job Data] Reset Job Groups');

export const LoadJobsByCountry = createAction('[Job Data] Load Jobs By Country', props<{ payload: OfCountry }>());
export const LoadJobsByCountrySuccess = createAction(
  '[Job Data] Load Jobs By Country Success',
  props<{ payload: OfCountry & { readonly jobs: readonly Job[] } }>(),
);
export const LoadJobsByCountryFail = createAction(
  '[Job Data] Load Jobs By Country Fail',
  props<{ payload: OfCountry & Failure }>(),
);
export const ResetJobsByCountry = createAction('[Job Data] Reset Jobs By Country');

export const LoadOrgLevels = createAction('[Job Data] Load Org Levels');
export const LoadOrgLevelsSuccess = createAction(
  '[Job Data] Load Org Levels Success',
  props<{ payload: { readonly orgLevels: readonly OrgLevel[] } }>(),
);
export const LoadOrgLevelsFail = createAction('[Job Data] Load Org Levels Fail', props<{ payload: Failure }>());
export const ResetOrgLevels = createAction('[Job Data] Reset Org Levels');

export const LoadPayGroups = createAction('[Job Data] Load Pay Groups', props<{ payload: OfCompany }>());
export const LoadPayGroupsSuccess = createAction(
  '[Job Data] Load Pay Groups Success',
  props<{ payload: OfCompany & { readonly payGroups: readonly PayGroup[] } }>(),
);
export const LoadPayGroupsFail = createAction(
  '[Job Data] Load Pay Groups Fail',
  props<{ payload: OfCompany & Failure }>(),
);
export const ResetPayGroups = createAction('[Job Data] Reset Pay Groups');

/** This one and the next two open the form of a change, but only after the user has signed in lately. */
export const EditJob = createAction('[Employment] Edit Job', props<{ payload: OfEmployee }>());
export const EditSalary = createAction('[Employment] Edit Salary', props<{ payload: OfEmployee }>());
export const EditJobAndSalary = createAction('[Employment] Edit Job And Salary', props<{ payload: OfEmployee }>());

/** A request to end an employment has had its outcome, whatever it is: what waits for approval is counted anew. */
export const TerminationDecided = createAction('[Employment] Termination Decided', props<{ payload: OfEmployee }>());
