import { PENDING_REQUESTS_PAGE } from '../core/changes/pending-requests-page';
import { FeatureFlagDirectory as flag } from '../core/flags/feature-flag-directory';
import { AppKind, MenuEntry } from '../core/pages/menu-entry';
import { PageMetadata } from '../core/pages/page-metadata';
import { QuicklinkEntry } from '../core/pages/quick-link';
import { BROADCAST_DETAILS_PAGE, INBOX_DETAILS_PAGE, UNIFIED_INBOX_DETAILS_PAGE } from '../core/push/inbox-item-source';
import { getInboxTodoCountBadge } from './todo-count';

export const INBOX_PAGE = 'InboxPage';

const label = { translationKey: 'mobile.tabs.inbox' };
const icon = 'mail-outline';
/** For everybody; the menu leaves out a page that doesn't say so. */
const isThere = { featureFlags: { required: [] } };

export const INBOX_PAGES = [
  {
    id: INBOX_PAGE,
    route: 'inbox',
    ...isThere,
    label,
    icon,
    searchable: true,
    searchKeywords: [{ translationKey: 'mobile.inbox.todo.approvals' }],
    tabOrder: 3,
    iconBadgeSelector: getInboxTodoCountBadge,
  },
  { id: INBOX_DETAILS_PAGE, route: 'inbox/details', ...isThere, hub: INBOX_PAGE },
  { id: UNIFIED_INBOX_DETAILS_PAGE, route: 'inbox/item', ...isThere, hub: INBOX_PAGE },
  { id: BROADCAST_DETAILS_PAGE, route: 'inbox/broadcast', ...isThere, hub: INBOX_PAGE },
  { id: PENDING_REQUESTS_PAGE, route: 'inbox/pending', featureFlags: { required: [flag.INBOX_COUNTS_PELLIX] } },
] as const satisfies readonly PageMetadata[];

export const INBOX_MENU: readonly MenuEntry[] = [
  { id: 'inbox', tags: [AppKind.Pellix], label, icon, pageId: INBOX_PAGE },
];

export const INBOX_QUICKLINKS: readonly QuicklinkEntry[] = [
  { id: 'inbox', translationKey: label.translationKey, icon, pageId: INBOX_PAGE, defaultOn: false },
];
