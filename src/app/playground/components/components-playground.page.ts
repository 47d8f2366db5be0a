/*
 * Shows the two maps of component demos as one page with two groups and opens the demo that the
 * user picks. The list component does the drawing and reports a choice through `chosen`; this page
 * only turns that into a navigation.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { NavigationService } from '../../core/navigation/navigation.service';
import { DemoListComponent } from '../demo-list.component';
import { COMPONENTS_PLAYGROUND_CHILD_PAGE } from '../playground.pages';
import { ELEMENT_DEMOS, WIDGET_DEMOS } from './component-demos';

@Component({
  selector: 'pxa-components-playground-page',
  imports: [DemoListComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page no-auth-page' },
  template: `
    <pxa-demo-list
      defaultHref="/home"
      heading="Components"
      description="The elements of the design system beside those of the platform, and the app's own widgets."
      [groups]="groups"
      (chosen)="goToComponentPage($event)"
    />
  `,
})
export class ComponentsPlaygroundPage {
  private readonly navigation = inject(NavigationService);

  protected readonly groups = [
    { title: 'Elements', demos: ELEMENT_DEMOS },
    { title: 'Widgets', demos: WIDGET_DEMOS },
  ];

  protected goToComponentPage(page: string): void {
    // The chosen string becomes the `page` parameter of one shared child page, so a new demo needs
    // no page constant of its own.
    this.navigation.forward(COMPONENTS_PLAYGROUND_CHILD_PAGE, { params: { page } });
  }
}
