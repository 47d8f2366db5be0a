import { createActionGroup, emptyProps, props } from '@ngrx/store';
import { InboxPageOfItems } from '../core/changes/inbox-api.service';
import { InboxAction, InboxItem, InboxItemDetails, InboxStatus } from '../core/changes/inbox-item';

interface OfStatus {
  readonly status: InboxStatus;
}
interface OfItem {
  readonly selfHref: string;
}

/** The lists of the tabs. */
export const {
  opened: InboxPageOpened,
  statusChanged: InboxPageStatusChanged,
  loadMoreItems: InboxPageLoadMoreItems,
  itemClicked: InboxPageItemClicked,
  loadSummaries: LoadInboxSummaries,
  loadSummariesSuccess: LoadInboxSummariesSuccess,
  loadSummariesFail: LoadInboxSummariesFail,
} = createActionGroup({
  source: 'Inbox Page',
  events: {
    Opened: emptyProps(),
    'Status Changed': props<{ payload: OfStatus & { readonly selfHref?: string } }>(),
    'Load More Items': props<{ payload: OfStatus }>(),
    'Item Clicked': props<{ payload: { readonly item: InboxItem; readonly status: InboxStatus } }>(),
    'Load Summaries': props<{ payload: OfStatus }>(),
    'Load Summaries Success': props<{ payload: OfStatus & InboxPageOfItems & { readonly page: number } }>(),
    'Load Summaries Fail': props<{ payload: OfStatus & { readonly error: unknown } }>(),
  },
});

interface Decision {
  readonly item: InboxItemDetails;
  readonly action: InboxAction;
}

/** A request that a workflow has sent to the user. */
export const {
  loadSuccess: LoadInboxItemDetailsSuccess,
  loadFail: LoadInboxItemDetailsFail,
  reload: InboxDetailsPageReload,
  performAction: InboxDetailsPagePerformAction,
  wfmCustomAction: InboxDetailsPageWfmCustomAction,
  submit: SubmitInboxAction,
  submitSuccess: SubmitInboxActionSuccess,
} = createActionGroup({
  source: 'Inbox Details',
  events: {
    'Load Success': props<{ payload: OfItem & { readonly item: InboxItemDetails } }>(),
    'Load Fail': props<{ payload: OfItem & { readonly error: unknown } }>(),
    Reload: props<{ payload: OfItem }>(),
    'Perform Action': props<{ payload: Decision }>(),
    'Wfm Custom Action': props<{ payload: Decision }>(),
    Submit: props<{ payload: Decision & { readonly comments: string } }>(),
    'Submit Success': props<{ payload: Decision & { readonly status?: InboxStatus } }>(),
  },
});
