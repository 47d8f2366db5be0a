import { createAction, props } from '@ngrx/store';
import { NavigationOptions } from '../navigation/navigation.model';
import { InboxItem, InboxStatus } from './inbox-item';

/** An item of the inbox, as the address of its page names it. */
export interface InboxItemRef {
  /** The tab of the inbox from which the page was opened. */
  readonly currentInboxStatus: string | null;
  readonly selfHref: string | null;
}

/** Something that waits in the inbox was decided. */
export const InboxPageItemActionComplete = createAction(
  '[Inbox] Item Action Complete',
  props<{
    payload: InboxItemRef & {
      /** There is more of it to decide. */
      readonly shouldStayOnPage: boolean;
    };
  }>(),
);

/** The lists of the inbox and its badge are asked for anew; no page is left. */
export const inboxMayHaveChanged = () =>
  InboxPageItemActionComplete({ payload: { currentInboxStatus: null, selfHref: null, shouldStayOnPage: true } });

/** The page of an item has been reached: `source` tells of which kind it is, `payload` holds what that kind brings. */
export const InboxNavigatedToItemDetail = createAction(
  '[Inbox] Navigated To Item Detail',
  props<{ payload: { readonly item: Pick<InboxItem, 'source' | 'payload'> } }>(),
);

/** Opens an item from outside the inbox's own list. */
export const InboxPageNavigateToItemDetail = createAction(
  '[Inbox] Navigate To Item Detail',
  props<{
    payload: { readonly item: InboxItem; readonly status: InboxStatus; readonly navOptions?: NavigationOptions };
  }>(),
);

/** The list of a tab has changed on the server. */
export const InboxPageReloadItems = createAction(
  '[Inbox] Reload Items',
  props<{ payload: { readonly status: InboxStatus } }>(),
);
