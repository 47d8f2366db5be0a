/*
 * Once the access check hands the user's id to start, two live queries and the person's settings
 * are asked for side by side. The template is built from signals over the two answers: cards from
 * the first, topics from the second, so each can fail and be asked again without the other. Topic
 * ids travel along to the pages that are opened from here. The settings lead to a pledge dialog,
 * which waits for open overlays and, if the page is no longer shown by then, for the next time the
 * page is entered.
 */
import { ChangeDetectionStrategy, Component, DestroyRef, computed, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { PageTitleService } from '../../../core/browser/page-title.service';
import { NavigationService } from '../../../core/navigation/navigation.service';
import { shownPage } from '../../../core/navigation/shown-page';
import { ModalController, allClosed } from '../../../core/overlays/modal-controller';
import { PageAction } from '../../../ui-kit/page-action/page-action';
import { UiKitSharedModule } from '../../../ui-kit/ui-kit.module';
import { LiveQuery } from '../../performance/live-query';
import { performanceAccess } from '../../performance/performance-access';
import { feedbackPermissionsConfig } from '../../performance/performance-permission.service';
import { FeedbackCardCarouselComponent } from './feedback-card-carousel.component';
import { FeedbackCards } from './feedback-cards.service';
import { FeedbackDialogs } from '../shared/feedback-dialogs.service';
import { FeedbackTexts } from '../shared/feedback-texts.service';
import { FeedbackTopicModel } from '../shared/feedback-topic.model';
import { FEEDBACK_ATTENTION, FEEDBACK_TOPICS } from '../shared/feedback.documents';
import { FEEDBACK_ATTENTION_PAGE } from '../feedback.pages';
import { PerformancePersonSettingsService } from '../shared/performance-person-settings.service';
import { SelectFeedbackTopicListComponent } from '../topics/select-feedback-topic-list.component';
import { topicIdsParam } from '../shared/topic-ids';

/**
 * Used twice: as the page size that is asked for and as the cap on what is shown.
 */
const SHOWN_CARDS = 5;

/** What is new about feedback, and what the user can ask it on. */
@Component({
  selector: 'pxa-feedback-about-me-hub',
  imports: [FeedbackCardCarouselComponent, IonContent, SelectFeedbackTopicListComponent, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page' },
  template: `
    <pxa-app-bar
      defaultHref="/home"
      data-automation="feedback-about-me-hub-title"
      [pageTitle]="'mobile.perf.feedback' | transloco"
    />
    <ion-content class="lum-list">
      <ng-container *pxaLoaded="access.me(); retry: access.check">
        @if (isLoading()) {
          <pxa-list-spinner rows="6" />
        } @else {
          @if (attention.answer().value; as found) {
            @if (totalCards() > 0) {
              <pxa-section-heading
                [label]="'mobile.perf.feedback.whatNeedsAttention' | transloco"
                [actions]="seeAllAction()"
              />
              <pxa-card-carousel [cards]="cards()" (cardClicked)="goToFeedback($event.index)" />
              @if (cards().length === 0) {
                <p>{{ 'mobile.perf.feedback.nothingNeedsAttention' | transloco }}</p>
              }
            }
          } @else {
            <pxa-section-heading [label]="'mobile.perf.feedback.whatNeedsAttention' | transloco" />
            <pxa-list-placeholder showRetry [error]="attention.answer().error" (retry)="askAttention()" />
          }
          @if (!topics.answer().value) {
            <pxa-section-heading [label]="'mobile.perf.feedback.types' | transloco" />
          }
          <select-feedback-topic-list
            *pxaLoaded="topics.answer(); retry: askTopics; let list"
            [feedbackTopicList]="list"
          />
        }
      </ng-container>
    </ion-content>
  `,
  styles: `
    p {
      margin: 0;
      padding-inline: var(--orvo_sys_page_side);
    }
  `,
})
export class FeedbackAboutMeHubComponent {
  private readonly navigation = inject(NavigationService);
  private readonly texts = inject(FeedbackTexts);
  private readonly found = inject(FeedbackCards);
  private readonly dialogs = inject(FeedbackDialogs);
  private readonly settings = inject(PerformancePersonSettingsService);
  private readonly modals = inject(ModalController);
  private readonly isShown = shownPage();
  private readonly destroyed = inject(DestroyRef);
  /** The user has left before the pledge could be asked for. */
  private owedPledge?: () => Promise<void>;

  /**
   * A reply without the field becomes an empty object, which is truthy: the template then shows no
   * section at all, instead of the placeholder with its retry.
   */
  protected readonly attention = new LiveQuery(FEEDBACK_ATTENTION, ({ feedbackAttention }) => feedbackAttention ?? {});
  /**
   * A missing list becomes an empty one, so the topic list and not the error decides what is
   * shown. The texts are handed to each model here, which is why that field has to be initialised
   * earlier.
   */
  protected readonly topics = new LiveQuery(FEEDBACK_TOPICS, ({ feedbackTopics }) =>
    (feedbackTopics ?? []).map((topic) => new FeedbackTopicModel(topic, this.texts)),
  );
  protected readonly access = performanceAccess(feedbackPermissionsConfig, 'Feedback', (me) => this.start(me));
  /** Each question once: what is there stays while it is asked again. */
  protected readonly isLoading = computed(() =>
    [this.attention.answer(), this.topics.answer()].some(({ value, loading }) => value === null && loading),
  );
  /**
   * Can be shorter than the answer, since items without a feedback record yield no card. If none
   * of them yields one while the total is above 0, the template says in words that nothing needs
   * attention.
   */
  protected readonly cards = computed(() =>
    this.found.of(this.attention.answer().value?.items ?? []).slice(0, SHOWN_CARDS),
  );
  /**
   * Comes from the paging data and not from the cards: with 12 items waiting, 5 are shown and the
   * link to all of them says 12. Without paging data it is 0, which hides the section.
   */
  protected readonly totalCards = computed(() => this.attention.answer().value?.page?.totalElements ?? 0);
  /**
   * Empty until the topics have come, and also if asking for them has failed. Navigation doesn't
   * wait for them.
   */
  private readonly topicIds = computed(() => (this.topics.answer().value ?? []).map(({ id }) => id));
  /**
   * Computed, so that the count in the label follows each new answer.
   */
  protected readonly seeAllAction = computed((): readonly PageAction[] => [
    {
      label: {
        value: this.texts.translate('mobile.perf.feedback.seeAllFeedback', { count: this.totalCards() }),
      },
      daKey: 'feedback-what-needs-attention-see-all',
      isPrimary: true,
      // An arrow function, because the heading calls it detached from the page.
      handler: () => this.seeAll(),
    },
  ]);

  constructor() {
    inject(PageTitleService).setTitleByKey('mobile.perf.feedback');
  }

  /**
   * Ionic keeps pages alive in its stack and calls this each time one comes into view, which the
   * constructor wouldn't notice. Does nothing unless a pledge is owed.
   */
  ionViewDidEnter(): void {
    void this.owedPledge?.();
  }

  /**
   * A property with an arrow function, like its sibling below: the template hands askTopics over
   * as a value for the retry, and a plain method would lose its this there.
   */
  protected readonly askAttention = (): void => this.attention.ask({ page: 0, size: SHOWN_CARDS });
  protected readonly askTopics = (): void => this.topics.ask({});

  /**
   * The carousel knows only the texts of a card, so its index is used to find the full one with
   * its ids. An index that no longer exists, because the cards changed meanwhile, opens nothing.
   */
  protected goToFeedback(index: number): void {
    const card = this.cards()[index];
    if (card) this.found.open(card, this.topicIds());
  }
  protected seeAll(): void {
    this.navigation.forward(FEEDBACK_ATTENTION_PAGE, { queryParams: topicIdsParam(this.topicIds()) });
  }

  /**
   * Nothing here waits for anything else: the settings may arrive before or after the lists.
   * Leaving the page for good ends the wait for them.
   */
  private start(currentUserId: string): void {
    this.askAttention();
    this.askTopics();
    this.settings
      .getPersonFeedbackSettingsById(currentUserId)
      .pipe(takeUntilDestroyed(this.destroyed))
      .subscribe({
        // Missing settings count like an unconfirmed pledge. A reply of {} therefore asks, and
        // passes false to tell the dialog that no settings are stored under an id yet.
        next: ({ id, feedbackSettings }) => {
          if (!feedbackSettings?.confirmedPledge) void this.askForPledge(currentUserId, !!id);
        },
        // whether the user has agreed nobody knows: they aren't asked twice
        error: () => undefined,
      });
  }

  /** Whoever declines is led home: that mustn't happen over an answer that they have begun. */
  private async askForPledge(currentUserId: string, personSettingsExist: boolean): Promise<void> {
    // Cleared before the wait: entering the page again while overlays are still open would
    // otherwise start a second request for the same pledge.
    this.owedPledge = undefined;
    // The order matters: the user can leave while an overlay is open, so whether the page is shown
    // is looked up only after the wait. If it isn't, the whole method is kept for later, so that
    // the next entry waits for overlays again too.
    await allClosed(this.modals);
    if (this.isShown()) this.dialogs.askForPledge(currentUserId, personSettingsExist);
    else this.owedPledge = () => this.askForPledge(currentUserId, personSettingsExist);
  }
}
