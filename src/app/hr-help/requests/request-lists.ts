/*
 * Draws three lists of HR requests (drafts, open, closed) from the store through one shared frame.
 * A constant for each list pairs the selector of its paging state with the actions that load it
 * and fetch more, and the frame dispatches those actions when the infinite list asks. The outer
 * components project the rows into the frame and take them from a second selector, so paging state
 * and row data travel separately. A click on a row hands the record to the shared opener. None of
 * these components dispatches a load when it is created; `load` goes out on the list's reload
 * event.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { Action, Store } from '@ngrx/store';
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

/**
 * Shared by the first load and the further pages, so that both ask for the same page size and the
 * same embedded people.
 */
const payload = { perPage: HrsdPageSize, embed: HRSD_PEOPLE };

/** One of the three lists of the page. */
interface ListOfRequests {
  readonly emptyKey: string;
  /**
   * `unknown` is enough here: the frame reads just ids and flags, while the typed rows come from
   * the outer component.
   */
  readonly list: (state: object) => CursorCollection<unknown>;
  /**
   * Both actions are built once and dispatched again as the same objects. They carry no cursor, so
   * the place to go on from has to come from whoever handles them.
   */
  readonly load: Action;
  readonly loadMore: Action;
}
export const DRAFTS: ListOfRequests = {
  emptyKey: 'hrsd.drafts.noneFound',
  list: selectDrafts,
  load: hrsdDraftActions.loadDrafts({ payload }),
  loadMore: hrsdDraftActions.loadMoreDrafts({ payload }),
};
/**
 * Open and closed requests share the type of the load action and differ there by `status`. The
 * further pages have an action type for each list instead, and their payload holds no status.
 */
export const OPEN_REQUESTS: ListOfRequests = {
  emptyKey: 'hrsd.requests.open.noneFound',
  list: selectOpenRequests,
  load: hrsdRequestActions.loadRequests({ payload: { ...payload, status: OPEN_STATUSES } }),
  loadMore: hrsdRequestActions.loadMoreOpenRequests({ payload }),
};
export const CLOSED_REQUESTS: ListOfRequests = {
  emptyKey: 'hrsd.requests.closed.noneFound',
  list: selectClosedRequests,
  load: hrsdRequestActions.loadRequests({ payload: { ...payload, status: CLOSED_STATUSES } }),
  loadMore: hrsdRequestActions.loadMoreClosedRequests({ payload }),
};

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
      [lblEmptyToken]="of().emptyKey"
      [hasRefresher]="false"
      [items]="list().ids"
      [loading]="list().loading"
      [hasMore]="isShown() && list().hasMore"
      [error]="list().error"
      (loadMore)="store.dispatch(of().loadMore)"
      (reload)="store.dispatch(of().load)"
    >
      <ul pxaRows>
        <ng-content />
      </ul>
    </pxa-infinite-list>
  `,
})
export class RequestListComponent {
  protected readonly store = inject(Store);
  readonly of = input.required<ListOfRequests>();
  /**
   * Masks `hasMore` and nothing else: a hidden list keeps its items, loading flag and error, and
   * shows its real `hasMore` again once this turns true.
   */
  readonly isShown = input.required<boolean>();
  /**
   * The selector comes from a required input, which can't be read while fields are initialised, so
   * the signal is made inside the computed. The second call reads it, which makes this follow the
   * store as well as the input.
   */
  protected readonly list = computed(() => this.store.selectSignal(this.of().list)());
}

const imports = [RequestListComponent, SubjectPipe, UiKitSharedModule];

@Component({
  selector: 'hrsd-request-drafts',
  imports,
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <hrsd-request-list data-automation="hrsd-drafts-infinite-list" [of]="all" [isShown]="isShown()">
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
  protected readonly opener = inject(RequestOpener);
  readonly isShown = input(true);

  /**
   * Must name the same list as the selector of the rows below. Otherwise the rows of one list
   * would stand over the paging, error and empty text of another.
   */
  protected readonly all = DRAFTS;
  protected readonly drafts = inject(Store).selectSignal(getDraftValues);
}

@Component({
  selector: 'hrsd-open-requests',
  imports,
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <hrsd-request-list [of]="all" [isShown]="isShown()">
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
  protected readonly opener = inject(RequestOpener);
  readonly isShown = input(true);

  protected readonly statusKeys = STATUS_KEYS;
  protected readonly all = OPEN_REQUESTS;
  protected readonly requests = inject(Store).selectSignal(getOpenRequestsValues);
}

/**
 * Rows pass 'closed' as the side, which the opener turns into the statuses to load and into a
 * query parameter of the detail page.
 */
@Component({
  selector: 'hrsd-closed-requests',
  imports,
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <hrsd-request-list [of]="all" [isShown]="isShown()">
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
  protected readonly opener = inject(RequestOpener);
  readonly isShown = input(true);

  protected readonly all = CLOSED_REQUESTS;
  protected readonly requests = inject(Store).selectSignal(getClosedRequestsValues);
}
