/*
 * Lists the recipes in two groups and opens the one chosen. `open` receives its key: a page or
 * form goes to the child page with the key as a parameter, while the filter chips open as a modal
 * over the list.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { NavigationService } from '../../core/navigation/navigation.service';
import { OverlayOpener } from '../../core/overlays/overlay-opener.service';
import { DemoListComponent } from '../demo-list.component';
import { RECIPES_PLAYGROUND_CHILD_PAGE } from '../playground.pages';
import { FILTER_CHIPS, FORM_RECIPES, MODAL_RECIPES, PAGE_RECIPES } from './recipes';

@Component({
  selector: 'pxa-recipes-playground-page',
  imports: [DemoListComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page no-auth-page' },
  template: `
    <pxa-demo-list
      heading="Recipes"
      description="How forms and pages are made: start from the one that comes closest."
      [groups]="groups"
      (chosen)="open($event)"
    />
  `,
})
export class RecipesPlaygroundPage {
  private readonly navigation = inject(NavigationService);
  private readonly overlays = inject(OverlayOpener);

  /**
   * The spread merges pages and modals into one record, so a key used in both would keep only the
   * modal's entry.
   */
  protected readonly groups = [
    { title: 'Pages', demos: { ...PAGE_RECIPES, ...MODAL_RECIPES } },
    { title: 'Forms', demos: FORM_RECIPES },
  ];

  protected open(recipe: string): void {
    // The filter chips have to branch off here, since the routes are built from page and form
    // recipes alone.
    if (recipe !== FILTER_CHIPS) return this.navigation.forward(RECIPES_PLAYGROUND_CHILD_PAGE, { params: { recipe } });
    void this.overlays.openModal(async () => ({
      component: await MODAL_RECIPES[FILTER_CHIPS].load(),
      cssClass: 'lum-filter',
    }));
  }
}
