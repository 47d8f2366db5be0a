import { provideEffects } from '@ngrx/effects';
import { provideSlices } from '../core/app-state';
import { InboxStatus } from '../core/changes/inbox-item';
import { GATEWAY } from '../core/http/gateway.fixtures';
import { testAreaLoads } from '../core/navigation/area-loads.fixtures';
import { pageShown } from '../core/navigation/navigation.fixtures';
import { provideKeysAsTexts } from '../core/text/text.fixtures';
import { CommunityBroadcastInboxDetailsEffects } from './broadcast/broadcast.effects';
import * as broadcast from './broadcast/broadcast.state';
import { InboxCountEffects } from './count/inbox-count.effects';
import { LoadInboxTodoCount, inboxCountReducer } from './count/inbox-count.state';
import { InboxDetailsEffects } from './details/inbox-details.effects';
import * as details from './details/inbox-details.state';
import { InboxDetailsPageReload } from './inbox.actions';
import { INBOX_PAGE } from './inbox.pages';
import { InboxEffects } from './list/inbox.effects';
import * as lists from './list/inbox-summaries.state';
import { INBOX_FEATURE, selectInboxCount, selectInboxTodoCount } from './todo-count';
import { UnifiedInboxDetailsEffects } from './unified/unified.effects';
import * as unified from './unified/unified.state';

const item = { selfHref: `${GATEWAY}/api/v1/inbox/items/7` };
const ofItem = { payload: item };
/** Somebody else may have decided it since. */
const anItem = { path: '/inbox/items/7', isAskedAnew: true } as const;

testAreaLoads(
  [
    provideKeysAsTexts(),
    provideSlices(INBOX_FEATURE, {
      summaries: lists.inboxSummariesReducer,
      details: details.inboxDetailsReducer,
      communityBroadcastDetails: broadcast.broadcastReducer,
      unifiedInboxDetails: unified.unifiedReducer,
    }),
    provideEffects(
      InboxEffects,
      InboxDetailsEffects,
      CommunityBroadcastInboxDetailsEffects,
      UnifiedInboxDetailsEffects,
    ),
  ],
  {
    'a list': {
      ask: pageShown(INBOX_PAGE, {}, { status: InboxStatus.Done }),
      path: '/inbox/items?status=Done&page=1&limit=30',
      answer: { items: [{ _links: { self: { href: item.selfHref } } }] },
      value: (state) => lists.selectInboxSummaries(InboxStatus.Done)(state).length,
      error: (state) => lists.selectInboxSummariesErrorsByStatus(state).Done,
    },
    'an item': {
      ...anItem,
      ask: InboxDetailsPageReload(ofItem),
      answer: { description: 'Address' },
      value: details.selectInboxItemDetails(item),
      error: details.selectInboxItemDetailsError(item),
    },
    'a message': {
      ...anItem,
      ask: broadcast.LoadCommunityBroadcastDetails(ofItem),
      answer: { subject: 'Canteen' },
      value: broadcast.selectCommunityBroadcast(item),
      error: broadcast.selectCommunityBroadcastErrors(item),
    },
    'an item of another product': {
      ...anItem,
      ask: unified.LoadUnifiedInboxItemDetails(ofItem),
      answer: { sections: [] },
      value: unified.selectUnifiedInboxItemDetails(item),
      error: unified.selectUnifiedInboxItemDetailsError(item),
    },
  },
);

testAreaLoads([provideSlices(INBOX_FEATURE, { count: inboxCountReducer }), provideEffects(InboxCountEffects)], {
  'how much waits': {
    ask: LoadInboxTodoCount(),
    isAskedAnew: true,
    path: '/inbox/todo-count',
    answer: { count: 3 },
    value: selectInboxTodoCount,
    error: (state) => selectInboxCount(state)?.error,
  },
});
