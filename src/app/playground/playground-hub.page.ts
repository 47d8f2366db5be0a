/*
 * Shows one card per section of the playground and, on a click, goes to the page whose id the card
 * holds. The entries are a fixed list. An entry's page id serves as the key of the template's
 * loop, as part of the automation attributes and as the argument of goToPage.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { PageTitleService } from '../core/browser/page-title.service';
import { NavigationService } from '../core/navigation/navigation.service';
import { UiKitSharedModule } from '../ui-kit/ui-kit.module';
import { COMPONENTS_PLAYGROUND_PAGE, FEATURES_PLAYGROUND_PAGE, RECIPES_PLAYGROUND_PAGE } from './playground.pages';

interface PlaygroundEntry {
  readonly title: string;
  readonly subtitle?: string;
  /**
   * A page id such as 'ComponentsPlaygroundPage', not a route. It has to be unique among the
   * entries, since the loop tracks by it.
   */
  readonly page: string;
  /**
   * Goes into a CSS url() without quotes, so a path with spaces or parentheses would lose the
   * picture.
   */
  readonly image: string;
}

/**
 * The picture's width is (100% - 14rem) * 999, held between 0 and 6rem, which works as a switch.
 * On a card of 320px with a root font of 16px, 14rem is 224px and the picture gets its full 6rem;
 * with a root font of 24px, 14rem is 336px, the result is negative and the picture vanishes.
 */
@Component({
  selector: 'pxa-playground-hub-page',
  imports: [UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page no-auth-page' },
  template: `
    <pxa-app-bar defaultHref="/home" pageTitle="Playground" />
    <pxa-hub-legacy>
      <pxa-hub-primary class="ion-padding">
        <h2>Welcome to the Playground</h2>
        <p>This is where we showcase all the latest and greatest stuff we've been working on!</p>
      </pxa-hub-primary>
      <pxa-hub-secondary>
        <orvo-grid-container>
          <orvo-grid wrap="wrap">
            @for (entry of playgrounds; track entry.page) {
              <orvo-card
                class="orvo-col-lg-12 orvo-col-md-8 orvo-col-sm-4"
                role="button"
                [attr.data-automation]="'card-' + entry.page"
                [style.background-image]="'url(' + entry.image + ')'"
                (click)="goToPage(entry.page)"
              >
                <orvo-card-header
                  [attr.data-automation]="'card-header-' + entry.page"
                  [cardTitle]="entry.title"
                  [subtitle]="entry.subtitle"
                />
              </orvo-card>
            }
          </orvo-grid>
        </orvo-grid-container>
      </pxa-hub-secondary>
    </pxa-hub-legacy>
  `,
  styles: `
    /* no picture where large letters need its room */
    orvo-card {
      min-height: 8rem;
      background: var(--orvo_sys_color_surface) right var(--orvo_sys_space_l) center /
        clamp(0px, (100% - 14rem) * 999, 6rem) no-repeat;
    }
  `,
})
export class PlaygroundHubPage {
  private readonly navigation = inject(NavigationService);

  protected readonly playgrounds: readonly PlaygroundEntry[] = [
    {
      title: 'Components',
      page: COMPONENTS_PLAYGROUND_PAGE,
      image: './assets/images/home-icons/benefits-lg.svg',
    },
    {
      title: 'Features & Services',
      page: FEATURES_PLAYGROUND_PAGE,
      image: './assets/images/home-icons/settings-lg.svg',
    },
    {
      title: 'Recipes',
      subtitle: 'Under Construction',
      page: RECIPES_PLAYGROUND_PAGE,
      image: './assets/images/home-icons/notes-lg.svg',
    },
  ];

  constructor() {
    inject(PageTitleService).setTitle('Playground');
  }

  protected goToPage(page: string): void {
    this.navigation.forward(page);
  }
}
