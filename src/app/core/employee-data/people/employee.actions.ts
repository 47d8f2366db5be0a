import { createAction, createActionGroup, emptyProps, props } from '@ngrx/store';
import { Employee, EmployeePage, EmployeeRecords, PxProfile } from './employee.model';

export interface RelatedEmployeesRequest {
  readonly id: string;
  readonly page?: number;
  readonly limit?: number;
  readonly filterOrgChartExclusions?: boolean;
}

export interface DirectReportsRequest extends RelatedEmployeesRequest {
  /** Asks for the page on which this employee stands. */
  readonly focusEeid?: string;
}

export interface CachedPhoto {
  readonly id: string;
  /** Null: the photo was taken out of the cache. */
  readonly photoUrl: string | null;
}

export const employeeActions = createActionGroup({
  source: 'Employee API',
  events: {
    'Load Employee': props<{ payload: { id: string } }>(),
    'Load Employee Success': props<{ payload: EmployeeRecords & { id: string } }>(),
    'Load Employee Fail': props<{ payload: { id: string; error: unknown } }>(),
    /** Saved, and in force: it shows also when the profile can't be loaded anew. */
    'Profile Changed': props<{ payload: { id: string; changes: Partial<PxProfile> } }>(),
    'Add Employees': props<{ payload: { employees: readonly Employee[] } }>(),
    'Load Managers': props<{ payload: RelatedEmployeesRequest }>(),
    'Managers Loaded': props<{ payload: { id: string; response: EmployeePage; filterOrgChartExclusions?: boolean } }>(),
    'Managers Failed': props<{ payload: { id: string; error: unknown; filterOrgChartExclusions?: boolean } }>(),
    'Load Direct Reports': props<{ payload: DirectReportsRequest }>(),
    'Direct Reports Loaded': props<{
      payload: { id: string; response: EmployeePage; focusEeid?: string; filterOrgChartExclusions?: boolean };
    }>(),
    'Direct Reports Failed': props<{ payload: { id: string; error: unknown; filterOrgChartExclusions?: boolean } }>(),
    'Photos Cached': props<{ payload: { cachedPhotos: readonly CachedPhoto[] } }>(),
    /** The user has left: nothing of what was loaded stays. */
    'Clear Employee Data': emptyProps(),
  },
});

/** Somebody's page was opened; the id may be "myself". */
export const personPageActions = createActionGroup({
  source: 'Router',
  events: {
    'Navigated To Person Hub': props<{ payload: { id: string } }>(),
    /** The user pulls down: what is kept of people stays on the screen, and doesn't count as new any more. */
    'Refresh Requested': props<{ payload: { id: string } }>(),
    'Navigated To Personal': props<{ payload: { id: string } }>(),
    'Navigated To Employment': props<{ payload: { id: string } }>(),
    'Navigated To Termination Info': props<{ payload: { id: string } }>(),
    'Navigated To Photo Details': props<{ payload: { id: string } }>(),
    'Navigated To Team Hub': emptyProps(),
    'Navigated To Team Members': emptyProps(),
  },
});

/** The people pages decide whether the job and salary of this employee may and must be fetched. */
export const LoadEmploymentInfo = createAction(
  '[Employment] Load Employment Info',
  props<{ payload: { id: string } }>(),
);

export const reinitializePeople = createAction('[People] Reinitialize all keys under /people');
