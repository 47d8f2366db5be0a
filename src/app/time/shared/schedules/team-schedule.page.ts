/*
 * Sets the title, tells the store that the page has opened and starts the tracking reports, then
 * leaves the drawing to `pxa-time-product-views`. The bare `scrollEvents` attribute counts as true
 * there.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { PageTitleService } from '../../../core/browser/page-title.service';
import { reportTimeProducts } from '../products/shared-time-page';
import { TimeProductViewsComponent } from '../products/time-product-views.component';
import { TEAM_SCHEDULE_PRODUCTS } from './schedule-products';
import { TeamSchedulePageInit } from './team-schedule-page.actions';

/** When a manager's team works. */
@Component({
  selector: 'wfm-team-schedule-page',
  imports: [TimeProductViewsComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page' },
  template: '<pxa-time-product-views scrollEvents [products]="products" />',
})
export class TeamSchedulePage {
  protected readonly products = TEAM_SCHEDULE_PRODUCTS;

  constructor() {
    inject(PageTitleService).setTitleByKey('mobile.menu.teamSchedule');
    // Goes out once for each instance of the page; a change of the query parameters only repeats
    // the report below.
    inject(Store).dispatch(TeamSchedulePageInit({ payload: { params: null } }));
    // Belongs in the constructor, because it injects what it needs and ends its subscription with
    // the page.
    reportTimeProducts(this.products);
  }
}
