import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { Store } from '@ngrx/store';
import { AddTimeProductsTrackingUrlParams } from '../../../core/app-state';
import { PageTitleService } from '../../../core/browser/page-title.service';
import { getGeolocationShowRequirementSplash } from '../../../core/location/geolocation.store';
import { ModalController } from '../../../core/overlays/modal-controller';
import { OverlayOpener } from '../../../core/overlays/overlay-opener.service';
import { RefresherEvent } from '../../../ui-kit/hub/hub.component';
import { RefreshCompletion } from '../../../ui-kit/hub/refresh-completion.service';
import { RequireLocationComponent } from '../../../ui-kit/location/require-location.component';
import { PageAction } from '../../../ui-kit/page-action/page-action';
import { UiKitSharedModule } from '../../../ui-kit/ui-kit.module';
import { SelmoTimeClockDisplayHeaderComponent } from '../../selmo/clock/selmo-time-clock-display-header.component';
import { SelmoTimeClockRecentActivityListComponent } from '../../selmo/clock/selmo-time-clock-recent-activity-list.component';
import { SelmoTimeClockTitleComponent } from '../../selmo/clock/selmo-time-clock-title.component';
import { selectSelmoEnforceGeolocation } from '../../selmo/clock/selmo-time-clock.state';
import { SelmoErrorDetectionComponent } from '../../selmo/shared/selmo-error-detection.component';
import { TavroTimeClockDisplayHeaderComponent } from '../../tavro/clock/tavro-display-header.component';
import { TavroRecentActivityListComponent } from '../../tavro/clock/tavro-recent-activity';
import { OfflinePunchButton } from '../../workforce/clock/offline/offline-punch-buttons';
import { WfmTimeClockDisplayHeaderComponent } from '../../workforce/clock/wfm-time-clock-display-header.component';
import { WfmTimeClockRecentActivityListSummaryComponent } from '../../workforce/clock/wfm-time-clock-recent-activity';
import { WfmTimeClockTitleComponent } from '../../workforce/clock/wfm-time-clock-title.component';
import { getWfmTimeClockGeofenceEnforcementData, isEnforced } from '../../workforce/clock/wfm-time-clock.state';
import { ClockProduct, ClockProducts } from './clock-products';
import { TimeClockPageActions, TimeClockUserActions } from './time-clock-page.actions';

/** Where people punch in and out, each with the clock of the product that they have. */
@Component({
  selector: 'pxa-time-clock',
  imports: [
    OfflinePunchButton,
    RequireLocationComponent,
    SelmoErrorDetectionComponent,
    SelmoTimeClockDisplayHeaderComponent,
    SelmoTimeClockRecentActivityListComponent,
    SelmoTimeClockTitleComponent,
    TavroRecentActivityListComponent,
    TavroTimeClockDisplayHeaderComponent,
    UiKitSharedModule,
    WfmTimeClockDisplayHeaderComponent,
    WfmTimeClockRecentActivityListSummaryComponent,
    WfmTimeClockTitleComponent,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page' },
  template: `
    @switch (clock()) {
      @case ('selmo') {
        <selmo-error-detection>
          <selmo-time-clock-title [disableTransfer]="shouldRequireLocation()" />
          <pxa-hub (doRefresh)="refresh($event)">
            <div hubFact>
              <selmo-time-clock-display-header [showClockButton]="!shouldRequireLocation()" />
              @if (shouldRequireLocation()) {
                <pxa-require-location [forFeature]="'mobile.home.timeClock' | transloco" />
              }
            </div>
            <selmo-time-clock-recent-activity-list />
          </pxa-hub>
        </selmo-error-detection>
      }
      @case ('tavro') {
        <pxa-app-bar defaultHref="/home" [pageTitle]="'mobile.home.timeClock' | transloco" [actions]="actions()" />
        <pxa-hub (doRefresh)="refresh($event)">
          <div hubFact>
            <tavro-time-clock-display-header [showClockButton]="!shouldRequireLocation()" />
            @if (shouldRequireLocation()) {
              <pxa-require-location [forFeature]="'mobile.home.timeClock' | transloco" />
            }
          </div>
          <tavro-time-clock-recent-activity-list-summary [isSummary]="true" />
        </pxa-hub>
      }
      @case ('wfm') {
        <wfm-time-clock-title [disableTransfer]="shouldRequireLocation()" />
        <pxa-hub [hasRefresher]="false">
          <div hubFact>
            <wfm-time-clock-display-header [showClockButton]="!shouldRequireLocation()" />
            <pxa-offline-punch-button />
            @if (shouldRequireLocation()) {
              <pxa-require-location [forFeature]="'mobile.home.timeClock' | transloco" />
            }
          </div>
          <wfm-time-clock-recent-activity-list-summary />
        </pxa-hub>
      }
      @default {
        <pxa-app-bar defaultHref="/home" [pageTitle]="'mobile.home.timeClock' | transloco" />
      }
    }
  `,
})
export class TimeClockPage {
  private readonly store = inject(Store);
  private readonly refreshes = inject(RefreshCompletion);
  private readonly modals = inject(ModalController);
  private readonly overlays = inject(OverlayOpener);

  private readonly clocks = inject(ClockProducts);
  protected readonly clock = toSignal(this.clocks.shown$);
  private readonly enabledClocks = toSignal(this.clocks.enabled$, { initialValue: [] });
  private readonly wfmEnforcement = this.store.selectSignal(getWfmTimeClockGeofenceEnforcementData);
  private readonly selmoEnforcement = this.store.selectSignal(selectSelmoEnforceGeolocation);
  /** Every product that the user has may ask for the place, also one whose clock isn't on show. */
  private readonly isPlaceNeeded = computed(() => {
    const has = (product: ClockProduct) => this.enabledClocks().includes(product);
    return (
      has('tavro') ||
      (has('selmo') && this.selmoEnforcement() === true) ||
      (has('wfm') && isEnforced(this.wfmEnforcement()?.geofenceEnforcement))
    );
  });
  private readonly isPlaceMissing = this.store.selectSignal(getGeolocationShowRequirementSplash);
  protected readonly shouldRequireLocation = computed(() => this.isPlaceNeeded() && this.isPlaceMissing());
  protected readonly actions = computed((): readonly PageAction[] => [
    {
      label: { translationKey: 'mobile.time.transfer.title' },
      isPrimary: true,
      daKey: 'transfer',
      disabled: this.shouldRequireLocation(),
      handler: () => void this.openTransfer(),
    },
  ]);

  constructor() {
    inject(PageTitleService).setTitleByKey('mobile.home.timeClock');
  }

  /** Only now does the address belong to this page. */
  ionViewDidEnter(): void {
    const payload = Object.fromEntries(this.enabledClocks().map((product) => [product, true]));
    this.store.dispatch(AddTimeProductsTrackingUrlParams({ payload }));
  }

  protected refresh(event: RefresherEvent): void {
    this.refreshes.run(event, TimeClockUserActions.pullToRefresh(), {
      success: [TimeClockPageActions.refreshComplete],
      failure: [],
    });
  }

  private openTransfer(): Promise<void> {
    return this.overlays.open(async () => {
      const { TavroTransferFormComponent } = await import('../../tavro/clock/tavro-transfer-form.component');
      return this.modals.create({ component: TavroTransferFormComponent, cssClass: 'lum-form' });
    });
  }
}
