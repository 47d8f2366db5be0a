/*
 * Lays out a sample detail page: titled sections, each with a card whose rows show a label and a
 * value, all from one constant. A refresh loads nothing; it waits for a fixed time and then tells
 * the refresher that it is done.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { RefresherEvent } from '../../../ui-kit/hub/hub.component';
import { UiKitSharedModule } from '../../../ui-kit/ui-kit.module';

/**
 * In milliseconds.
 */
const REFRESH_TIME = 1_000;

@Component({
  selector: 'pxa-detail-page',
  imports: [UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-nav-header pageTitle="Detail Page Example" defaultHref="/playground/recipes" />
    <pxa-hub (doRefresh)="refresh($event)">
      <orvo-grid-container>
        <orvo-grid noTopPadding>
          <div class="orvo-col-lg-12 orvo-col-md-8 orvo-col-sm-4">
            @for (section of sections; track section.title) {
              <h2>{{ section.title }}</h2>
              <orvo-card nonActionable>
                <orvo-list>
                  @for (row of section.rows; track row[0]) {
                    <orvo-list-item hasDivider>
                      <orvo-label type="primary">{{ row[0] }}</orvo-label>
                      <orvo-label type="secondary">{{ row[1] }}</orvo-label>
                    </orvo-list-item>
                  }
                </orvo-list>
              </orvo-card>
            }
          </div>
        </orvo-grid>
      </orvo-grid-container>
    </pxa-hub>
  `,
  styles: `
    h2 {
      margin-block-start: var(--orvo_sys_space_xl);
    }
  `,
})
export class DetailExamplePage {
  /**
   * Each row is a pair with the label first. The loops track sections by title and rows by label,
   * so a title has to be unique on the page and a label within its section.
   */
  protected readonly sections = [
    {
      title: 'Payment',
      rows: [
        ['Net pay', '$2493.12'],
        ['Pay date', 'June 12'],
        ['Period', 'May 27 to June 9'],
      ],
    },
    {
      title: 'Where it went',
      rows: [
        ['Everyday', 'Lakeside Credit Union ***1186'],
        ['Vacation', 'Harbor Bank ***9032'],
      ],
    },
  ];

  /**
   * The refresher stays busy until complete is called on it, so the call has to come even though
   * there is no new data. The void drops its result, as nothing waits for it.
   */
  protected refresh({ target }: RefresherEvent): void {
    setTimeout(() => void target.complete(), REFRESH_TIME);
  }
}
