import { createAction, props } from '@ngrx/store';
import { InboxItem } from './inbox-item';

/** One page of pending items. */
export interface PendingItemsPage {
  readonly items: readonly InboxItem[];
  readonly nextCursor?: string | null;
}

/** An employee, by the complete id, and one kind of change. */
export interface PendingKey {
  readonly employeeId: string;
  readonly jobCode: string;
}

interface ListRequest {
  readonly employeeId: string;
  readonly jobCodes: readonly string[];
}

export const NavigatedToPendingWorkflowItemsPage = createAction(
  '[Router] Navigated to Pending Workflow Items Page',
  props<{ payload: PendingKey & { readonly selfHref?: string } }>(),
);
export const LoadPendingWorkflowItems = createAction(
  '[Inbox API] Load Pending Workflow Items for Employee by Job Code',
  props<{ payload: ListRequest & { readonly nextCursor?: string } }>(),
);
export const LoadPendingWorkflowItemsSuccess = createAction(
  '[Inbox API] Load Pending Workflow Items for Employee by Job Code Success',
  props<{ payload: ListRequest & PendingItemsPage & { readonly isFurtherPage?: boolean } }>(),
);
export const LoadPendingWorkflowItemsFail = createAction(
  '[Inbox API] Load Pending Workflow Items for Employee by Job Code Fail',
  props<{ payload: ListRequest & { readonly error: unknown } }>(),
);
export const LoadPendingWorkflowItemsCount = createAction(
  '[Inbox API] Load Pending Workflow Items Count for Employee by Job Code',
  props<{ payload: PendingKey }>(),
);
export const LoadPendingWorkflowItemsCountSuccess = createAction(
  '[Inbox API] Load Pending Workflow Items Count for Employee by Job Code Success',
  props<{ payload: PendingKey & { readonly count: number } }>(),
);
export const LoadPendingWorkflowItemsCountFail = createAction(
  '[Inbox API] Load Pending Workflow Items Count for Employee by Job Code Fail',
  props<{ payload: PendingKey & { readonly error: unknown } }>(),
);
