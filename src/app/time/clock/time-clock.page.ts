import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { Store } from '@ngrx/store';
import { PageTitleService } from '../../core/browser/page-title.service';
import {
  StartGeolocationForFeature,
  geolocationActions,
  getGeolocationShowRequirementSplash,
} from '../../core/location/geolocation.store';
import { ModalController } from '../../core/overlays/modal-controller';
import { OverlayOpener } from '../../core/overlays/overlay-opener.service';
import { RefresherEvent } from '../../ui-kit/hub/hub.component';
import { RefreshCompletion } from '../../ui-kit/hub/refresh-completion.service';
import { RequireLocationComponent } from '../../ui-kit/location/require-location.component';
import { PageAction } from '../../ui-kit/page-action/page-action';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { TavroTimeClockDisplayHeaderComponent } from '../tavro/tavro-display-header.component';
import { TavroRecentActivityListComponent } from '../tavro/tavro-recent-activity';
import { ClockProducts } from './clock-products';
import { TimeClockPageActions, TimeClockUserActions } from './time-clock-page.actions';

/** Where people punch in and out. A punch counts with its place only, so the place is asked for first. */
@Component({
  selector: 'pxa-time-clock',
  imports: [
    RequireLocationComponent,
    TavroRecentActivityListComponent,
    TavroTimeClockDisplayHeaderComponent,
    UiKitSharedModule,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page' },
  template: `
    @switch (clock()) {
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
  /** Every product that the user has may ask for the place, also one whose clock isn't on show. */
  private readonly isPlaceNeeded = computed(() => this.enabledClocks().includes('tavro'));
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

  ionViewWillEnter(): void {
    this.store.dispatch(StartGeolocationForFeature({ payload: { forFeatureToken: 'mobile.home.timeClock' } }));
  }
  /** The place of somebody who looks at something else is nobody's business. */
  ionViewDidLeave(): void {
    this.store.dispatch(geolocationActions.stop());
  }

  protected refresh(event: RefresherEvent): void {
    this.refreshes.run(event, TimeClockUserActions.pullToRefresh(), {
      success: [TimeClockPageActions.refreshComplete],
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
