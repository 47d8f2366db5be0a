/** Where an inbox item comes from, as far as it decides how the item is shown. */
export enum InboxItemSource {
  CommunityBroadcast = 'CommunityBroadcast',
  UnifiedInbox = 'UnifiedInbox',
}

const PAGES: Readonly<Record<string, string>> = {
  [InboxItemSource.CommunityBroadcast]: 'CommunityBroadcastInboxDetailsPage',
  [InboxItemSource.UnifiedInbox]: 'UnifiedInboxDetailsPage',
};

/** The page that shows an item of this source. */
export const inboxDetailsPageOf = (source = ''): string => PAGES[source] ?? 'InboxDetailsPage';
