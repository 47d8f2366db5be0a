/*
 * Sets the page's title and hands the products for an employee's schedule to
 * `pxa-time-product-views`, which loads and draws them. Unlike the team's page, it dispatches
 * nothing itself and asks for no scroll events.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { PageTitleService } from '../../../core/browser/page-title.service';
import { TimeProductViewsComponent } from '../products/time-product-views.component';
import { EMPLOYEE_SCHEDULE_PRODUCTS } from './schedule-products';

/** When the user works. */
@Component({
  selector: 'pxa-employee-schedule-page',
  imports: [TimeProductViewsComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page' },
  template: '<pxa-time-product-views [products]="products" />',
})
export class EmployeeSchedulePage {
  protected readonly products = EMPLOYEE_SCHEDULE_PRODUCTS;

  constructor() {
    inject(PageTitleService).setTitleByKey('mobile.home.schedule');
  }
}
