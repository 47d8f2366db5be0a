import { createAction, createActionGroup, emptyProps, props } from '@ngrx/store';
import { JobChange } from './job-change.model';

export interface JobChangeRequest {
  /** The complete id. */
  readonly employeeId: string;
  readonly data: JobChange;
  /** Whose job or pay it is. */
  readonly name: { readonly fullName: string };
}

export const SubmitJobChange = createAction('[Job Change] Submit Job Change', props<{ payload: JobChangeRequest }>());
export const SubmitSalaryChange = createAction(
  '[Job Change] Submit Salary Change',
  props<{ payload: JobChangeRequest }>(),
);
export const SubmitJobAndSalaryChange = createAction(
  '[Job Change] Submit Job And Salary Change',
  props<{ payload: JobChangeRequest }>(),
);
export const CloseJobChangeForm = createAction('[Job Change] Close Form');

export const jobChangeActions = createActionGroup({
  source: 'Job Change',
  events: {
    Applied: props<{ payload: { readonly employeeId: string } }>(),
    Pending: emptyProps(),
    Failed: props<{ payload: { readonly error: unknown } }>(),
    /** The user named no approver. */
    Withdrawn: emptyProps(),
  },
});
