import { combineReducers, createAction, createReducer, createSelector, on, props } from '@ngrx/store';
import { selectTimeSlice } from '../time.state';

/** The product whose time off the user works with. Workforce time off is never chosen: it shows by its own flags. */
export type TimeOffChoice = 'CORE_ADD' | 'CORE_VIEW' | 'TAVRO' | 'SELMO';

interface TimeProductsState {
  readonly lastSelectedProduct: TimeOffChoice | null;
}
interface TimeSharedState {
  readonly timeProducts: TimeProductsState;
}

export const SetLastSelectedTimeProduct = createAction(
  '[Time Products] Set Last Selected Time Product',
  props<{ payload: { readonly lastSelectedProduct: TimeOffChoice } }>(),
);

const atStart: TimeProductsState = { lastSelectedProduct: null };

export const timeSharedReducer = combineReducers<TimeSharedState>({
  timeProducts: createReducer(
    atStart,
    on(SetLastSelectedTimeProduct, (state, { payload }): TimeProductsState => ({ ...state, ...payload })),
  ),
});

/** Kept over a restart, by every page that asks for the choice. */
export const TIME_CHOICE_PATH = 'time.shared.timeProducts.lastSelectedProduct';

export const selectTimeShared = selectTimeSlice<TimeSharedState>('shared', { timeProducts: atStart });
export const selectLastSelectedTimeProduct = createSelector(
  selectTimeShared,
  ({ timeProducts }) => timeProducts.lastSelectedProduct,
);
