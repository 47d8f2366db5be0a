import { PxProfile } from '../../core/employee-data/people/employee.model';
import { Code, JobInfo, PayGroup, SalaryInfo } from '../../core/employee-data/people/employment.model';
import { CodeDescription } from '../../core/lists/list-state-helper';
import { Job, JobGroup, OrgLevel } from '../employment/job-data/job-data.model';
import { Frequency } from './pay-rates';

/** The id of the form's modal. */
export const JOB_CHANGE_MODAL = 'job-change-modal';
export const COMMENT_MAX_LENGTH = 500;

/** What the form changes. */
export type JobSalaryFormState = 'Job' | 'Salary' | 'JobAndSalary';

/** What the form is made of, taken once: what is loaded later must not overwrite what the user has typed. */
export interface JobChangeFormData {
  readonly profile: Pick<PxProfile, 'id' | 'companyId' | 'orgLevels'>;
  /** Null where the change doesn't need it. */
  readonly jobInfo: JobInfo | null;
  readonly salaryInfo: SalaryInfo | null;
  readonly reasons: readonly Code[];
  readonly jobGroups: readonly JobGroup[];
  readonly jobs: readonly Job[];
  readonly orgLevels: readonly OrgLevel[];
  readonly payGroups: readonly PayGroup[];
  readonly hourlySalariedList: readonly CodeDescription[];
  readonly fullPartTimeList: readonly CodeDescription[];
  readonly employeeTypes: readonly CodeDescription[];
}

export interface JobPart {
  readonly jobCode?: string;
  readonly jobGroupCode: string | null;
  readonly alternateTitle: string | null;
  readonly salaryOrHourlyCode: string | null;
  readonly fullOrPartTimeCode: string | null;
  readonly employeeTypeCode: string | null;
  readonly employeeNumber: string | null;
  readonly manager?: { readonly eeid: string; readonly coid: string | null };
  /** Those that the user has changed. */
  readonly orgLevels: readonly { readonly level: string; readonly code: string | null }[];
}

export interface SalaryPart {
  /** As the user has left it; what it comes to in other periods is the server's to say. */
  readonly rate: number;
  readonly frequency: Frequency;
  readonly payScaleCode?: string;
  readonly stepNo?: number;
}

export interface JobChange {
  readonly reason: string;
  readonly comments: string;
  /** The first moment of the day in Greenwich, in milliseconds. */
  readonly effectiveDate: number;
  readonly payroll: { readonly payGroupCode: string | null; readonly scheduledHours: number };
  readonly job?: JobPart;
  readonly salary?: SalaryPart;
}
