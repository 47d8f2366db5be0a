import { createAction, createActionGroup, props } from '@ngrx/store';
import { Code } from '../../core/employee-data/people/employment.model';
import { TerminationName, TerminationReasonSet, TerminationRequest } from './termination.model';

interface OfEmployee {
  /** The complete id. */
  readonly employeeId: string;
}

/** Opens the form that ends an employment, or changes how it has ended. Only after the user has signed in lately. */
export const EditTermination = createAction('[Termination] Edit Termination', props<{ payload: OfEmployee }>());

export const SubmitTermination = createAction(
  '[Termination] Submit Termination',
  props<{ payload: OfEmployee & { readonly request: TerminationRequest; readonly name: TerminationName } }>(),
);

export const terminationActions = createActionGroup({
  source: 'Termination',
  events: {
    'Types Loaded': props<{ payload: { readonly countryCode: string; readonly reasonSet: TerminationReasonSet } }>(),
    'Cobra Reasons Loaded': props<{ payload: { readonly reasons: readonly Code[] } }>(),
    'Roe Reasons Loaded': props<{ payload: { readonly reasons: readonly Code[] } }>(),
    'Form Data Failed': props<{ payload: { readonly error: unknown } }>(),
  },
});
