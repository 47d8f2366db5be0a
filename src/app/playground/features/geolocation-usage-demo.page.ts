/*
 * Shows a feature that keeps its action back while the store says that a location is required. One
 * signal decides both whether the primary area is expanded and whether the request or the button
 * stands in it, so the two cannot disagree. The page only reads: the start that it depends on is
 * dispatched by the section's effects when its address is reached.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { PageTitleService } from '../../core/browser/page-title.service';
import { getGeolocationShowRequirementSplash } from '../../core/location/geolocation.store';
import { RequireLocationComponent } from '../../ui-kit/location/require-location.component';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { LOCATION_FEATURE } from './features-playground.effects';

/** How a feature waits for the place that it needs. */
@Component({
  selector: 'pxa-geolocation-usage-demo-page',
  imports: [RequireLocationComponent, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page no-auth-page' },
  template: `
    <pxa-app-bar defaultHref="/playground/features" pageTitle="Geolocation Sample usage" />
    <pxa-hub-legacy [expandPrimary]="locationRequired()">
      <pxa-hub-primary class="ion-padding">
        <h2>Cool Feature</h2>
        <p>This is a cool feature users can interact with but requires geolocation data.</p>
        @if (locationRequired()) {
          <pxa-require-location [forFeature]="feature | transloco" />
        } @else {
          <orvo-button>Use it here</orvo-button>
        }
      </pxa-hub-primary>
      <pxa-hub-secondary class="ion-padding">
        <h3>Content</h3>
        <orvo-card nonActionable>
          <orvo-card-content
            >This content will only appear once we've resolved the Location requirement</orvo-card-content
          >
        </orvo-card>
      </pxa-hub-secondary>
    </pxa-hub-legacy>
  `,
})
export class GeolocationUsageDemoPage {
  /**
   * Serves as a translation key in the template. It is taken from the payload of the start action,
   * so the feature named to the user is the one that asks.
   */
  protected readonly feature = LOCATION_FEATURE.payload.forFeatureToken;
  /**
   * If the store requires a location again later, the button gives way to the request once more.
   */
  protected readonly locationRequired = inject(Store).selectSignal(getGeolocationShowRequirementSplash);

  constructor() {
    // The app bar has the same text as a literal of its own, so a new title has to be entered in
    // both places.
    inject(PageTitleService).setTitle('Geolocation Sample usage');
  }
}
