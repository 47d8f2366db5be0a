/*
 * Defines the broadcast message, the actions around it and the slice of state that keeps loaded
 * messages by their address. Load and reload start an entry, and success or failure completes it
 * through shared step functions. The selectors take an address and return the item, its loading
 * flag or its error. The submit actions pass through without touching this state; the effects
 * listen for them.
 */
import { createActionGroup, createReducer, createSelector, on, props } from '@ngrx/store';
import { InboxAction, Links } from '../../core/changes/inbox-item';
import { ItemsByHref, itemSelectors, itemSteps, selectInboxSlice } from '../item-slices';

/** A message of the company to many people. */
export interface CommunityBroadcastItem extends Links {
  readonly subject: string;
  /** Markup. */
  readonly body: string;
  /**
   * Compared as plain strings with `updatedAt` to tell whether anything has happened since
   * sending, so both need the same notation.
   */
  readonly submittedAt: string;
  readonly updatedAt: string;
  readonly acknowledgementRequested?: boolean;
  readonly acknowledged?: boolean;
  /** Each with an address of its own. */
  readonly actions?: readonly InboxAction[];
}

interface OfItem {
  readonly selfHref: string;
}
/**
 * Both parts are needed: the item's address tells which message to load again, the action's
 * address where to post the decision.
 */
interface Decision {
  readonly item: CommunityBroadcastItem;
  readonly action: InboxAction;
}

/**
 * The group derives these names and the action types from the event names: 'Load Success' gives
 * `loadSuccess` and '[Community Broadcast Details] Load Success'. Renaming an event changes both.
 */
export const {
  load: LoadCommunityBroadcastDetails,
  reload: ReloadCommunityBroadcastDetails,
  loadSuccess: LoadCommunityBroadcastDetailsSuccess,
  loadFail: LoadCommunityBroadcastDetailsFail,
  submit: SubmitCommunityBroadcastAction,
  submitSuccess: SubmitCommunityBroadcastActionSuccess,
  submitFail: SubmitCommunityBroadcastActionFail,
} = createActionGroup({
  source: 'Community Broadcast Details',
  events: {
    Load: props<{ payload: OfItem }>(),
    Reload: props<{ payload: OfItem }>(),
    'Load Success': props<{ payload: { readonly item: CommunityBroadcastItem } }>(),
    'Load Fail': props<{ payload: OfItem & { readonly error: unknown } }>(),
    Submit: props<{ payload: Decision }>(),
    'Submit Success': props<{ payload: Decision }>(),
    'Submit Fail': props<{ payload: Decision & { readonly error: unknown } }>(),
  },
});

export interface BroadcastState {
  readonly items: ItemsByHref<CommunityBroadcastItem>;
}
const steps = itemSteps<CommunityBroadcastItem>();
const initialState: BroadcastState = { items: {} };

/**
 * An entry is started under the requested address but filled under the item's own self link. The
 * two have to be equal for an answer to reach the entry that waits for it.
 */
export const broadcastReducer = createReducer(
  initialState,
  on(LoadCommunityBroadcastDetails, ReloadCommunityBroadcastDetails, (state, { payload }): BroadcastState => ({
    ...state,
    items: steps.start(state.items, payload.selfHref),
  })),
  on(LoadCommunityBroadcastDetailsSuccess, (state, { payload: { item } }): BroadcastState => ({
    ...state,
    items: steps.take(state.items, item._links.self.href, item),
  })),
  on(LoadCommunityBroadcastDetailsFail, (state, { payload: { selfHref, error } }): BroadcastState => ({
    ...state,
    items: steps.fail(state.items, selfHref, error),
  })),
);

const selectState = selectInboxSlice('communityBroadcastDetails', initialState);
/**
 * Each of these is called with `{ selfHref }` and gives the selector for that one message.
 */
export const {
  item: selectCommunityBroadcast,
  loading: selectCommunityBroadcastLoading,
  error: selectCommunityBroadcastErrors,
} = itemSelectors(createSelector(selectState, ({ items }) => items));
