import { createFeatureSelector, createSelector } from '@ngrx/store';
import { CalendarDay } from '../core/dates/time-kinds';
import { JobInfo, SalaryInfo } from '../core/employee-data/people/employment.model';

/** What the people pages know beyond the employees themselves: `provideSlices(PEOPLE_FEATURE, { … })`, a slice a topic. */
export const PEOPLE_FEATURE = 'people';

export const selectPeopleSlice = <S>(topic: string, initial: S) =>
  createSelector(
    createFeatureSelector<Readonly<Record<string, S | undefined>> | undefined>(PEOPLE_FEATURE),
    (people) => people?.[topic] ?? initial,
  );

export interface JobInfoEntry {
  readonly loading: boolean;
  /** Of the last load; what came before it stays. */
  readonly error?: unknown;
  readonly jobInfo?: JobInfo | null;
  /** Of the job and the pay, which come together. */
  readonly day?: CalendarDay | null;
}
export interface SalaryInfoEntry {
  readonly loading: boolean;
  readonly error?: unknown;
  readonly salaryInfo?: SalaryInfo | null;
}
interface Of {
  readonly employeeId: string;
}

export const getJobInfoByEmployeeId = ({ employeeId }: Of) =>
  createSelector(
    selectPeopleSlice<Readonly<Record<string, JobInfoEntry>>>('jobInfo', {}),
    (entries): JobInfoEntry | null => entries[employeeId] ?? null,
  );
export const getSalaryInfoByEmployeeId = ({ employeeId }: Of) =>
  createSelector(
    selectPeopleSlice<Readonly<Record<string, SalaryInfoEntry>>>('salaryInfo', {}),
    (entries): SalaryInfoEntry | null => entries[employeeId] ?? null,
  );
