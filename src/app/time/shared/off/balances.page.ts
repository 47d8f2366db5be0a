import { NgComponentOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { TranslocoPipe } from '@jsverse/transloco';
import { Store } from '@ngrx/store';
import { combineLatest, take } from 'rxjs';
import { AddTimeProductsTrackingUrlParams } from '../../../core/app-state';
import { PageTitleService } from '../../../core/browser/page-title.service';
import { FeatureFlagsService } from '../../../core/flags/feature-flags.service';
import { AppBarComponent } from '../../../ui-kit/app-bar/app-bar.component';
import { ListPlaceholderComponent } from '../../../ui-kit/list/list-placeholder.component';
import { PersonAvatarComponent } from '../../../ui-kit/person-avatar/person-avatar.component';
import { workforceTime } from '../../workforce';
import { TimeOffService } from '../products/time-off.service';
import { shownTimeOff } from './shown-time-off';
import { TimeProductSelectorComponent } from './time-product-selector.component';

/** What the user has left, of every kind. */
@Component({
  selector: 'pxa-balances-page',
  imports: [
    AppBarComponent,
    IonContent,
    ListPlaceholderComponent,
    NgComponentOutlet,
    PersonAvatarComponent,
    TimeProductSelectorComponent,
    TranslocoPipe,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page' },
  template: `
    <pxa-app-bar defaultHref="/time-off" [pageTitle]="'mobile.core.balances' | transloco">
      @if (employee(); as viewed) {
        <pxa-person-avatar size="s" [employee]="viewed" />
      }
      @if (employee(); as viewed) {
        <p>{{ viewed.fullName }}</p>
      }
      <ng-container ngProjectAs="pxa-company-selector">
        @if (mustChoose()) {
          <time-product-selector />
        }
        @for (product of shown(); track product.product.id) {
          @if (product.views.companyChoice; as view) {
            <ng-container *ngComponentOutlet="view; environmentInjector: product.injector" />
          }
        }
      </ng-container>
    </pxa-app-bar>
    <ion-content>
      @if (hasNoRight()) {
        <pxa-list-placeholder kind="no right">{{ 'mobile.profile.noPermission' | transloco }}</pxa-list-placeholder>
      }
      @for (product of shown(); track product.product.id) {
        @if (product.views.balances; as view) {
          <ng-container *ngComponentOutlet="view; environmentInjector: product.injector" />
        }
      }
    </ion-content>
  `,
})
export class BalancesPageComponent {
  private readonly view = shownTimeOff();
  protected readonly shown = this.view.shown;
  protected readonly employee = this.view.employee;
  protected readonly mustChoose = this.view.mustChoose;
  protected readonly hasNoRight = this.view.hasNoRight;

  constructor() {
    inject(PageTitleService).setTitleByKey('mobile.core.balances');
    const store = inject(Store);
    const products = inject(TimeOffService);
    combineLatest({
      core: products.canViewCore$,
      wfm: inject(FeatureFlagsService).hasAny(workforceTime.off.flags),
      selmo: products.canViewSelmo$,
      tavro: products.canViewTavro$,
    })
      .pipe(take(1))
      .subscribe((payload) => store.dispatch(AddTimeProductsTrackingUrlParams({ payload })));
  }
}
