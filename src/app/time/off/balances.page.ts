/*
 * Shows the balances of each shown product below one another, with the company choices in the
 * header. The page knows no product itself: it renders the component that a product offers, with
 * that product's injector, so the component finds its own state and effects. A product without
 * such a view is left out. Once products are there, the page reports which ones, a single time.
 */
import { NgComponentOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, effect, inject, untracked } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { TranslocoPipe } from '@jsverse/transloco';
import { Store } from '@ngrx/store';
import { AddTimeProductsTrackingUrlParams } from '../../core/app-state';
import { PageTitleService } from '../../core/browser/page-title.service';
import { AppBarComponent } from '../../ui-kit/app-bar/app-bar.component';
import { shownTimeOff } from './shown-time-off';

/** What the user has left, of every kind. */
@Component({
  selector: 'pxa-balances-page',
  imports: [AppBarComponent, IonContent, NgComponentOutlet, TranslocoPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page' },
  template: `
    <pxa-app-bar defaultHref="/time-off" [pageTitle]="'mobile.core.balances' | transloco">
      <ng-container ngProjectAs="pxa-company-selector">
        @for (product of shown(); track product.product.id) {
          @if (product.views.companyChoice; as view) {
            <ng-container *ngComponentOutlet="view; environmentInjector: product.injector" />
          }
        }
      </ng-container>
    </pxa-app-bar>
    <ion-content>
      @for (product of shown(); track product.product.id) {
        @if (product.views.balances; as view) {
          <ng-container *ngComponentOutlet="view; environmentInjector: product.injector" />
        }
      }
    </ion-content>
  `,
})
export class BalancesPageComponent {
  protected readonly shown = shownTimeOff().shown;

  constructor() {
    inject(PageTitleService).setTitleByKey('mobile.core.balances');
    const store = inject(Store);
    const tagging = effect(() => {
      const ids = this.shown().map(({ product }) => product.id);
      if (ids.length === 0) return;
      // Destroyed before the dispatch, so products that appear later don't report again. The
      // constant is already set here, as an effect doesn't run while the constructor does.
      tagging.destroy();
      const payload = {
        core: ids.includes('core'),
        wfm: ids.includes('workforce'),
        selmo: ids.includes('selmo'),
        tavro: ids.includes('tavro'),
      };
      // With core and tavro shown, core and tavro are true, wfm and selmo false. The id
      // 'workforce' is reported as wfm.
      untracked(() => store.dispatch(AddTimeProductsTrackingUrlParams({ payload })));
    });
  }
}
