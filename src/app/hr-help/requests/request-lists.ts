import { ChangeDetectionStrategy, Component, inject, input, output } from '@angular/core';
import { Store } from '@ngrx/store';
import { CursorCollection } from '../../core/lists/cursor-collection';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { hrsdDraftActions, hrsdRequestActions } from '../core/hrsd.actions';
import { CLOSED_STATUSES, HRSD_PEOPLE, HrsdPageSize, OPEN_STATUSES } from '../core/hrsd.records';
import { STATUS_KEYS, SubjectPipe } from '../core/request-names';
import {
  getClosedRequestsValues,
  getDraftValues,
  getOpenRequestsValues,
  selectClosedRequests,
  selectDrafts,
  selectOpenRequests,
} from '../core/requests.state';
import { RequestOpener } from './request-opener.service';

const payload = { perPage: HrsdPageSize, embed: HRSD_PEOPLE };

/**
 * The frame of the three lists. They share the page's scroll: the ones out of view must not load when the one in view
 * reaches its end.
 */
@Component({
  selector: 'hrsd-request-list',
  imports: [UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-infinite-list
      [lblEmptyToken]="emptyKey()"
      [hasRefresher]="false"
      [items]="list().ids"
      [loading]="list().loading"
      [hasMore]="isShown() && list().hasMore"
      [error]="list().error"
      [wrapInCard]="false"
      [wrapInList]="false"
      (loadMore)="loadMore.emit()"
      (reload)="reload.emit()"
    >
      <ul pxaRows>
        <ng-content />
      </ul>
    </pxa-infinite-list>
  `,
})
export class RequestListComponent {
  readonly list = input.required<CursorCollection<unknown>>();
  readonly emptyKey = input.required<string>();
  readonly isShown = input.required<boolean>();
  readonly loadMore = output();
  readonly reload = output();
}

const imports = [RequestListComponent, SubjectPipe, UiKitSharedModule];

@Component({
  selector: 'hrsd-request-drafts',
  imports,
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <hrsd-request-list
      emptyKey="hrsd.drafts.noneFound"
      data-automation="hrsd-drafts-infinite-list"
      [list]="list()"
      [isShown]="isShown()"
      (loadMore)="loadMore()"
      (reload)="reload()"
    >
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
    </hrsd-request-list>
  `,
})
export class RequestDraftsComponent {
  private readonly store = inject(Store);
  protected readonly opener = inject(RequestOpener);
  readonly isShown = input(true);

  protected readonly list = this.store.selectSignal(selectDrafts);
  protected readonly drafts = this.store.selectSignal(getDraftValues);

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
    <hrsd-request-list
      emptyKey="hrsd.requests.open.noneFound"
      [list]="list()"
      [isShown]="isShown()"
      (loadMore)="loadMore()"
      (reload)="reload()"
    >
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
    </hrsd-request-list>
  `,
})
export class OpenRequestsComponent {
  private readonly store = inject(Store);
  protected readonly opener = inject(RequestOpener);
  readonly isShown = input(true);

  protected readonly statusKeys = STATUS_KEYS;
  protected readonly list = this.store.selectSignal(selectOpenRequests);
  protected readonly requests = this.store.selectSignal(getOpenRequestsValues);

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
    <hrsd-request-list
      emptyKey="hrsd.requests.closed.noneFound"
      [list]="list()"
      [isShown]="isShown()"
      (loadMore)="loadMore()"
      (reload)="reload()"
    >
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
    </hrsd-request-list>
  `,
})
export class ClosedRequestsComponent {
  private readonly store = inject(Store);
  protected readonly opener = inject(RequestOpener);
  readonly isShown = input(true);

  protected readonly list = this.store.selectSignal(selectClosedRequests);
  protected readonly requests = this.store.selectSignal(getClosedRequestsValues);

  protected loadMore(): void {
    this.store.dispatch(hrsdRequestActions.loadMoreClosedRequests({ payload }));
  }
  reload(): void {
    this.store.dispatch(hrsdRequestActions.loadRequests({ payload: { ...payload, status: CLOSED_STATUSES } }));
  }
}
