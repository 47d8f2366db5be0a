import { ChangeDetectionStrategy, Component, booleanAttribute, input, output } from '@angular/core';
import { RemoteValue } from '../../core/lists/remote-value';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { ActionItemRowComponent } from './action-item-row.component';
import { ActionItem } from './action-item.model';

export interface ActionItemRow {
  readonly item: ActionItem;
  /** What it is, and whose. */
  readonly text: string;
  readonly hasMenu?: boolean;
}

/** Action items that can be ticked off, on every page that shows some. */
@Component({
  selector: 'pxa-action-item-list',
  imports: [ActionItemRowComponent, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-infinite-list
      lblEmptyToken="mobile.search.noResultsMessage"
      lblErrorToken="mobile.core.error"
      [items]="rows()"
      [loading]="state().loading"
      [error]="state().error"
      [hasRefresher]="hasRefresher()"
      (reload)="refresh.emit()"
      (refreshData)="refresh.emit()"
    >
      <ul pxaRows>
        @for (row of rows(); track row.item.id) {
          <li>
            <pxa-action-item-row
              [item]="row.item"
              [text]="row.text"
              [hasMenu]="!!row.hasMenu"
              [lowerCaseSubtitle]="lowerCaseSubtitle()"
              (menu)="menu.emit({ item: $event, text: row.text })"
            />
          </li>
        }
      </ul>
    </pxa-infinite-list>
  `,
})
export class ActionItemListComponent {
  readonly rows = input.required<readonly ActionItemRow[]>();
  readonly state = input.required<Pick<RemoteValue<unknown>, 'loading' | 'error'>>();
  /** Of several lists on a page one follows the finger. */
  readonly hasRefresher = input(true);
  readonly lowerCaseSubtitle = input(false, { transform: booleanAttribute });
  readonly refresh = output();
  /** With the item as it is now. */
  readonly menu = output<ActionItemRow>();
}
