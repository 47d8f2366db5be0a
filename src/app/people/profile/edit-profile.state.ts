import { createReducer, createSelector, on } from '@ngrx/store';
import { selectPeopleSlice } from '../people.state';
import * as edit from './edit-profile.actions';

export interface EditProfileState {
  readonly submitting: boolean;
  /** Why the form stays open after its last change: a failure, or that the user has taken the change back. */
  readonly error: unknown;
}

const initialState: EditProfileState = { submitting: false, error: null };

export const editProfileReducer = createReducer(
  initialState,
  on(edit.SubmitEditedProfile, (): EditProfileState => ({ submitting: true, error: null })),
  on(edit.EditProfileFail, (_, { payload }): EditProfileState => ({
    submitting: false,
    error: payload.error ?? true,
  })),
  on(edit.EditProfileWithdrawn, (): EditProfileState => ({ submitting: false, error: 'withdrawn' })),
  on(edit.EditProfileSubmitFinished, (state): EditProfileState => ({ ...state, submitting: false })),
);

const getState = selectPeopleSlice('editProfile', initialState);
export const getEditProfileSubmitting = createSelector(getState, ({ submitting }) => submitting);
export const getEditProfileSubmitError = createSelector(getState, ({ error }) => error);
