import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { TranslocoPipe } from '@jsverse/transloco';
import { InfiniteListComponent } from '../../../ui-kit/list/infinite-list.component';
import { RowsComponent } from '../../../ui-kit/rows/rows.component';
import { SectionHeadingComponent } from '../../../ui-kit/section/section-heading.component';
import { SectionComponent } from '../../../ui-kit/section/section.component';

/** How many rows a hub shows of a list. */
export const SUMMARY_ITEMS = 3;

export interface ListInView {
  readonly items: readonly unknown[];
  readonly loading: boolean;
  readonly error: unknown;
}

/** The first rows of a list, with the way to all of them. The page gives the rows: `<li>…</li>`. */
@Component({
  selector: 'wfm-summary',
  imports: [InfiniteListComponent, IonButton, RowsComponent, SectionComponent, SectionHeadingComponent, TranslocoPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-section>
      <pxa-section-heading [label]="label()" />
      <pxa-infinite-list
        messageWrapInCard
        [wrapInCard]="false"
        [wrapInList]="false"
        [items]="list().items"
        [loading]="list().loading"
        [error]="list().error"
        [lblEmptyToken]="emptyText()"
        [lblErrorToken]="errorText()"
        (reload)="reload.emit()"
      >
        <ul pxaRows>
          <ng-content />
        </ul>
        <div class="all">
          <ion-button
            fill="clear"
            shape="round"
            color="secondary"
            data-automation="view-all"
            [attr.aria-label]="viewAllLabel()"
            (click)="viewAll.emit()"
            >{{ 'pellix.ViewAll' | transloco }}</ion-button
          >
        </div>
      </pxa-infinite-list>
    </pxa-section>
  `,
  styles: `
    .all {
      display: flex;
      justify-content: center;
    }
  `,
})
export class WfmSummaryComponent {
  /** Translated, as is the next one. */
  readonly label = input.required<string>();
  /** Begins with "View all". */
  readonly viewAllLabel = input.required<string>();
  readonly list = input.required<ListInView>();
  readonly emptyText = input.required<string>();
  readonly errorText = input.required<string>();
  readonly viewAll = output();
  readonly reload = output();
}
