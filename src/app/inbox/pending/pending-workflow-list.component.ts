/*
 * Shows one employee's waiting requests for one job code, read from the store by a key made of
 * both inputs. The store is the only source of rows, loading state, error and cursor; the
 * component keeps none of them itself. The list's scroll, pull and retry events come back as a
 * dispatched load action, whose result reaches the template through the selector. A tap on a row
 * hands the item to the service that opens its detail.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { Store } from '@ngrx/store';
import { InboxItem, InboxStatus } from '../../core/changes/inbox-item';
import { PendingInboxItemsService } from '../../core/changes/pending-inbox-items.service';
import { LoadPendingWorkflowItems } from '../../core/changes/pending-workflow.actions';
import { getInboxPendingWFItemsById } from '../../core/changes/pending-workflow.state';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';

/** What waits for approval, newest first. The first page is asked for when the page opens. */
@Component({
  selector: 'pxa-pending-workflow-list',
  imports: [UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-infinite-list
      lblEmptyToken="mobile.inbox.noPendingRequests"
      [items]="list()?.items"
      [loading]="isAsked() && (list()?.loading ?? true)"
      [hasMore]="!!list()?.nextCursor"
      [error]="list()?.error"
      (loadMore)="load(list()?.nextCursor)"
      (refreshData)="load()"
      (reload)="load()"
    >
      <ul pxaRows>
        @for (item of list()?.items; track item._links.self.href) {
          <li>
            <button pxaRow type="button" data-automation="pending-request" (click)="open(item)">
              {{ item.description }}
              <span rowValue>{{ item.modified | pxaDate }}</span>
              @if (item.employeeName; as name) {
                <span rowLine>{{ name }}</span>
              }
            </button>
          </li>
        }
      </ul>
    </pxa-infinite-list>
  `,
})
export class PendingWorkflowListComponent {
  private readonly store = inject(Store);
  private readonly pending = inject(PendingInboxItemsService);

  /** The complete id. */
  readonly employeeId = input<string | null>();
  readonly jobCode = input<string | null>();

  /**
   * Missing inputs become empty strings, so the selector and the action always get two strings.
   */
  private readonly key = computed(() => ({ employeeId: this.employeeId() ?? '', jobCode: this.jobCode() ?? '' }));
  /** An address that names nobody has nothing to wait for. */
  protected readonly isAsked = computed(() => !!this.key().employeeId && !!this.key().jobCode);
  /**
   * The selector depends on the key, so its signal is picked inside the computed and read at once:
   * a new employee or job code switches to the other list. While the store has no list for the
   * key, the template counts it as loading, but only if isAsked holds.
   */
  protected readonly list = computed(() => this.store.selectSignal(getInboxPendingWFItemsById(this.key()))());

  protected open(item: InboxItem): void {
    this.pending.navigateToInboxItemDetail(item, InboxStatus.Waiting);
  }
  /**
   * Without a cursor this asks from the start, which is what refresh and retry need; with one it
   * goes on after the last page. A null cursor is turned into undefined.
   */
  protected load(nextCursor?: string | null): void {
    const { employeeId, jobCode } = this.key();
    const payload = { employeeId, jobCodes: [jobCode], nextCursor: nextCursor ?? undefined };
    this.store.dispatch(LoadPendingWorkflowItems({ payload }));
  }
}
