/*
 * Holds the company's branding in the store. A load marks the state as loading and keeps the old
 * branding meanwhile; colours and logo then arrive as separate actions, while `clear` goes back to
 * the initial state.
 */
import { createActionGroup, createFeature, createReducer, emptyProps, on, props } from '@ngrx/store';

/** Custom-property names and their colours, as the company chose them. */
export type BrandingColors = Readonly<Record<string, string>>;

export const customBrandingActions = createActionGroup({
  source: 'Custom Branding',
  events: {
    Load: emptyProps(),
    Clear: emptyProps(),
    'Load Colors Success': props<{ payload: BrandingColors }>(),
    'Load Logo Success': props<{ payload: string | null }>(),
    'Load failed': props<{ payload: unknown }>(),
  },
});

export interface CustomBrandingState {
  readonly colors: BrandingColors;
  /** An address for an image element. */
  readonly logo: string | null;
  /**
   * True from `load` until the logo arrives, the load fails or `clear` comes. Colours alone don't
   * end it, so they have to be stored before the logo.
   */
  readonly loading: boolean;
  /**
   * Null after `load` or `clear`, otherwise the payload of the last failure.
   */
  readonly error: unknown;
}

const initialState: CustomBrandingState = { colors: {}, logo: null, loading: false, error: null };

export const customBrandingFeature = createFeature({
  name: 'customBranding',
  reducer: createReducer(
    initialState,
    on(customBrandingActions.load, (state): CustomBrandingState => ({ ...state, loading: true, error: null })),
    on(customBrandingActions.clear, (): CustomBrandingState => initialState),
    on(customBrandingActions.loadColorsSuccess, (state, { payload }): CustomBrandingState => ({
      ...state,
      colors: payload,
    })),
    on(customBrandingActions.loadLogoSuccess, (state, { payload }): CustomBrandingState => ({
      ...state,
      logo: payload,
      loading: false,
    })),
    // what was loaded before stays
    on(customBrandingActions.loadFailed, (state, { payload }): CustomBrandingState => ({
      ...state,
      loading: false,
      error: payload,
    })),
  ),
});
