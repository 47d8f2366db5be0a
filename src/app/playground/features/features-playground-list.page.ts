/*
 * Hands the feature demos to the shared list and opens the one that is chosen. The key that the
 * list emits becomes the `feature` parameter of the child page.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { NavigationService } from '../../core/navigation/navigation.service';
import { DemoListComponent } from '../demo-list.component';
import { FEATURES_PLAYGROUND_CHILD_PAGE } from '../playground.pages';
import { FEATURE_DEMOS } from './feature-demos';

@Component({
  selector: 'pxa-features-playground-list-page',
  imports: [DemoListComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page no-auth-page' },
  template: `
    <pxa-demo-list
      heading="Features & Services Playground"
      description="Feel free to expand on this list to share your with others!"
      [groups]="groups"
      (chosen)="goToFeaturePage($event)"
    />
  `,
})
export class FeaturesPlaygroundListPage {
  private readonly navigation = inject(NavigationService);

  /**
   * A field rather than a literal in the template, so the list gets the same array throughout.
   */
  protected readonly groups = [{ title: 'Features & Services', demos: FEATURE_DEMOS }];

  /**
   * Choosing 'geolocation' passes { feature: 'geolocation' }, the key under which the demo is
   * recorded.
   */
  protected goToFeaturePage(feature: string): void {
    this.navigation.forward(FEATURES_PLAYGROUND_CHILD_PAGE, { params: { feature } });
  }
}
