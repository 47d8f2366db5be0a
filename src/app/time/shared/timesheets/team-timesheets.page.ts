import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { PageTitleService } from '../../../core/browser/page-title.service';
import { reportTimeProducts } from '../products/shared-time-page';
import { TimeProductViewsComponent } from '../products/time-product-views.component';
import { TEAM_TIMESHEET_PRODUCTS } from './timesheet-products';

/** The timesheets of a manager's team. */
@Component({
  selector: 'pxa-team-timesheets-page',
  imports: [TimeProductViewsComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page' },
  template: '<pxa-time-product-views [products]="products" />',
})
export class TeamTimesheetsPage {
  protected readonly products = TEAM_TIMESHEET_PRODUCTS;

  constructor() {
    inject(PageTitleService).setTitleByKey('mobile.time.teamTimesheets');
    reportTimeProducts(this.products);
  }
}
