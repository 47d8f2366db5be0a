/*
 * Defines the actions around app feedback: `DisplayFeedbackModal` opens the form, `SubmitFeedback`
 * carries what was written, and the success or failure action tells how sending ended, with the
 * error when it failed.
 */
import { createAction, props } from '@ngrx/store';

export interface Feedback {
  readonly name: string;
  readonly notes: string;
  readonly contactEmail: string;
  readonly contactMe: boolean;
}

export const DisplayFeedbackModal = createAction('[Feedback API] Display Feedback Modal');
export const SubmitFeedback = createAction(
  '[Feedback User] Submit Feedback',
  props<{ payload: { readonly feedback: Feedback } }>(),
);
export const SubmitFeedbackSuccess = createAction('[Feedback API] Submit Feedback Success');
export const SubmitFeedbackFail = createAction(
  '[Feedback API] Submit Feedback Fail',
  props<{ payload: { readonly error: unknown } }>(),
);
