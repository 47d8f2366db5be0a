import { createReducer, createSelector, on } from '@ngrx/store';
import { selectPeopleSlice } from '../people.state';
import {
  SubmitJobAndSalaryChange,
  SubmitJobChange,
  SubmitSalaryChange,
  jobChangeActions as actions,
} from './job-change.actions';

interface JobChangeState {
  readonly submitting: boolean;
  /** Why the form stays open after its last change: a failure, or that the user has taken the change back. */
  readonly error: unknown;
}

const initialState: JobChangeState = { submitting: false, error: null };

export const jobChangeReducer = createReducer(
  initialState,
  on(SubmitJobChange, SubmitSalaryChange, SubmitJobAndSalaryChange, (): JobChangeState => ({
    submitting: true,
    error: null,
  })),
  on(actions.applied, actions.pending, (): JobChangeState => initialState),
  on(actions.failed, (_, { payload }): JobChangeState => ({ submitting: false, error: payload.error ?? true })),
  on(actions.withdrawn, (): JobChangeState => ({ submitting: false, error: 'withdrawn' })),
);

const getState = selectPeopleSlice('jobChange', initialState);
export const getJobChangeSubmitting = createSelector(getState, ({ submitting }) => submitting);
export const getJobChangeError = createSelector(getState, ({ error }) => error);
