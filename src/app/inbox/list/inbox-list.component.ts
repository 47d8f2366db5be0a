import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { Store } from '@ngrx/store';
import { map } from 'rxjs';
import { InboxItem, InboxStatus, itemHrefIn } from '../../core/changes/inbox-item';
import { InboxPageReloadItems } from '../../core/changes/inbox-item.actions';
import { HAS_ROOM_FOR_DETAIL } from '../../core/navigation/detail-pane';
import { RouterService } from '../../core/navigation/router.service';
import { InboxItemSource } from '../../core/push/inbox-item-source';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { EMPTY_ILLUSTRATION } from '../empty-illustration';
import { InboxPageItemClicked, InboxPageLoadMoreItems } from '../inbox.actions';
import { CommunityBroadcastInboxListItemComponent } from './broadcast-item.component';
import * as summaries from './inbox-summaries.state';
import { StandardInboxListItemComponent } from './standard-item.component';

/** One tab of the inbox. */
@Component({
  selector: 'pxa-inbox-list',
  imports: [CommunityBroadcastInboxListItemComponent, StandardInboxListItemComponent, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (bannerText(); as key) {
      <orvo-banner type="warning" inline isOpen data-automation="items-maybe-missing">{{
        key | transloco
      }}</orvo-banner>
    }
    <pxa-infinite-list
      lblEmptyToken="mobile.inbox.toDoEmptyMessage"
      [items]="items()"
      [useEmptyTemplate]="listEmpty()"
      [loading]="loading()"
      [hasMore]="isShown() && hasMore()"
      [error]="error()"
      (loadMore)="loadMore()"
      (refreshData)="isShown() && reloadItems()"
      (reload)="reloadItems()"
    >
      @if (listEmpty()) {
        <pxa-list-placeholder kind="empty" [imgSrc]="hasRoomForDetail() ? undefined : illustration">
          {{ 'mobile.inbox.todoEmpty.line1' | transloco }}<br />{{ 'mobile.inbox.todoEmpty.line2' | transloco }}
        </pxa-list-placeholder>
      } @else {
        <ul pxaRows>
          @for (item of items(); track item._links.self.href) {
            <li>
              @if (isCommunityBroadcast(item)) {
                <pxa-community-broadcast-inbox-list-item
                  [subject]="item.additionalProperties?.subject"
                  [body]="item.additionalProperties?.body"
                  [acknowledgementRequested]="item.additionalProperties?.acknowledgementRequested"
                  [acknowledged]="item.additionalProperties?.acknowledged"
                  [dismissed]="item.additionalProperties?.dismissed"
                  [updatedDate]="item.modified"
                  [color]="getColor(item)"
                  (itemClicked)="clickedItem(item)"
                />
              } @else {
                <pxa-standard-inbox-list-item
                  [eeid]="item.eeid"
                  [employeeName]="item.employeeName"
                  [description]="item.description"
                  [modified]="item.modified"
                  [color]="getColor(item)"
                  (itemClicked)="clickedItem(item)"
                />
              }
            </li>
          }
        </ul>
      }
    </pxa-infinite-list>
  `,
  styles: `
    :host {
      display: block;
    }
    orvo-banner {
      display: block;
      margin: var(--orvo_sys_space_s) var(--orvo_sys_page_side) 0;
    }
  `,
})
export class InboxListComponent {
  private readonly store = inject(Store);
  protected readonly hasRoomForDetail = inject(HAS_ROOM_FOR_DETAIL);
  protected readonly illustration = EMPTY_ILLUSTRATION;

  readonly status = input.required<InboxStatus>();
  /** Scrolling and pulling mean the tab in view alone. */
  readonly isShown = input(true);

  protected readonly items = computed(() => this.store.selectSignal(summaries.selectInboxSummaries(this.status()))());
  private readonly loadings = this.store.selectSignal(summaries.selectInboxSummariesLoadingByStatus);
  private readonly loadedOns = this.store.selectSignal(summaries.selectInboxSummariesLoadedOnByStatus);
  private readonly errors = this.store.selectSignal(summaries.selectInboxSummariesErrorsByStatus);
  protected readonly error = computed(() => this.errors()[this.status()]);
  private readonly loadedOn = computed(() => this.loadedOns()[this.status()]);
  protected readonly loading = computed(
    () => this.loadings()[this.status()] || (this.loadedOn() === null && !this.error()),
  );
  protected readonly listEmpty = computed(() => this.loadedOn() !== null && this.items().length === 0 && !this.error());
  protected readonly hasMore = computed(() =>
    this.store.selectSignal(summaries.selectInboxSummariesHasMore({ status: this.status() }))(),
  );
  protected readonly bannerText = computed(() =>
    this.store.selectSignal(summaries.selectInboxSummariesIsPartialResult({ status: this.status() }))()
      ? 'mobile.inbox.itemsMayBeMissing'
      : null,
  );
  private readonly selectedSelfHref = toSignal(
    inject(RouterService).queryParams.pipe(map(({ selfHref }) => itemHrefIn(selfHref))),
  );

  protected loadMore(): void {
    this.store.dispatch(InboxPageLoadMoreItems({ payload: { status: this.status() } }));
  }
  protected reloadItems(): void {
    this.store.dispatch(InboxPageReloadItems({ payload: { status: this.status() } }));
  }
  protected clickedItem(item: InboxItem): void {
    this.store.dispatch(InboxPageItemClicked({ payload: { item, status: this.status() } }));
  }
  protected getColor(item: InboxItem): string | null {
    return this.hasRoomForDetail() && item._links.self.href === this.selectedSelfHref() ? 'light' : null;
  }
  protected isCommunityBroadcast({ source }: InboxItem): boolean {
    return source === InboxItemSource.CommunityBroadcast;
  }
}
