import { createAction, props } from '@ngrx/store';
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
