import { NgComponentOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { TranslocoPipe } from '@jsverse/transloco';
import { PageTitleService } from '../../../core/browser/page-title.service';
import { AppBarComponent } from '../../../ui-kit/app-bar/app-bar.component';
import { SegmentTabsComponent } from '../../../ui-kit/segment-tabs/segment-tabs.component';
import { TEAM_TIME_OFF_PRODUCTS } from '../products/time-off-products';
import { TeamTimeOffProduct, TeamTimeOffViews } from '../products/time-off-views';
import { LoadedProduct, TimeProductLoader } from '../products/time-product-loader.service';

/** What the user's team has asked for. Whoever leads people in several products sees one list at a time. */
@Component({
  selector: 'pxa-team-time-off-page',
  imports: [AppBarComponent, IonContent, NgComponentOutlet, SegmentTabsComponent, TranslocoPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page' },
  template: `
    <pxa-app-bar defaultHref="/team" [pageTitle]="'mobile.time.teamTimeOff.title' | transloco">
      <ng-container ngProjectAs="pxa-company-selector">
        @if (products().length > 1) {
          <pxa-segment-tabs name="team-time-off" [tabs]="tabs()" [(selected)]="index" />
        }
        @if (current(); as product) {
          @if (product.views.header; as view) {
            <ng-container *ngComponentOutlet="view; environmentInjector: product.injector" />
          }
        }
      </ng-container>
    </pxa-app-bar>
    <ion-content>
      @if (current(); as product) {
        <div
          [attr.role]="products().length > 1 ? 'tabpanel' : null"
          [id]="'team-time-off-panel' + index()"
          [attr.aria-labelledby]="products().length > 1 ? 'team-time-off-tab' + index() : null"
        >
          <ng-container *ngComponentOutlet="product.views.list; environmentInjector: product.injector" />
        </div>
      }
    </ion-content>
  `,
})
export class TeamTimeOffPage {
  protected readonly index = signal(0);
  protected readonly products = signal<readonly LoadedProduct<TeamTimeOffViews>[]>([]);
  protected readonly tabs = computed(() => this.products().map(({ product }) => (product as TeamTimeOffProduct).tab));
  protected readonly current = computed(() => this.products()[this.index()]);

  constructor() {
    inject(PageTitleService).setTitleByKey('mobile.time.teamTimeOff.title');
    void inject(TimeProductLoader)
      .load(TEAM_TIME_OFF_PRODUCTS)
      .then((loaded) => this.products.set(loaded));
  }
}
