import { Routes } from '@angular/router';
import { provideEffects } from '@ngrx/effects';
import { provideSlices } from '../core/app-state';
import { providePendingWorkflowItems } from '../core/changes/pending-workflow.effects';
import { needsQuery } from '../core/navigation/needs-query';
import { pageRoutes } from '../core/pages/app-area';
import { CommunityBroadcastInboxDetailsEffects } from './broadcast/broadcast.effects';
import { broadcastReducer } from './broadcast/broadcast.state';
import { InboxDetailsEffects } from './details/inbox-details.effects';
import { inboxDetailsReducer } from './details/inbox-details.state';
import { INBOX_PAGES } from './inbox.pages';
import { InboxEffects } from './list/inbox.effects';
import { InboxPage } from './list/inbox.page';
import { inboxSummariesReducer } from './list/inbox-summaries.state';
import { INBOX_FEATURE } from './todo-count';
import { UnifiedInboxDetailsEffects } from './unified/unified.effects';
import { unifiedReducer } from './unified/unified.state';

export const INBOX_ROUTES: Routes = [
  {
    path: '',
    canActivateChild: [
      needsQuery('selfHref', ['inbox/details', 'inbox/item', 'inbox/broadcast'], '/inbox'),
      needsQuery('employeeId', ['inbox/pending'], '/inbox'),
    ],
    providers: [
      providePendingWorkflowItems(),
      provideSlices(INBOX_FEATURE, {
        summaries: inboxSummariesReducer,
        details: inboxDetailsReducer,
        communityBroadcastDetails: broadcastReducer,
        unifiedInboxDetails: unifiedReducer,
      }),
      provideEffects(
        InboxEffects,
        InboxDetailsEffects,
        CommunityBroadcastInboxDetailsEffects,
        UnifiedInboxDetailsEffects,
      ),
    ],
    children: pageRoutes(INBOX_PAGES, {
      InboxPage: () => Promise.resolve(InboxPage),
      InboxDetailsPage: () => import('./details/inbox-details.page').then((module) => module.InboxDetailsPage),
      UnifiedInboxDetailsPage: () =>
        import('./unified/unified-inbox-details.page').then((module) => module.UnifiedInboxDetailsPage),
      CommunityBroadcastInboxDetailsPage: () =>
        import('./broadcast/broadcast-details.page').then((module) => module.CommunityBroadcastInboxDetailsPage),
      PendingWorkflowRequestsPage: () =>
        import('./pending/pending-workflow.page').then((module) => module.PendingWorkflowPage),
    }),
  },
];
