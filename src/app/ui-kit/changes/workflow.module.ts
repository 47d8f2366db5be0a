import { PendingItemsListItemComponent } from './pending-items-list-item.component';
import { SmartPendingItemsBannerComponent } from './smart-pending-items-banner.component';

/** What pages show of changes that wait for approval. Changes themselves go through `WorkflowSubmitService`. */
export const WorkflowModule = [PendingItemsListItemComponent, SmartPendingItemsBannerComponent] as const;
