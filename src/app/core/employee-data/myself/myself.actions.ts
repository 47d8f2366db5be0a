import { createAction, createActionGroup, emptyProps, props } from '@ngrx/store';
import { EmployeeRecords } from '../people/employee.model';

export const postLoginLoadMyself = createAction('[Post-Login] Load Myself');
/** Asks for what is missing of the user's own records. */
export const homePageInit = createAction('[Home Page] Init');

export const myselfActions = createActionGroup({
  source: 'Myself',
  events: {
    Load: emptyProps(),
    'Load Success': props<{ payload: EmployeeRecords }>(),
    'Load Fail': props<{ payload: { error: unknown } }>(),
    'Clear Info': emptyProps(),
  },
});
