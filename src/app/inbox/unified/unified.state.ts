/*
 * Holds the model, the actions and the store slice of unified inbox items. Each item has its own
 * entry by selfHref, so several can load or fail without touching one another. The load actions
 * move an entry through the shared steps for starting, taking and failing, and the selectors read
 * it back by the same key. The perform actions leave this state as it is; they serve the effects.
 */
import { createActionGroup, createReducer, createSelector, on, props } from '@ngrx/store';
import { Links } from '../../core/changes/inbox-item';
import { ItemsByHref, itemSelectors, itemSteps, selectInboxSlice } from '../item-slices';

export interface UnifiedInboxAction {
  readonly code: string;
  /** As it stands, in the user's language. */
  readonly label: string;
  /**
   * Optional, so an action without it gives the app bar button an undefined isPrimary.
   */
  readonly isPrimary?: boolean;
  /** Where "Navigate" leads. */
  readonly url?: string;
}
/** This one only leads elsewhere; the server carries out all others. */
export const NAVIGATE = 'Navigate';

/**
 * Text and rows are both optional, and a section may have neither. The type is a plain string, so
 * a kind that the app has no name for still fits.
 */
export interface UnifiedInboxSection {
  readonly title: string;
  readonly type: string;
  readonly text?: string;
  readonly rows?: readonly { readonly label: string; readonly value: string }[];
}
/** The one kind that is never shown. */
const ACCRUALS_VALUE_TABLE_SECTION = 'accrualsvaluetable';

/**
 * Extends Links for the item's own address, which the effects read from _links.self.href. Sections
 * are required and actions are not.
 */
export interface UnifiedInboxItemDetails extends Links {
  readonly title: string;
  readonly sections: readonly UnifiedInboxSection[];
  readonly originalReferenceId: string;
  readonly actions?: readonly UnifiedInboxAction[];
}
/**
 * Drops one kind and keeps the order of the others. Kinds that aren't known pass, and the section
 * component shows a hint for those without content.
 */
export const shownSections = ({ sections }: UnifiedInboxItemDetails): readonly UnifiedInboxSection[] =>
  sections.filter(({ type }) => type !== ACCRUALS_VALUE_TABLE_SECTION);

interface OfItem {
  readonly selfHref: string;
}
/**
 * Holds the whole item, since sending needs its reference id, its address and the action's code.
 */
interface Decision {
  readonly action: UnifiedInboxAction;
  readonly inboxDetailItem: UnifiedInboxItemDetails;
}

/**
 * The group derives its creators from the event names in camel case: 'Load Success' becomes
 * loadSuccess and has the type "[Unified Inbox Details] Load Success". Renaming an event therefore
 * breaks the destructuring here.
 */
export const {
  load: LoadUnifiedInboxItemDetails,
  loadSuccess: LoadUnifiedInboxItemDetailsSuccess,
  loadFail: LoadUnifiedInboxItemDetailsFail,
  performAction: PerformUnifiedInboxAction,
  performActionSuccess: PerformUnifiedInboxActionSuccess,
  performActionFail: PerformUnifiedInboxActionFail,
} = createActionGroup({
  source: 'Unified Inbox Details',
  events: {
    Load: props<{ payload: OfItem }>(),
    'Load Success': props<{ payload: OfItem & { readonly item: UnifiedInboxItemDetails } }>(),
    'Load Fail': props<{ payload: OfItem & { readonly error: unknown } }>(),
    'Perform Action': props<{ payload: Decision }>(),
    'Perform Action Success': props<{ payload: Decision }>(),
    'Perform Action Fail': props<{ payload: Decision & { readonly error: unknown } }>(),
  },
});

export interface UnifiedState {
  readonly items: ItemsByHref<UnifiedInboxItemDetails>;
}
const steps = itemSteps<UnifiedInboxItemDetails>();
const initialState: UnifiedState = { items: {} };

/**
 * Results are filed under the selfHref of the request and not under the address inside the item,
 * so an answer always lands where its load began.
 */
export const unifiedReducer = createReducer(
  initialState,
  on(LoadUnifiedInboxItemDetails, (state, { payload: { selfHref } }): UnifiedState => ({
    ...state,
    items: steps.start(state.items, selfHref),
  })),
  on(LoadUnifiedInboxItemDetailsSuccess, (state, { payload: { selfHref, item } }): UnifiedState => ({
    ...state,
    items: steps.take(state.items, selfHref, item),
  })),
  on(LoadUnifiedInboxItemDetailsFail, (state, { payload: { selfHref, error } }): UnifiedState => ({
    ...state,
    items: steps.fail(state.items, selfHref, error),
  })),
);

/**
 * The slice is looked up by this name, with initialState handed over beside it.
 */
const selectState = selectInboxSlice('unifiedInboxDetails', initialState);
export const {
  item: selectUnifiedInboxItemDetails,
  loading: selectUnifiedInboxItemDetailsLoading,
  error: selectUnifiedInboxItemDetailsError,
} = itemSelectors(createSelector(selectState, ({ items }) => items));
/**
 * One shared array, so items without actions yield the same reference and don't look like a change
 * to whoever compares it.
 */
const noActions: readonly UnifiedInboxAction[] = [];
/**
 * Each call makes a new selector with its own memory. Keep the result for as long as the key stays
 * the same, as the page does in a computed.
 */
export const selectUnifiedInboxItemActions = (key: OfItem) =>
  createSelector(selectUnifiedInboxItemDetails(key), (item) => item?.actions ?? noActions);
