import { createAction, createFeature, createReducer, on } from '@ngrx/store';

export enum RatingPromptChoice {
  NO_THANKS = 1,
  REMIND_ME_LATER = 2,
  RATE_NOW = 3,
}

const now = () => ({ at: Date.now() });

export const ShowEnjoyingPellixPrompt = createAction('[App] Show Enjoying Pellix Prompt');
export const ShowAppRatePrompt = createAction('[App] Show App Rate Prompt');
export const AppRateChoseDoNotRate = createAction('[User] App Rate Chose Do Not Rate', now);
export const AppRateChoseRemindMeLater = createAction('[User] App Rate Chose Remind Me Later', now);
export const AppRateChoseRateNow = createAction('[User] App Rate Chose Rate Now', now);

/** Remembers when the user was last asked to rate the app, and the answer. */
export interface AppReviewsState {
  readonly lastPromptTime: number | null;
  readonly lastPromptChoice: RatingPromptChoice | null;
}

const initialState: AppReviewsState = { lastPromptTime: null, lastPromptChoice: null };
const chose =
  (lastPromptChoice: RatingPromptChoice) =>
  (_state: AppReviewsState, { at }: { at: number }): AppReviewsState => ({ lastPromptTime: at, lastPromptChoice });

export const appReviewsFeature = createFeature({
  name: 'appReviews',
  reducer: createReducer(
    initialState,
    on(AppRateChoseDoNotRate, chose(RatingPromptChoice.NO_THANKS)),
    on(AppRateChoseRemindMeLater, chose(RatingPromptChoice.REMIND_ME_LATER)),
    on(AppRateChoseRateNow, chose(RatingPromptChoice.RATE_NOW)),
  ),
});
