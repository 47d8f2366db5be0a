import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { Store } from '@ngrx/store';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { hrsdDraftActions, hrsdRequestActions } from '../core/hrsd.actions';
import { CLOSED_STATUSES, HRSD_PEOPLE, HrsdPageSize, OPEN_STATUSES } from '../core/hrsd.records';
import { STATUS_KEYS, SubjectPipe } from '../core/request-names';
import {
  getClosedRequestsError,
  getClosedRequestsHasMore,
  getClosedRequestsLoading,
  getClosedRequestsValues,
  getDraftValues,
  getDraftsError,
  getDraftsHasMore,
  getDraftsLoading,
  getOpenRequestsError,
  getOpenRequestsHasMore,
  getOpenRequestsLoading,
  getOpenRequestsValues,
} from '../core/requests.state';
import { RequestOpener } from './request-opener.service';

const payload = { perPage: HrsdPageSize, embed: HRSD_PEOPLE };
const imports = [SubjectPipe, UiKitSharedModule];

// The three lists share the page's scroll: the ones out of view must not load when the one in view reaches its end.

@Component({
  selector: 'hrsd-request-drafts',
  imports,
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-infinite-list
      lblEmptyToken="hrsd.drafts.noneFound"
      data-automation="hrsd-drafts-infinite-list"
      [hasRefresher]="false"
      [items]="drafts()"
      [loading]="loading()"
      [hasMore]="isShown() && hasMore()"
      [error]="error()"
      [wrapInCard]="false"
      [wrapInList]="false"
      (loadMore)="loadMore()"
      (reload)="reload()"
    >
      <ul pxaRows data-automation="hrsd-request-drafts-list">
        @for (draft of drafts(); track draft.id) {
          <li data-automation="hrsd-drafts-list-item">
            <button pxaRow type="button" role="link" (click)="opener.openDraft(draft)">
              <span data-automation="hrsd-draft-name">{{ draft | hrsdSubject }}</span>
              <span rowLine data-automation="hrsd-draft-updated-text">{{
                'hrsd.lastUpdated' | transloco: { date: draft.updated_at | pxaDate: 'MMM dd' }
              }}</span>
            </button>
          </li>
        }
      </ul>
    </pxa-infinite-list>
  `,
})
export class RequestDraftsComponent {
  private readonly store = inject(Store);
  protected readonly opener = inject(RequestOpener);
  readonly isShown = input(true);

  protected readonly drafts = this.store.selectSignal(getDraftValues);
  protected readonly loading = this.store.selectSignal(getDraftsLoading);
  protected readonly hasMore = this.store.selectSignal(getDraftsHasMore);
  protected readonly error = this.store.selectSignal(getDraftsError);

  protected loadMore(): void {
    this.store.dispatch(hrsdDraftActions.loadMoreDrafts({ payload }));
  }
  reload(): void {
    this.store.dispatch(hrsdDraftActions.loadDrafts({ payload }));
  }
}

@Component({
  selector: 'hrsd-open-requests',
  imports,
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-infinite-list
      lblEmptyToken="hrsd.requests.open.noneFound"
      [hasRefresher]="false"
      [items]="requests()"
      [loading]="loading()"
      [hasMore]="isShown() && hasMore()"
      [error]="error()"
      [wrapInCard]="false"
      [wrapInList]="false"
      (loadMore)="loadMore()"
      (reload)="reload()"
    >
      <ul pxaRows>
        @for (request of requests(); track request.id) {
          <li>
            <button pxaRow type="button" role="link" (click)="opener.openRequest(request, 'open')">
              {{ request | hrsdSubject }}
              @if (statusKeys[request.status]; as key) {
                <span rowValue>{{ key | transloco }}</span>
              }
              <span rowLine>{{ 'hrsd.hr.request' | transloco }} #{{ request.request_number }}</span>
            </button>
          </li>
        }
      </ul>
    </pxa-infinite-list>
  `,
})
export class OpenRequestsComponent {
  private readonly store = inject(Store);
  protected readonly opener = inject(RequestOpener);
  readonly isShown = input(true);

  protected readonly statusKeys = STATUS_KEYS;
  protected readonly requests = this.store.selectSignal(getOpenRequestsValues);
  protected readonly loading = this.store.selectSignal(getOpenRequestsLoading);
  protected readonly hasMore = this.store.selectSignal(getOpenRequestsHasMore);
  protected readonly error = this.store.selectSignal(getOpenRequestsError);

  protected loadMore(): void {
    this.store.dispatch(hrsdRequestActions.loadMoreOpenRequests({ payload }));
  }
  reload(): void {
    this.store.dispatch(hrsdRequestActions.loadRequests({ payload: { ...payload, status: OPEN_STATUSES } }));
  }
}

@Component({
  selector: 'hrsd-closed-requests',
  imports,
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-infinite-list
      lblEmptyToken="hrsd.requests.closed.noneFound"
      [hasRefresher]="false"
      [items]="requests()"
      [loading]="loading()"
      [hasMore]="isShown() && hasMore()"
      [error]="error()"
      [wrapInCard]="false"
      [wrapInList]="false"
      (loadMore)="loadMore()"
      (reload)="reload()"
    >
      <ul pxaRows>
        @for (request of requests(); track request.id) {
          <li>
            <button pxaRow type="button" role="link" (click)="opener.openRequest(request, 'closed')">
              {{ request | hrsdSubject }}
              <span rowLine>{{
                'hrsd.requests.closedOn' | transloco: { date: request.closed_at | pxaDate: 'MMM dd' }
              }}</span>
            </button>
          </li>
        }
      </ul>
    </pxa-infinite-list>
  `,
})
export class ClosedRequestsComponent {
  private readonly store = inject(Store);
  protected readonly opener = inject(RequestOpener);
  readonly isShown = input(true);

  protected readonly requests = this.store.selectSignal(getClosedRequestsValues);
  protected readonly loading = this.store.selectSignal(getClosedRequestsLoading);
  protected readonly hasMore = this.store.selectSignal(getClosedRequestsHasMore);
  protected readonly error = this.store.selectSignal(getClosedRequestsError);

  protected loadMore(): void {
    this.store.dispatch(hrsdRequestActions.loadMoreClosedRequests({ payload }));
  }
  reload(): void {
    this.store.dispatch(hrsdRequestActions.loadRequests({ payload: { ...payload, status: CLOSED_STATUSES } }));
  }
}
