/** Where an inbox item comes from, as far as it decides how the item is shown. */
export enum InboxItemSource {
  CommunityBroadcast = 'CommunityBroadcast',
  UnifiedInbox = 'UnifiedInbox',
}

/** The item's encoded address stands behind theirs, as "selfHref". */
export const INBOX_DETAILS_PAGE = 'InboxDetailsPage';
export const UNIFIED_INBOX_DETAILS_PAGE = 'UnifiedInboxDetailsPage';
export const BROADCAST_DETAILS_PAGE = 'CommunityBroadcastInboxDetailsPage';

const PAGES: Readonly<Record<string, string>> = {
  [InboxItemSource.CommunityBroadcast]: BROADCAST_DETAILS_PAGE,
  [InboxItemSource.UnifiedInbox]: UNIFIED_INBOX_DETAILS_PAGE,
};

/** The page that shows an item of this source. */
export const inboxDetailsPageOf = (source = ''): string => PAGES[source] ?? INBOX_DETAILS_PAGE;
