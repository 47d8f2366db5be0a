import { Code, PayStep } from '../../../core/employee-data/people/employment.model';

export interface JobReasons {
  readonly reasons: readonly Code[];
}

export type JobGroup = Code;

export interface PayScale extends Code {
  /** What the steps pay, from which day on; newest first. */
  readonly stepInfos?: readonly { readonly effectiveDate: string; readonly paySteps: readonly PayStep[] }[] | null;
}

export interface Job extends Code {
  readonly jobGroupCodes?: readonly string[] | null;
  readonly usePayScales?: boolean;
  readonly payScalesCodes?: readonly PayScale[] | null;
}

/** One way of sorting the company's people, with the places that it has. */
export interface OrgLevel {
  readonly level: string;
  readonly label?: string | null;
  readonly values: readonly { readonly description: string; readonly code: Code }[];
}
