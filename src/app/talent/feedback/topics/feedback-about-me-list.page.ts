/*
 * Lists, page by page, the feedback that the user has asked for on one topic, narrowed to one
 * skill or project when the address names one. The topic is read once from the route, while the
 * context is a signal: when it changes, the entries found are dropped and asked for anew. What is
 * shown flows from found through feedbackList, whose first entry also yields the topic type for
 * the title and for asking again. Picking an entry leads to its responses and passes the offered
 * topic ids along.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { map, skip } from 'rxjs';
import { PageTitleService } from '../../../core/browser/page-title.service';
import { NavigationService } from '../../../core/navigation/navigation.service';
import { UiKitSharedModule } from '../../../ui-kit/ui-kit.module';
import { TimeDisplayService } from '../../performance/time-display.service';
import { LivePages } from '../../performance/live-pages';
import { performanceAccess } from '../../performance/performance-access';
import { feedbackPermissionsConfig } from '../../performance/performance-permission.service';
import { FeedbackDialogs } from '../shared/feedback-dialogs.service';
import { FeedbackTexts } from '../shared/feedback-texts.service';
import { FEEDBACK_BY_TOPIC } from '../shared/feedback.documents';
import { FeedbackModel } from '../shared/feedback.model';
import { FEEDBACK_RESPONSE_DETAILS_PAGE } from '../feedback.pages';
import { PerformanceFeedbackService } from '../shared/performance-feedback.service';
import { contextFor, topicTypeKeyOf } from './topic-type';
import { availableTopicIds, topicIdsParam } from '../shared/topic-ids';

const PAGE_SIZE = 20;

/** All that the user has asked on one topic. */
@Component({
  selector: 'pxa-feedback-about-me-list',
  imports: [IonButton, IonContent, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page' },
  template: `
    <pxa-app-bar [defaultHref]="getPath()" [pageTitle]="title()" />
    <ion-content class="lum-list">
      <ng-container *pxaLoaded="access.me(); retry: access.check">
        @if (feedbackList().length > 0) {
          <div class="ask">
            <ion-button fill="outline" shape="round" data-automation="ask-again" (click)="askAgain()">{{
              'mobile.perf.feedback.askAgain' | transloco
            }}</ion-button>
          </div>
          <pxa-section-heading [label]="'mobile.perf.feedback.recent' | transloco" />
          <ul pxaRows>
            @for (item of feedbackList().slice(0, 1); track item.feedbackId) {
              <li>
                <button pxaRow type="button" data-automation="feedback-recent" (click)="selectFeedback(item)">
                  {{ requestedOf(item) }}
                  <span rowLine>{{ responsesOf(item) }}</span>
                </button>
              </li>
            }
          </ul>
        }
        @if (feedbackList().length !== 1) {
          <pxa-section-heading [label]="'mobile.perf.feedback.previous' | transloco" />
        }
        <pxa-infinite-list
          lblEmptyToken="mobile.search.noResultsMessage"
          lblErrorToken="mobile.core.error"
          [items]="feedbackList()"
          [loading]="found.loading()"
          [hasMore]="found.hasMore()"
          [error]="found.error()"
          (loadMore)="loadNextPage()"
          (reload)="searchRefresh()"
          (refreshData)="searchRefresh()"
        >
          <ul pxaRows>
            @for (item of feedbackList().slice(1); track item.feedbackId) {
              <li>
                <button
                  pxaRow
                  type="button"
                  [attr.data-automation]="'feedback-card-' + $index"
                  (click)="selectFeedback(item)"
                >
                  {{ requestedOf(item) }}
                  <span rowLine>{{ responsesOf(item) }}</span>
                </button>
              </li>
            }
          </ul>
        </pxa-infinite-list>
      </ng-container>
    </ion-content>
  `,
  styles: `
    .ask {
      padding: var(--orvo_sys_space_m) var(--orvo_sys_page_side) 0;
    }
  `,
})
export class FeedbackAboutMeListComponent {
  private readonly texts = inject(FeedbackTexts);
  private readonly times = inject(TimeDisplayService);
  private readonly navigation = inject(NavigationService);
  private readonly dialogs = inject(FeedbackDialogs);
  private readonly feedbackService = inject(PerformanceFeedbackService);
  private readonly route = inject(ActivatedRoute).snapshot;
  /**
   * Taken from the snapshot, so it stays the same for the life of the component, unlike the
   * context below. A route without the parameter gives an empty text.
   */
  private readonly topicId = this.route.paramMap.get('topicId') ?? '';
  /** The skill or project, where the topic is about one. Another may be opened on the same page. */
  private readonly context = toSignal(inject(ActivatedRoute).queryParamMap.pipe(map((query) => query.get('context'))), {
    initialValue: this.route.queryParamMap.get('context'),
  });
  private readonly topicIds = availableTopicIds();

  protected readonly found = new LivePages(FEEDBACK_BY_TOPIC, ({ feedbackByTopic }) => feedbackByTopic ?? {});
  /**
   * The first load is left to this callback: the constructor reacts only to later changes of the
   * context.
   */
  protected readonly access = performanceAccess(feedbackPermissionsConfig, 'Feedback', () => this.searchRefresh());
  /**
   * Flattens the answers in their order; one without a value adds nothing. Nothing is sorted here,
   * yet the template shows entry 0 as the recent one and those from 1 on as the previous ones, so
   * the service's order decides. The infinite list still gets the whole array, so that a single
   * entry isn't taken for an empty result.
   */
  protected readonly feedbackList = computed(() =>
    this.found
      .answers()
      .flatMap(({ value }) => value?.feedback ?? [])
      .map((record) => new FeedbackModel(record, this.texts)),
  );
  /**
   * The entries are all asked for with one topicId, so the first will do. Undefined while the list
   * is empty.
   */
  private readonly topicType = computed(() => this.feedbackList()[0]?.topicVersion?.type);
  /** What it is about, what kind of thing that is, and the topic. */
  protected readonly title = computed(() => {
    const topicTypeKey = topicTypeKeyOf(this.topicType());
    const kind = topicTypeKey && this.texts.translate(topicTypeKey);
    // Empty parts drop out, and the kind is given only beside a context. The context 'Angular',
    // the kind 'Skill' and the topic name 'Growth' make 'Angular · Skill · Growth'; without a
    // context it is just 'Growth', and while no entry has come 'Angular · Growth'.
    return [this.context(), this.context() && kind, this.route.paramMap.get('topicName')].filter(Boolean).join(' · ');
  });

  constructor() {
    inject(PageTitleService).setTitleByKey('mobile.perf.feedback');
    // toObservable gives the present value first, which skip(1) drops. The signal tells only of
    // values that differ, so a change to other query parameters doesn't ask again. The
    // subscription ends with the component, because toObservable completes then.
    toObservable(this.context)
      .pipe(skip(1))
      .subscribe(() => {
        // Emptied before asking, or the entries of the former context would stand under the title
        // of the new one.
        this.found.clear();
        this.searchRefresh();
      });
  }

  /** Above a skill or a project are the others. */
  protected getPath(): string {
    // The id is one segment of the path, so 'a/b' has to go in as 'a%2Fb' to stay one.
    return this.context() ? `/feedback/context/${encodeURIComponent(this.topicId)}` : '/feedback-about-me';
  }
  protected requestedOf({ createdAt }: FeedbackModel): string {
    const date = this.times.getEventTimeDiff(createdAt);
    return this.texts.translate('mobile.perf.feedback.past.requested', { date });
  }
  protected responsesOf({ requests }: FeedbackModel): string {
    // Counts the answered requests against all of them, whatever their status: three requests, two
    // of them answered, give completed 2 and total 3.
    const completed = this.feedbackService.getCompletedResponses(requests);
    return this.texts.translate('mobile.perf.feedback.fractional.responses', { completed, total: requests.length });
  }

  protected askAgain(): void {
    // The button stands only above a list with at least one entry, so there is a first entry to
    // read the type from.
    void this.dialogs.askAgain(this.topicId, contextFor(this.topicType(), this.context()));
  }
  protected selectFeedback({ feedbackId }: FeedbackModel): void {
    this.navigation.forward(FEEDBACK_RESPONSE_DETAILS_PAGE, {
      params: { feedbackId },
      queryParams: topicIdsParam(this.topicIds()),
    });
  }
  protected loadNextPage(): void {
    this.found.loadMore();
  }
  /**
   * Serves the first load, a retry, a refresh and a change of context alike, so it reads the
   * context at the moment of the call.
   */
  protected searchRefresh(): void {
    const context = this.context();
    // Spreading null or an empty text adds no property, so without a context the variable is left
    // out instead of being sent empty.
    this.found.start({ topicId: this.topicId, size: PAGE_SIZE, ...(context && { context }) });
  }
}
