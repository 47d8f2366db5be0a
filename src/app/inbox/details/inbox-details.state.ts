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
  /** What was written to a decision that hasn't been carried out. */
  readonly unsent: { readonly selfHref: string; readonly comments: string } | null;
}

const steps = itemSteps<InboxItemDetails>();
const initialState: InboxDetailsState = { items: {}, submitting: null, unsent: null };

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
  on(SubmitInboxAction, (state, { payload: { item, comments } }): InboxDetailsState => {
    const selfHref = item._links.self.href;
    return { ...state, submitting: selfHref, unsent: { selfHref, comments } };
  }),
  on(SubmitInboxActionSuccess, (state): InboxDetailsState => ({ ...state, submitting: null, unsent: null })),
  on(SubmitInboxActionFail, (state): InboxDetailsState => ({ ...state, submitting: null })),
);

const selectState = selectInboxSlice('details', initialState);
export const {
  item: selectInboxItemDetails,
  loading: selectInboxItemDetailsLoading,
  error: selectInboxItemDetailsError,
} = itemSelectors(createSelector(selectState, ({ items }) => items));
export const selectSubmittingInboxItem = createSelector(selectState, ({ submitting }) => submitting);
export const selectUnsentComments = ({ selfHref }: { readonly selfHref: string }) =>
  createSelector(selectState, ({ unsent }) => (unsent?.selfHref === selfHref ? unsent.comments : ''));
