/*
 * Declares the events that drive the loading of job histories: a page visit can lead to a load, a
 * load ends in success or failure, and a reset empties what was kept. Each payload names its
 * person, which keeps the results of several people apart.
 */
import { createAction, props } from '@ngrx/store';
import { JobHistoryRecord } from './job-history.model';

interface OfPerson {
  readonly id: string;
}

// As the address has it: the id may be "myself"
export const JobHistoryPageNavigated = createAction('[Router] Job History Page', props<{ payload: OfPerson }>());
export const EmploymentHistoryPageNavigated = createAction(
  '[Router] Employment History Page',
  props<{ payload: OfPerson }>(),
);
export const JobHistoryDetailPageNavigated = createAction(
  '[Router] Job History Detail Page',
  props<{ payload: OfPerson }>(),
);

// By the complete id
export const LoadEmployeeJobHistory = createAction('[Job History] Load', props<{ payload: OfPerson }>());
export const LoadEmployeeJobHistorySuccess = createAction(
  '[Job History] Load Success',
  props<{ payload: OfPerson & { readonly jobHistory: readonly JobHistoryRecord[] } }>(),
);
/**
 * The id travels with the error, so that the reducer can mark this person's entry and leave the
 * others alone.
 */
export const LoadEmployeeJobHistoryFail = createAction(
  '[Job History] Load Fail',
  props<{ payload: OfPerson & { readonly error: unknown } }>(),
);
export const ResetJobHistory = createAction('[Job History] Reset');
