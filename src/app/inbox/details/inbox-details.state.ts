import { createReducer, createSelector, on } from '@ngrx/store';
import { InboxItemDetails } from '../../core/changes/inbox-item';
import {
  InboxDetailsPageReload,
  LoadInboxItemDetailsFail,
  LoadInboxItemDetailsSuccess,
  SubmitInboxAction,
  SubmitInboxActionSuccess,
} from '../inbox.actions';
import { ItemsByHref, itemSelectors, itemSteps, selectInboxSlice } from '../item-slices';

export interface InboxDetailsState {
  readonly items: ItemsByHref<InboxItemDetails>;
  /** What was written to decisions that haven't been carried out, by the item's address. */
  readonly unsent: Readonly<Record<string, string>>;
}

const steps = itemSteps<InboxItemDetails>();
const initialState: InboxDetailsState = { items: {}, unsent: {} };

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
  on(SubmitInboxAction, (state, { payload: { item, comments } }): InboxDetailsState => ({
    ...state,
    unsent: { ...state.unsent, [item._links.self.href]: comments },
  })),
  on(SubmitInboxActionSuccess, (state, { payload: { item } }): InboxDetailsState => ({
    ...state,
    unsent: { ...state.unsent, [item._links.self.href]: '' },
  })),
);

const selectState = selectInboxSlice('details', initialState);
export const {
  item: selectInboxItemDetails,
  loading: selectInboxItemDetailsLoading,
  error: selectInboxItemDetailsError,
} = itemSelectors(createSelector(selectState, ({ items }) => items));
export const selectUnsentComments = ({ selfHref }: { readonly selfHref: string }) =>
  createSelector(selectState, ({ unsent }) => unsent[selfHref] ?? '');
