import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { PageTitleService } from '../../../core/browser/page-title.service';
import { reportTimeProducts } from '../products/shared-time-page';
import { TimeProductViewsComponent } from '../products/time-product-views.component';
import { EMPLOYEE_TIMESHEET_PRODUCTS } from './timesheet-products';

/** The timesheet of one employee: one's own, or that of somebody whom the address names. */
@Component({
  selector: 'pxa-employee-timesheets-page',
  imports: [TimeProductViewsComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page' },
  template: '<pxa-time-product-views [products]="products" />',
})
export class EmployeeTimesheetsPage {
  protected readonly products = EMPLOYEE_TIMESHEET_PRODUCTS;

  constructor() {
    inject(PageTitleService).setTitleByKey('mobile.home.timesheets');
    reportTimeProducts(this.products);
  }
}
