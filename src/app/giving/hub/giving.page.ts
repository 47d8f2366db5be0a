import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { Store } from '@ngrx/store';
import { filter } from 'rxjs';
import { PageTitleService } from '../../core/browser/page-title.service';
import { NavigationService } from '../../core/navigation/navigation.service';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { GivingAccessService } from '../giving-access.service';
import { CAMPAIGNS_PAGE } from '../giving.pages';
import { getCampaigns, getCampaignsLoading } from '../giving.state';
import { CampaignCardsComponent } from './campaign-cards.component';
import { CampaignsListContainerComponent } from './campaigns-list-container.component';
import { DonationsSummaryContainerComponent } from './donations-summary-container.component';

/** The hub in tabs: what one can give to, and what one has given. */
@Component({
  selector: 'pxa-giving-slider-page',
  imports: [CampaignsListContainerComponent, DonationsSummaryContainerComponent, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <kelq-page surfaceStyle="light-darker" pageTitle="mobile.home.giving">
      <orvo-tab-bar kelq-page-toolbar hasDivider isStretched>
        <orvo-tab
          id="giving-tab0"
          identifier="campaigns"
          aria-controls="giving-panel0"
          [label]="'mobile.giving.campaigns' | transloco"
          [isActive]="selectedViewIndex() === 0"
          (orvoSelectTab)="recordSelectedTab(0)"
        />
        <orvo-tab
          id="giving-tab1"
          identifier="myDonations"
          aria-controls="giving-panel1"
          [label]="'mobile.giving.myDonations' | transloco"
          [isActive]="selectedViewIndex() === 1"
          (orvoSelectTab)="recordSelectedTab(1)"
        />
      </orvo-tab-bar>
      <div id="giving-panel0" role="tabpanel" aria-labelledby="giving-tab0" [hidden]="selectedViewIndex() !== 0">
        <pxa-campaigns-list-container />
      </div>
      <div id="giving-panel1" role="tabpanel" aria-labelledby="giving-tab1" [hidden]="selectedViewIndex() !== 1">
        <pxa-donations-summary-container />
      </div>
    </kelq-page>
  `,
  styles: `
    :host {
      display: contents;
    }
    kelq-page {
      --page-width: 100%;
    }
    orvo-tab {
      text-transform: uppercase;
    }
  `,
})
export class GivingSliderPageComponent {
  protected readonly selectedViewIndex = signal(0);

  protected recordSelectedTab(index: number): void {
    this.selectedViewIndex.set(index);
  }
}

/** The hub in one column. */
@Component({
  selector: 'pxa-giving-vertical-page',
  imports: [CampaignCardsComponent, DonationsSummaryContainerComponent, IonContent, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-app-bar [pageTitle]="'mobile.home.giving' | transloco" />
    <ion-content>
      @if (loading()) {
        <pxa-list-spinner />
      } @else {
        <section>
          <header>
            <h2>{{ 'mobile.giving.campaigns' | transloco }}</h2>
            <orvo-button emphasis="low" (click)="goToCampaignsPage()">{{ 'pellix.ViewAll' | transloco }}</orvo-button>
          </header>
          @if (campaigns().length === 0) {
            <p>{{ 'mobile.giving.noActiveCampaigns' | transloco }}</p>
          }
          <pxa-campaign-cards [campaigns]="campaigns().slice(0, 3)" />
        </section>
      }
      <section>
        <h2>{{ 'mobile.giving.myDonations' | transloco }}</h2>
        <pxa-donations-summary-container />
      </section>
    </ion-content>
  `,
  styles: `
    :host {
      display: contents;
    }
    section {
      container-type: inline-size;
      padding: var(--orvo_sys_space_l) var(--orvo_sys_page_side);
    }
    header {
      display: flex;
      align-items: center;
      justify-content: space-between;
    }
    h2 {
      font: var(--orvo_sys_type_heading);
    }
  `,
})
export class GivingVerticalPageComponent {
  private readonly store = inject(Store);
  private readonly navigation = inject(NavigationService);
  protected readonly loading = this.store.selectSignal(getCampaignsLoading);
  protected readonly campaigns = this.store.selectSignal(getCampaigns);

  protected goToCampaignsPage(): void {
    this.navigation.forward(CAMPAIGNS_PAGE);
  }
}

@Component({
  selector: 'pxa-giving-page',
  imports: [GivingSliderPageComponent, GivingVerticalPageComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page' },
  template: `
    @if (showSlider()) {
      <pxa-giving-slider-page />
    } @else {
      <pxa-giving-vertical-page />
    }
  `,
})
export class GivingPage {
  /** Once there are tabs, they stay. */
  protected readonly showSlider = toSignal(inject(GivingAccessService).showSlider().pipe(filter(Boolean)));

  constructor() {
    inject(PageTitleService).setTitleByKey('mobile.home.giving');
  }
}
