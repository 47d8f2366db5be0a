import { Routes } from '@angular/router';
import { providePendingWorkflowItems } from '../core/changes/pending-workflow.effects';
import { pageRoutes } from '../core/pages/app-area';
import { INBOX_PAGES } from './inbox.pages';
import { PendingWorkflowPage } from './pending/pending-workflow.page';

export const INBOX_ROUTES: Routes = [
  {
    path: '',
    providers: [providePendingWorkflowItems()],
    children: pageRoutes(INBOX_PAGES, { PendingWorkflowRequestsPage: () => Promise.resolve(PendingWorkflowPage) }),
  },
];
