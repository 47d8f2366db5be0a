/*
 * Keeps the loaded pronunciations by employee number and selects one of them. Undefined means that
 * no answer is stored, null that the answer was "none".
 */
import { createReducer, createSelector, on } from '@ngrx/store';
import { NamePronunciation } from '../../core/employee-data/people/employee.model';
import { selectPeopleSlice } from '../people.state';
import { NamePronunciationActions } from './name-pronunciation.actions';

/** By employee number; null for whoever has stored none. */
type NamePronunciationState = Readonly<Record<string, NamePronunciation | null>>;

/**
 * Only a success changes the record, so a failed reload leaves the earlier pronunciation in place.
 */
export const namePronunciationReducer = createReducer(
  {},
  on(NamePronunciationActions.loadSuccess, (state, { payload: { eeid, pronunciation } }): NamePronunciationState => ({
    ...state,
    [eeid]: pronunciation,
  })),
);

const getState = selectPeopleSlice<NamePronunciationState>('namePronunciation', {});
/**
 * Each call builds a new selector with its own memo.
 */
export const getNamePronunciation = (eeid: string | undefined) =>
  createSelector(getState, (state): NamePronunciation | null | undefined => state[eeid ?? '']);
