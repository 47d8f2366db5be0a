/*
 * Loads how many items wait for one employee and job code, together with the items themselves, and
 * shows the count as a row. The two inputs feed a single resource, and both the count and the tap
 * handler read from it. Nothing is drawn while the count is 0, which includes loading and a failed
 * request. The row becomes a button only where the page of pending requests is enabled.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { rxResource, toSignal } from '@angular/core/rxjs-interop';
import { combineLatest } from 'rxjs';
import { PendingInboxItemsService } from '../../core/changes/pending-inbox-items.service';
import { PENDING_REQUESTS_PAGE } from '../../core/changes/pending-requests-page';
import { NavigationService } from '../../core/navigation/navigation.service';
import { PagesService } from '../../core/pages/pages.service';
import { PendingItemsListItemComponent } from './pending-items-list-item.component';

/** How many changes of one kind wait for an employee, and the way to them where the user may see them. */
@Component({
  selector: 'pxa-smart-pending-items-banner',
  imports: [PendingItemsListItemComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (count()) {
      @if (leadsToThem()) {
        <button type="button" data-automation="pending-items-banner" (click)="showThem()">
          <pxa-pending-items-list-item [pendingItems]="count()" />
        </button>
      } @else {
        <pxa-pending-items-list-item [pendingItems]="count()" />
      }
    }
  `,
  styles: `
    /* positioned: a browser gives the tap to an inline element around it otherwise */
    :host {
      position: relative;
      display: block;
    }
    button {
      all: unset;
      display: block;
      width: 100%;
      cursor: pointer;
    }
    button:focus-visible {
      outline: 2px solid var(--orvo_sys_color_focus);
      outline-offset: 2px;
      border-radius: var(--orvo_sys_radius_m);
    }
  `,
})
export class SmartPendingItemsBannerComponent {
  private readonly pendingItems = inject(PendingInboxItemsService);
  private readonly navigation = inject(NavigationService);
  /** The complete id. */
  readonly employeeId = input<string | null>();
  readonly jobCode = input<string | null>();

  /**
   * Joins both requests: combineLatest emits first when each has emitted, so no count shows before
   * the list is there, and an error in either leaves the resource without a value.
   */
  private readonly known = rxResource({
    params: () => {
      const [employeeId, jobCode] = [this.employeeId(), this.jobCode()];
      // Undefined params keep the resource idle, so no request goes out with half of the key.
      return employeeId && jobCode ? { employeeId, jobCode } : undefined;
    },
    stream: ({ params: { employeeId, jobCode } }) =>
      combineLatest({
        count: this.pendingItems.getPendingInboxItemsCountById(employeeId, jobCode),
        list: this.pendingItems.getPendingInboxItemsById(employeeId, jobCode),
      }),
  });
  /**
   * hasValue() is asked first, since reading value() of a failed resource can throw.
   */
  protected readonly count = computed(() => (this.known.hasValue() ? (this.known.value().count ?? 0) : 0));
  /**
   * False until the service answers, so the row shows first as plain text and turns into a button
   * later.
   */
  protected readonly leadsToThem = toSignal(inject(PagesService).isPageEnabled(PENDING_REQUESTS_PAGE), {
    initialValue: false,
  });

  protected showThem(): void {
    // A missing value or list counts as empty, so the tap still leads to the page, only without a
    // selected item. With a count of 2 and one item in the list, selfHref stays undefined as well.
    const items = (this.known.hasValue() && this.known.value().list?.items) || [];
    // a single one opens beside the list, which may be older than the count
    const selfHref =
      this.count() === 1 && items.length === 1 ? encodeURIComponent(items[0]._links.self.href) : undefined;
    this.navigation.forward(PENDING_REQUESTS_PAGE, {
      queryParams: { employeeId: this.employeeId(), jobCode: this.jobCode(), selfHref },
    });
  }
}
