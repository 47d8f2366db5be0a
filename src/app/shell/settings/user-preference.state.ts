import { createAction, createActionGroup, createFeature, createReducer, emptyProps, on, props } from '@ngrx/store';

export interface LanguagePreference {
  /** By which the HR product knows it. */
  readonly code: string;
  readonly isoCultureCode: string;
  readonly description: string;
}

/** `showError`: the user waits for the languages, and hears when they don't come. */
export const LoadUserPreferenceData = createAction(
  '[User Preference] Load Data',
  props<{ payload: { readonly showError: boolean } }>(),
);
export const userPreferenceActions = createActionGroup({
  source: 'User Preference',
  events: {
    'Load Data Success': props<{ payload: readonly LanguagePreference[] }>(),
    'Load Data Fail': props<{ payload: unknown }>(),
    'Update Language': props<{ payload: LanguagePreference }>(),
    'Update Language Success': props<{ payload: LanguagePreference }>(),
    'Update Language Fail': emptyProps(),
  },
});

/** The languages that the company offers. */
export interface UserPreferenceState {
  readonly languages: readonly LanguagePreference[];
  readonly error: unknown;
  readonly isloaded: boolean;
  /** The server has taken the last choice. */
  readonly isLanguagePreferenceUpdated: boolean;
}

const initialState: UserPreferenceState = {
  languages: [],
  error: null,
  isloaded: false,
  isLanguagePreferenceUpdated: false,
};

export const userPreferenceFeature = createFeature({
  name: 'userPreference',
  reducer: createReducer(
    initialState,
    on(LoadUserPreferenceData, (state): UserPreferenceState => ({ ...state, error: null })),
    on(userPreferenceActions.loadDataSuccess, (state, { payload }): UserPreferenceState => ({
      ...state,
      languages: payload,
      // a company without any language: the next tap asks again
      isloaded: payload.length > 0,
    })),
    on(userPreferenceActions.loadDataFail, (state, { payload }): UserPreferenceState => ({ ...state, error: payload })),
    on(userPreferenceActions.updateLanguage, (state): UserPreferenceState => ({
      ...state,
      isLanguagePreferenceUpdated: false,
    })),
    on(userPreferenceActions.updateLanguageSuccess, (state): UserPreferenceState => ({
      ...state,
      isLanguagePreferenceUpdated: true,
    })),
  ),
});
