import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { NavigationService } from '../../../core/navigation/navigation.service';
import { UiKitSharedModule } from '../../../ui-kit/ui-kit.module';
import { TimeDisplayService } from '../../performance/time-display.service';
import { FeedbackDialogs } from '../shared/feedback-dialogs.service';
import { FeedbackTexts } from '../shared/feedback-texts.service';
import { FeedbackTopicModel } from '../shared/feedback-topic.model';
import { FeedbackType } from '../shared/feedback.codes';
import {
  FEEDBACK_CONTEXT_FORM_PAGE,
  FEEDBACK_RESPONSE_DETAILS_PAGE,
  TOPIC_FEEDBACK_DETAILS_LIST_PAGE,
} from '../feedback.pages';
import { topicIdsParam } from '../shared/topic-ids';

const KEY_PARTS: Readonly<Partial<Record<FeedbackType, string>>> = {
  [FeedbackType.SKILL_FEEDBACK_FIRST_PERSON]: '.skill',
  [FeedbackType.PROJECT_ASSESSMENT_FIRST_PERSON]: '.project',
};

/** Newest first; what was never asked comes last. */
const byLatestUse = (one: FeedbackTopicModel, other: FeedbackTopicModel): number =>
  (Date.parse(other.latestUpdatedAt ?? '') || 0) - (Date.parse(one.latestUpdatedAt ?? '') || 0);

/** What the user can ask feedback on, and what was asked already. */
@Component({
  // eslint-disable-next-line @angular-eslint/component-selector
  selector: 'select-feedback-topic-list',
  imports: [UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-section-heading [label]="'mobile.perf.feedback.types' | transloco" />
    @if (topics().length === 0) {
      <pxa-list-placeholder kind="empty" data-automation="no-feedback-template-card">{{
        'mobile.perf.feedback.noTemplates' | transloco
      }}</pxa-list-placeholder>
    } @else {
      <ul pxaRows>
        @for (topic of topics(); track topic.id) {
          <li>
            <button
              pxaRow
              type="button"
              [attr.data-automation]="'feedback-card-' + $index"
              (click)="selectTopic(topic)"
            >
              {{ topic.currentVersion?.name }}
              @if (topic.latestUpdatedAt; as latest) {
                <span rowValue>{{ times.getEventTimeDiff(latest) }}</span>
              }
              <span rowLine>{{ usageOf(topic) }}</span>
            </button>
          </li>
        }
      </ul>
    }
  `,
})
export class SelectFeedbackTopicListComponent {
  private readonly navigation = inject(NavigationService);
  private readonly texts = inject(FeedbackTexts);
  private readonly dialogs = inject(FeedbackDialogs);
  protected readonly times = inject(TimeDisplayService);

  readonly feedbackTopicList = input.required<readonly FeedbackTopicModel[]>();

  protected readonly topics = computed(() =>
    this.feedbackTopicList()
      .filter(({ type }) => type !== FeedbackType.GOAL_FEEDBACK)
      .sort(byLatestUse),
  );

  protected usageOf({ numberOfUniqueContexts, count, currentVersion }: FeedbackTopicModel): string {
    const type = currentVersion?.type;
    if (numberOfUniqueContexts > 0) return this.buildI18NKey('contextCount', numberOfUniqueContexts, type);
    if (count > 0) return this.buildI18NKey('times', count, type);
    return this.buildI18NKey('askQuestions', currentVersion?.numberOfQuestions ?? 0);
  }

  protected buildI18NKey(key: string, n: number, type?: FeedbackType | null): string {
    const part = (type && KEY_PARTS[type]) ?? '';
    return this.texts.translate(`mobile.perf.feedback.${key}${part}.${n === 1 ? 'singular' : 'plural'}`, { n });
  }

  protected selectTopic({ id: topicId, count, currentVersion, topicSummary }: FeedbackTopicModel): void {
    const queryParams = topicIdsParam(this.feedbackTopicList().map(({ id }) => id));
    const feedbackId = topicSummary?.feedbackIds?.[0];
    if (currentVersion?.type && KEY_PARTS[currentVersion.type])
      this.navigation.forward(FEEDBACK_CONTEXT_FORM_PAGE, { params: { topicId }, queryParams });
    else if (count > 1)
      this.navigation.forward(TOPIC_FEEDBACK_DETAILS_LIST_PAGE, {
        // an address has no empty part, and a company may name its topics in other languages only
        params: { topicId, topicName: currentVersion?.name || this.texts.translate('mobile.perf.feedback') },
        queryParams,
      });
    else if (count === 1 && feedbackId)
      this.navigation.forward(FEEDBACK_RESPONSE_DETAILS_PAGE, { params: { feedbackId }, queryParams });
    else void this.dialogs.showTopic({ topicId });
  }
}
