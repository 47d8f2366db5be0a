/*
 * Lists attention items page by page. The access check triggers the first load through refresh.
 * The list asks for more as it needs them, and the answers of all pages are joined into one row of
 * cards. Choosing a card passes it on to the shared card service, together with the topic ids that
 * this page was given.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { PageTitleService } from '../../../core/browser/page-title.service';
import { UiKitSharedModule } from '../../../ui-kit/ui-kit.module';
import { LivePages } from '../../performance/live-pages';
import { performanceAccess } from '../../performance/performance-access';
import { feedbackPermissionsConfig } from '../../performance/performance-permission.service';
import { FeedbackCardComponent } from './feedback-card.component';
import { AttentionCard, FeedbackCards } from './feedback-cards.service';
import { FEEDBACK_ATTENTION } from '../shared/feedback.documents';
import { availableTopicIds } from '../shared/topic-ids';

/**
 * Larger than on the hub, as this list fills the page and goes on loading.
 */
const PAGE_SIZE = 20;

/** All that needs the user's attention. */
@Component({
  selector: 'pxa-feedback-attention',
  imports: [FeedbackCardComponent, IonContent, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page' },
  template: `
    <pxa-app-bar
      defaultHref="/home"
      data-automation="feedback-attention-title"
      [pageTitle]="'mobile.perf.feedback.allFeedback' | transloco"
    />
    <ion-content class="lum-list">
      <pxa-infinite-list
        *pxaLoaded="access.me(); retry: access.check"
        lblEmptyToken="mobile.search.noResultsMessage"
        lblErrorToken="mobile.core.error"
        [items]="cards()"
        [loading]="found.loading()"
        [hasMore]="found.hasMore()"
        [error]="found.error()"
        (loadMore)="loadNextPage()"
        (reload)="refresh()"
        (refreshData)="refresh()"
      >
        <ul pxaRows>
          @for (card of cards(); track card.id) {
            <li>
              <button
                type="button"
                [attr.data-automation]="'feedback-attention-card-' + $index"
                (click)="selectCard(card)"
              >
                <pxa-card [contents]="card" />
              </button>
            </li>
          }
        </ul>
      </pxa-infinite-list>
    </ion-content>
  `,
  styles: `
    button {
      width: 100%;
      padding: 0;
      border: 0;
      background: none;
      cursor: pointer;
    }
    button:focus-visible {
      outline-offset: -2px;
    }
  `,
})
export class FeedbackAttentionComponent {
  private readonly contents = inject(FeedbackCards);
  /**
   * A function that is called at the moment of choosing, not a list that is fixed when the page is
   * created.
   */
  private readonly topicIds = availableTopicIds();

  /**
   * A reply without the field becomes an empty object, so a page can lack items without breaking
   * what reads it.
   */
  protected readonly found = new LivePages(FEEDBACK_ATTENTION, ({ feedbackAttention }) => feedbackAttention ?? {});
  protected readonly access = performanceAccess(feedbackPermissionsConfig, 'Feedback', () => this.refresh());
  /**
   * Pages are joined in the order of the answers. One that has no value yet, or no items, adds
   * nothing, so earlier cards stay while the next page is on its way. The cards are built anew
   * each time, and the template tracks them by id to keep their elements.
   */
  protected readonly cards = computed(() =>
    this.contents.of(this.found.answers().flatMap(({ value }) => value?.items ?? [])),
  );

  constructor() {
    inject(PageTitleService).setTitleByKey('mobile.perf.feedback.allFeedback');
  }

  protected loadNextPage(): void {
    this.found.loadMore();
  }
  /**
   * Serves the first load, the retry after an error and the pull to refresh alike. Only the size
   * is given: which page to ask for is left to LivePages.
   */
  protected refresh(): void {
    this.found.start({ size: PAGE_SIZE });
  }
  /**
   * The cards here are the full ones with their ids, so unlike on the hub no lookup by index is
   * needed.
   */
  protected selectCard(card: AttentionCard): void {
    this.contents.open(card, this.topicIds());
  }
}
