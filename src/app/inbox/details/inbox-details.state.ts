import { createReducer, createSelector, on } from '@ngrx/store';
import { InboxItemDetails } from '../../core/changes/inbox-item';
import {
  InboxDetailsPageReload,
  LoadInboxItemDetailsFail,
  LoadInboxItemDetailsSuccess,
  SubmitInboxAction,
  SubmitInboxActionFail,
  SubmitInboxActionSuccess,
} from '../inbox.actions';
import { ItemsByHref, itemSelectors, itemSteps, selectInboxSlice } from '../item-slices';

export interface InboxDetailsState {
  readonly items: ItemsByHref<InboxItemDetails>;
  /** What is being decided: one tap sends once. */
  readonly submitting: string | null;
}

const steps = itemSteps<InboxItemDetails>();
const initialState: InboxDetailsState = { items: {}, submitting: null };

export const inboxDetailsReducer = createReducer(
  initialState,
  on(InboxDetailsPageReload, (state, { payload: { selfHref } }): InboxDetailsState => ({
    ...state,
    items: steps.start(state.items, selfHref),
  })),
  on(LoadInboxItemDetailsSuccess, (state, { payload: { selfHref, item } }): InboxDetailsState => ({
    ...state,
    items: steps.take(state.items, selfHref, item),
  })),
  on(LoadInboxItemDetailsFail, (state, { payload: { selfHref, error } }): InboxDetailsState => ({
    ...state,
    items: steps.fail(state.items, selfHref, error),
  })),
  on(SubmitInboxAction, (state, { payload: { item } }): InboxDetailsState => ({
    ...state,
    submitting: item._links.self.href,
  })),
  on(SubmitInboxActionSuccess, SubmitInboxActionFail, (state): InboxDetailsState => ({ ...state, submitting: null })),
);

const selectState = selectInboxSlice('details', initialState);
export const {
  item: selectInboxItemDetails,
  loading: selectInboxItemDetailsLoading,
  error: selectInboxItemDetailsError,
} = itemSelectors(createSelector(selectState, ({ items }) => items));
export const selectSubmittingInboxItem = createSelector(selectState, ({ submitting }) => submitting);
