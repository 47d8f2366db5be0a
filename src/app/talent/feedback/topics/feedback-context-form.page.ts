/*
 * Lets the user choose the skill or project that a topic is to be about, by searching those asked
 * about before or by typing a new name. The callback given to performanceAccess asks for the topic
 * and for the summaries, and the topic's type then decides the wording. The typed name, kept in
 * one signal, drives the search, the button for a new name and the length check. A listed name
 * leads on to its own page, while a new one opens the topic's dialog with that name as the
 * context.
 */
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { PageTitleService } from '../../../core/browser/page-title.service';
import { NavigationService } from '../../../core/navigation/navigation.service';
import { Keyboard } from '../../../platform';
import { UiKitSharedModule } from '../../../ui-kit/ui-kit.module';
import { TimeDisplayService } from '../../performance/time-display.service';
import { LivePages } from '../../performance/live-pages';
import { LiveQuery } from '../../performance/live-query';
import { performanceAccess } from '../../performance/performance-access';
import { feedbackPermissionsConfig } from '../../performance/performance-permission.service';
import { FeedbackDialogs } from '../shared/feedback-dialogs.service';
import { FeedbackTexts } from '../shared/feedback-texts.service';
import { FeedbackTopicModel } from '../shared/feedback-topic.model';
import { FeedbackEntityType } from '../shared/feedback.codes';
import { FEEDBACK_TOPIC, TOPIC_CONTEXT_SUMMARIES, TopicContextSummary } from '../shared/feedback.documents';
import { TOPIC_FEEDBACK_DETAILS_LIST_PAGE } from '../feedback.pages';
import { foundRecord } from '../shared/found-record';
import { availableTopicIds, topicIdsParam } from '../shared/topic-ids';
import { SKILL_TOPIC, contextFor } from './topic-type';

/**
 * A text, like the page numbers that found makes with String.
 */
const PAGE_SIZE = '25';
const LONGEST_NAME = 100;

/** On which skill or in which project: one that was asked about before, or another. */
@Component({
  selector: 'pxa-feedback-context-form',
  imports: [IonButton, IonContent, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page' },
  template: `
    <pxa-app-bar
      defaultHref="/feedback-about-me"
      [attr.data-automation]="'feedback-card-' + topicId"
      [pageTitle]="title()"
    />
    <ion-content class="lum-list">
      <ng-container *pxaLoaded="access.me(); retry: access.check">
        <ng-container *pxaLoaded="topic(); retry: askTopic">
          <pxa-search-bar
            [query]="currentContextSearch()"
            [placeHolderKey]="buildTopicI18NKey('promptContextName')"
            [filterEnabled]="false"
            (inputChanged)="onContextSearchChange($event)"
            (keydown.enter)="hideKeyboard()"
          />
          @if (showCreateContextButton()) {
            <div class="create">
              <ion-button
                fill="outline"
                shape="round"
                data-automation="ask-about-context"
                [disabled]="isInputInvalid()"
                (click)="navigateToTopicDetails()"
                >{{
                  (isSkill() ? 'mobile.perf.feedback.askAboutSkill' : 'mobile.perf.feedback.askAboutProject')
                    | transloco: { name: currentContextSearch() }
                }}</ion-button
              >
              @if (isInputInvalid()) {
                <p role="alert">{{ 'mobile.perf.feedback.nameTooLong' | transloco: { max: longestName } }}</p>
              }
            </div>
          }
          @if (contextList().length > 0) {
            <pxa-section-heading [label]="texts.translate(buildTopicI18NKey('contextListTitle'))" />
          }
          <pxa-infinite-list
            lblErrorToken="mobile.core.error"
            [lblEmptyToken]="
              currentContextSearch() ? 'mobile.search.noResultsMessage' : 'mobile.perf.feedback.noContexts'
            "
            [items]="contextList()"
            [loading]="found.loading()"
            [hasMore]="found.hasMore()"
            [error]="found.error()"
            (loadMore)="loadNextPage()"
            (reload)="searchRefresh()"
            (refreshData)="searchRefresh()"
          >
            <ul pxaRows>
              @for (summary of contextList(); track summary.context) {
                <li>
                  <button pxaRow type="button" data-automation="feedback-context" (click)="selectContext(summary)">
                    {{ nameOf(summary) }}
                    <span rowValue>{{ times.getEventTimeDiff(summary.latestCreatedAt) }}</span>
                    <span rowLine>{{ timesOf(summary) }}</span>
                  </button>
                </li>
              }
            </ul>
          </pxa-infinite-list>
        </ng-container>
      </ng-container>
    </ion-content>
  `,
  styles: `
    .create {
      padding: var(--orvo_sys_space_s) var(--orvo_sys_page_side);
    }
    ion-button {
      max-width: 100%;
      white-space: normal;
      overflow-wrap: anywhere;
    }
    p {
      margin: var(--orvo_sys_space_xs) 0 0;
      color: var(--orvo_sys_color_important);
      font: var(--orvo_sys_type_small);
    }
  `,
})
export class FeedbackContextFormPage {
  private readonly navigation = inject(NavigationService);
  private readonly dialogs = inject(FeedbackDialogs);
  private readonly keyboard = inject(Keyboard);
  private readonly topicIds = availableTopicIds();
  protected readonly texts = inject(FeedbackTexts);
  protected readonly times = inject(TimeDisplayService);
  protected readonly topicId = inject(ActivatedRoute).snapshot.paramMap.get('topicId') ?? '';
  /**
   * A template sees only the members of its class, so the constant is handed on for the message
   * about a name that is too long.
   */
  protected readonly longestName = LONGEST_NAME;

  /**
   * Null stands for an answer that holds no topic, which foundRecord below tells apart from no
   * answer yet.
   */
  private readonly query = new LiveQuery(FEEDBACK_TOPIC, ({ feedbackTopic }) =>
    feedbackTopic ? new FeedbackTopicModel(feedbackTopic, this.texts) : null,
  );
  /**
   * A null that has been answered, with no loading or error left, becomes an error with status
   * 404. The template then has an error to show with its retry, instead of an empty value.
   */
  protected readonly topic = computed(() => foundRecord(this.query.answer()));
  // the service wants its page numbers as texts
  protected readonly found = new LivePages(
    TOPIC_CONTEXT_SUMMARIES,
    ({ topicContextSummariesBySubjectId }) => topicContextSummariesBySubjectId ?? {},
    String,
  );
  /**
   * The summaries don't wait for the topic. The callback has to run after construction: it uses
   * askTopic, currentContextSearch and access itself, which are set only from here on.
   */
  protected readonly access = performanceAccess(feedbackPermissionsConfig, 'Feedback', () => {
    this.askTopic();
    this.searchRefresh();
  });

  /**
   * Undefined until the topic has come, and also when it is missing.
   */
  private readonly topicType = computed(() => this.topic().value?.type);
  /**
   * Whatever isn't the skill type counts as a project, even a topic that hasn't come yet. Texts
   * that can show before the topic have to look at topicType first, as the title does.
   */
  protected readonly isSkill = computed(() => this.topicType() === SKILL_TOPIC);
  /**
   * The bar stands outside the part that waits for the topic. Without the check for a type it
   * would read as a project's title until the topic came.
   */
  protected readonly title = computed(() =>
    this.texts.translate(this.topicType() ? this.buildTopicI18NKey('myFeedbackType') : 'mobile.perf.feedback'),
  );
  /**
   * Set only by onContextSearchChange, and so always trimmed. Empty means that no name is searched
   * for: the button is hidden, and an empty list gets the text for no contexts rather than the one
   * for no results.
   */
  protected readonly currentContextSearch = signal('');
  protected readonly contextList = computed(() => this.found.answers().flatMap(({ value }) => value?.summaries ?? []));
  /** A name that was asked about already is in the list. */
  protected readonly showCreateContextButton = computed(() => {
    // Case doesn't count, but the whole name must match: 'java' hides the button beside an entry
    // 'Java', while 'Java' beside 'JavaScript' keeps it. Only the entries loaded so far are
    // compared, so the button can go when an answer arrives.
    const name = this.currentContextSearch().toLowerCase();
    return !!name && !this.contextList().some(({ context }) => context.toLowerCase() === name);
  });
  /**
   * The limit itself is allowed: a length of 100 passes and 101 doesn't. Length counts UTF-16
   * units, so one emoji can take two.
   */
  protected readonly isInputInvalid = computed(() => this.currentContextSearch().length > LONGEST_NAME);

  constructor() {
    inject(PageTitleService).setTitleByKey('mobile.perf.feedback');
  }

  /**
   * An arrow function, because the template hands it over uncalled as the retry, where a plain
   * method would lose its this.
   */
  protected readonly askTopic = (): void => this.query.ask({ id: this.topicId });

  protected onContextSearchChange(event: Event): void {
    const name = ((event.target as HTMLInputElement).value ?? '').trim();
    // Spaces at the ends are no change: 'Java ' after 'Java' stops here, and the list stays
    // without another request.
    if (name === this.currentContextSearch()) return;
    // Set before searchRefresh, which reads the name from this signal.
    this.currentContextSearch.set(name);
    // what was found for another name would look like an answer
    this.found.clear();
    this.searchRefresh();
  }
  protected hideKeyboard(): void {
    void this.keyboard.hide();
  }
  protected loadNextPage(): void {
    this.found.loadMore();
  }
  /**
   * The subject is the user's own id from access.me(), so access has to be loaded by now, or the
   * id would be sent empty. The topic needn't be, as its id comes from the address.
   */
  protected searchRefresh(): void {
    this.found.start({
      subjectId: this.access.me().value ?? '',
      subjectType: FeedbackEntityType.PERSON,
      topicId: this.topicId,
      size: PAGE_SIZE,
      searchContext: this.currentContextSearch(),
      exactContextMatch: false,
    });
  }

  protected navigateToTopicDetails(): void {
    // Only the button leads here, and it is disabled for a name over the limit, so the length
    // isn't checked again.
    const context = contextFor(this.topicType(), this.currentContextSearch());
    void this.dialogs.showTopic({ topic: this.topic().value ?? undefined, topicId: this.topicId, context });
  }
  protected selectContext({ context }: TopicContextSummary): void {
    // A version name that is missing or empty gives way to the title, hence || and not ??. The
    // context goes as a query parameter beside the topic ids.
    this.navigation.forward(TOPIC_FEEDBACK_DETAILS_LIST_PAGE, {
      params: { topicId: this.topicId, topicName: this.topic().value?.currentVersion?.name || this.title() },
      queryParams: { ...topicIdsParam(this.topicIds()), context },
    });
  }

  protected buildTopicI18NKey(key: string): string {
    // For a skill 'contextListTitle' becomes 'mobile.perf.feedback.contextListTitle.skill',
    // otherwise it ends in '.project'. A new key needs both endings in the translations.
    return `mobile.perf.feedback.${key}.${this.isSkill() ? 'skill' : 'project'}`;
  }
  protected nameOf({ context }: TopicContextSummary): string {
    const key = this.buildTopicI18NKey('contextCount');
    // Here n carries the name and not a number, and the ending follows the topic type: a skill
    // takes 'contextCount.skill.plural', a project 'contextCount.project.singular'.
    return this.texts.translate(key + (this.isSkill() ? '.plural' : '.singular'), { n: context });
  }
  protected timesOf({ count }: TopicContextSummary): string {
    // Only exactly 1 is singular. A count of 0 takes the plural, and so does a missing one, which
    // is then told as 0.
    const key = `mobile.perf.feedback.askedTimes.${count === 1 ? 'singular' : 'plural'}`;
    return this.texts.translate(key, { n: count ?? 0 });
  }
}
