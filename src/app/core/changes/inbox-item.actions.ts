import { createAction, props } from '@ngrx/store';

/** Something that waits in the inbox was decided on a page of its own. */
export const InboxPageItemActionComplete = createAction(
  '[Inbox] Item Action Complete',
  props<{
    payload: {
      /** The tab of the inbox from which the page was opened. */
      readonly currentInboxStatus: string | null;
      readonly selfHref: string | null;
      /** There is more of it to decide. */
      readonly shouldStayOnPage: boolean;
    };
  }>(),
);

/** The inbox shows one of its items: `source` tells of which kind it is, `payload` holds what that kind brings. */
export const InboxNavigatedToItemDetail = createAction(
  '[Inbox] Navigated To Item Detail',
  props<{ payload: { readonly item: { readonly source: string; readonly payload?: unknown } } }>(),
);
