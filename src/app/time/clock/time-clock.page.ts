import { ChangeDetectionStrategy, Component, computed, effect, inject, signal, untracked } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { TranslocoPipe } from '@jsverse/transloco';
import { Store } from '@ngrx/store';
import { AddTimeProductsTrackingUrlParams } from '../../core/app-state';
import { PageTitleService } from '../../core/browser/page-title.service';
import { FeatureFlagDirectory as flag } from '../../core/flags/feature-flag-directory';
import { FeatureFlagsService } from '../../core/flags/feature-flags.service';
import {
  StartGeolocationForFeature,
  StopGeolocation,
  getGeolocationShowRequirementSplash,
} from '../../core/location/geolocation.store';
import { ModalController } from '../../core/overlays/modal-controller';
import { OverlayOpener } from '../../core/overlays/overlay-opener.service';
import { AppBarComponent } from '../../ui-kit/app-bar/app-bar.component';
import { HubComponent, RefresherEvent } from '../../ui-kit/hub/hub.component';
import { RefreshCompletion } from '../../ui-kit/hub/refresh-completion.service';
import { RequireLocationComponent } from '../../ui-kit/location/require-location.component';
import { PageAction } from '../../ui-kit/page-action/page-action';
import { TavroTimeClockDisplayHeaderComponent } from '../tavro/tavro-display-header.component';
import { TavroRecentActivityListComponent } from '../tavro/tavro-recent-activity';
import { TavroTimeClockPageActions, TavroTimeClockUserActions } from '../tavro/tavro.state';
import {
  WfmTimeClockDisplayHeaderComponent,
  isEnforced,
} from '../workforce-clock/wfm-time-clock-display-header.component';
import { WfmTimeClockRecentActivityListSummaryComponent } from '../workforce-clock/wfm-time-clock-recent-activity';
import { WfmTimeClockTitleComponent } from '../workforce-clock/wfm-time-clock-title.component';
import { getWfmTimeClockGeofenceEnforcementData } from '../workforce-clock/wfm-time-clock.state';

/** Where people punch in and out, each with the clock of the product that they have. */
@Component({
  selector: 'pxa-time-clock',
  imports: [
    AppBarComponent,
    HubComponent,
    RequireLocationComponent,
    TavroRecentActivityListComponent,
    TavroTimeClockDisplayHeaderComponent,
    TranslocoPipe,
    WfmTimeClockDisplayHeaderComponent,
    WfmTimeClockRecentActivityListSummaryComponent,
    WfmTimeClockTitleComponent,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page' },
  template: `
    @switch (section()) {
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
            @if (shouldRequireLocation()) {
              <pxa-require-location [forFeature]="'mobile.home.timeClock' | transloco" />
            }
          </div>
          <wfm-time-clock-recent-activity-list-summary />
        </pxa-hub>
      }
    }
  `,
})
export class TimeClockPage {
  private readonly store = inject(Store);
  private readonly refreshes = inject(RefreshCompletion);
  private readonly modals = inject(ModalController);
  private readonly overlays = inject(OverlayOpener);
  private readonly flags = inject(FeatureFlagsService);

  private readonly hasSelmo = toSignal(this.flags.isOn(flag.SELMO_MYSELF_MOBILE_CLOCK_VIEW));
  private readonly hasTavro = toSignal(this.flags.isOn(flag.TAVRO_MYSELF_PUNCH_VIEW));
  private readonly hasWfm = toSignal(this.flags.isOn(flag.WFM_MYSELF_MOBILE_CLOCK_VIEW));
  protected readonly section = computed(() => {
    if (this.hasSelmo()) return 'selmo';
    return this.hasTavro() ? 'tavro' : this.hasWfm() ? 'wfm' : null;
  });

  /** A punch of Tavro counts with its place only; the workforce product asks for it where the company wants it. */
  private readonly wfmEnforcement = this.store.selectSignal(getWfmTimeClockGeofenceEnforcementData);
  private readonly isPlaceWanted = computed(
    () => !!this.hasTavro() || (!!this.hasWfm() && isEnforced(this.wfmEnforcement()?.geofenceEnforcement)),
  );
  private readonly isPlaceMissing = this.store.selectSignal(getGeolocationShowRequirementSplash);
  protected readonly shouldRequireLocation = computed(() => this.isPlaceWanted() && this.isPlaceMissing());
  private readonly isOnScreen = signal(false);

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
    // the place of somebody who looks at something else is nobody's business
    const isWatched = computed(() => this.isOnScreen() && this.isPlaceWanted());
    let wasWatched = false;
    effect(() => {
      const starts = isWatched();
      if (starts === wasWatched) return;
      wasWatched = starts;
      const payload = { forFeatureToken: 'mobile.home.timeClock' };
      untracked(() => this.store.dispatch(starts ? StartGeolocationForFeature({ payload }) : StopGeolocation()));
    });
  }

  ionViewWillEnter(): void {
    this.isOnScreen.set(true);
  }
  /** Only now does the address belong to this page. */
  ionViewDidEnter(): void {
    const payload = { wfm: !!this.hasWfm(), selmo: !!this.hasSelmo(), tavro: !!this.hasTavro() };
    this.store.dispatch(AddTimeProductsTrackingUrlParams({ payload }));
  }
  ionViewDidLeave(): void {
    this.isOnScreen.set(false);
  }

  protected refresh(event: RefresherEvent): void {
    this.refreshes.run(event, TavroTimeClockUserActions.pullToRefresh(), {
      success: [TavroTimeClockPageActions.refreshComplete],
      failure: [],
    });
  }

  private openTransfer(): Promise<void> {
    return this.overlays.open(async () => {
      const { TavroTransferFormComponent } = await import('../tavro/tavro-transfer-form.component');
      return this.modals.create({ component: TavroTransferFormComponent, cssClass: 'lum-form' });
    });
  }
}
