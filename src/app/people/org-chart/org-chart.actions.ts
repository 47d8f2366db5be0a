import { createAction, createActionGroup, emptyProps, props } from '@ngrx/store';
import { EmployeePage } from '../../core/employee-data/people/employee.model';

/** Somebody whom the user looked up in the chart. */
export interface RecentPerson {
  readonly id: string;
  readonly fullName: string;
  readonly jobTitle: string;
}

/** The chart has turned to this employee: who stands around them is needed now. */
export const FocusOrgChartEmployee = createAction('[Org Chart] Focus Employee', props<{ payload: { id: string } }>());

export const orgChartActions = createActionGroup({
  source: 'Org Chart',
  events: {
    /** The page is on the screen; without an employee it shows the user's own place. */
    Opened: props<{ payload: { employeeId: string | null } }>(),
    /** A chart is drawn anew: who leads whom may have changed since the last one. */
    'Chart Started': emptyProps(),
    'Query Changed': props<{ payload: { query: string } }>(),
    'Load More Results': emptyProps(),
    Search: props<{ payload: { query: string; page: number } }>(),
    'Search Success': props<{ payload: { query: string; response: EmployeePage } }>(),
    'Search Fail': props<{ payload: { query: string; error: unknown } }>(),
    'Person Chosen': props<{ payload: RecentPerson }>(),
    Clear: emptyProps(),
  },
});
