/*
 * Shows what the store knows about the device's location and offers buttons to ask for permission,
 * forget it, open the settings or visit the usage page. The page keeps no location state: it reads
 * through store signals and changes things by dispatching actions. It asks for geolocation to
 * start when it is created, while stopping is left to the section's effects, which watch the
 * address.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Store } from '@ngrx/store';
import { filter, take } from 'rxjs';
import { AppOpenNativeSettings } from '../../core/app-state';
import {
  ClearSoftPermission,
  PresentSoftPermissionAsk,
  StartGeolocationForFeature,
  getGeolocationAccuracy,
  getGeolocationHasSeenNativePermissionAsk,
  getGeolocationHasSeenSoftPermissionAsk,
  getGeolocationIsWatching,
  getGeolocationLatitude,
  getGeolocationLocationMode,
  getGeolocationLongitude,
  getGeolocationNativePermission,
  getGeolocationShowRequirementSplash,
  getGeolocationTimestamp,
} from '../../core/location/geolocation.store';
import { NavigationService } from '../../core/navigation/navigation.service';
import { runsInNativeShell } from '../../platform/provide-platform';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { GEOLOCATION_DEMO_PAGE } from '../playground.pages';
import { LOCATION_FEATURE } from './features-playground.effects';

/** What is known of the device's place, and what leads to more. */
@Component({
  selector: 'pxa-geolocation-feature-page',
  imports: [UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <div class="column">
      <orvo-card nonActionable>
        <orvo-card-content>
          <dl>
            @for (value of values; track value.name) {
              <dt>{{ value.name }}</dt>
              <dd>{{ value.of() ?? '–' }}</dd>
            }
          </dl>
        </orvo-card-content>
      </orvo-card>
      <orvo-button expand (click)="openSoftPermissionModal()">Ask for permission</orvo-button>
      <orvo-button expand emphasis="mid" (click)="goToDemoUsage()">See it in use</orvo-button>
      <orvo-button expand emphasis="mid" (click)="openLocationSettings()">Open location settings</orvo-button>
      <orvo-button expand emphasis="mid" (click)="clearSoftPermission()">Forget the permission</orvo-button>
    </div>
  `,
  styles: `
    .column {
      display: grid;
      gap: var(--orvo_sys_space_m);
      max-width: var(--orvo_sys_width_form);
      margin-inline: auto;
    }
    dl {
      display: grid;
      grid-template-columns: minmax(0, auto) minmax(min-content, 1fr);
      gap: var(--orvo_sys_space_xs) var(--orvo_sys_space_l);
      margin: 0;
    }
    dt {
      overflow-wrap: anywhere;
    }
    dd {
      margin: 0;
      text-align: end;
    }
  `,
})
export class GeolocationFeaturePage {
  private readonly store = inject(Store);
  private readonly navigation = inject(NavigationService);
  /**
   * Settled once, when the page is created.
   */
  private readonly isNative = runsInNativeShell();

  /**
   * Each entry pairs a caption, which is also the track key, with a signal that the template
   * calls. Only null and undefined show as a dash: a latitude of 0 prints as 0, and false prints
   * as false.
   */
  protected readonly values = [
    { name: 'hasSeenSoftPermissionAsk', of: this.store.selectSignal(getGeolocationHasSeenSoftPermissionAsk) },
    { name: 'hasSeenNativePermissionAsk', of: this.store.selectSignal(getGeolocationHasSeenNativePermissionAsk) },
    { name: 'nativePermission', of: this.store.selectSignal(getGeolocationNativePermission) },
    { name: 'locationMode', of: this.store.selectSignal(getGeolocationLocationMode) },
    { name: 'longitude', of: this.store.selectSignal(getGeolocationLongitude) },
    { name: 'latitude', of: this.store.selectSignal(getGeolocationLatitude) },
    { name: 'accuracy', of: this.store.selectSignal(getGeolocationAccuracy) },
    { name: 'timestamp', of: this.store.selectSignal(getGeolocationTimestamp) },
    { name: 'shouldRequireLocation', of: this.store.selectSignal(getGeolocationShowRequirementSplash) },
  ];

  /**
   * The store emits the present state at once, so an idle geolocation is started right away; if
   * one is already running, the start waits until it first turns idle. With take(1), the states
   * true, false, true, false give one start, at the first false, and a later stop is not undone
   * from here. takeUntilDestroyed has no argument and so has to be called in an injection context
   * such as this constructor; it ends the wait if the page goes first.
   */
  constructor() {
    this.store
      .select(getGeolocationIsWatching)
      .pipe(
        filter((isWatching) => !isWatching),
        take(1),
        takeUntilDestroyed(),
      )
      .subscribe(() => this.store.dispatch(StartGeolocationForFeature(LOCATION_FEATURE)));
  }

  /**
   * Passes the same feature as the start in the constructor, so the question and the watching are
   * on behalf of one feature.
   */
  protected openSoftPermissionModal(): void {
    this.store.dispatch(PresentSoftPermissionAsk(LOCATION_FEATURE));
  }

  /** A browser has none that a page may open. */
  protected openLocationSettings(): void {
    // In a browser the button stays visible, but a click dispatches nothing.
    if (this.isNative) this.store.dispatch(AppOpenNativeSettings());
  }

  /**
   * Carries no feature, unlike the question and the start.
   */
  protected clearSoftPermission(): void {
    this.store.dispatch(ClearSoftPermission());
  }

  /**
   * Goes by page rather than by demo key, because the usage page is not among FEATURE_DEMOS.
   */
  protected goToDemoUsage(): void {
    this.navigation.forward(GEOLOCATION_DEMO_PAGE);
  }
}
