import { ChangeDetectionStrategy, Component, booleanAttribute, input, output } from '@angular/core';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { ShownList } from './development.state';

/**
 * Rows of a list that the store keeps, and what stands in their place:
 *
 *     <pxa-records emptyText="…" [list]="goals()" (refresh)="refresh()">
 *       @for (goal of goals().items; track goal.id) { <li>…</li> }
 *     </pxa-records>
 */
@Component({
  selector: 'pxa-records',
  imports: [UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-infinite-list
      lblErrorToken="mobile.core.error"
      [lblEmptyToken]="emptyText()"
      [items]="list().items"
      [loading]="list().loading"
      [hasMore]="!isPart() && list().hasMore"
      [error]="list().error"
      [hasRefresher]="!isPart()"
      [messageWrapInCard]="messageWrapInCard()"
      (loadMore)="loadMore.emit()"
      (reload)="refresh.emit()"
      (refreshData)="refresh.emit()"
    >
      <ul pxaRows>
        <ng-content />
      </ul>
    </pxa-infinite-list>
  `,
})
export class RecordsComponent {
  readonly list = input.required<ShownList<unknown>>();
  /** The key of a text. */
  readonly emptyText = input.required<string>();
  /** The page shows the first ones only, or brings more and refreshes by itself. */
  readonly isPart = input(false, { transform: booleanAttribute });
  readonly messageWrapInCard = input(false, { transform: booleanAttribute });
  readonly loadMore = output();
  readonly refresh = output();
}
