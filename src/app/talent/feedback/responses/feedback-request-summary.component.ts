import { ChangeDetectionStrategy, Component, computed, inject, input, output, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { UiKitSharedModule } from '../../../ui-kit/ui-kit.module';
import { TimeDisplayService } from '../../performance/time-display.service';
import { InterpolationValues, PerformancePerson } from '../../performance/performance.model';
import { hasAverage } from './average-rating';
import { FeedbackDialogs } from '../shared/feedback-dialogs.service';
import { FeedbackRatingScaleComponent } from './feedback-rating-scale.component';
import { PromptWithResponses } from './feedback-response-details.service';
import { FeedbackTexts } from '../shared/feedback-texts.service';
import { FeedbackResponseType, FeedbackState } from '../shared/feedback.codes';
import { FeedbackModel } from '../shared/feedback.model';
import { FeedbackResponseDetailsUnstructuredComponent } from './response-details-unstructured.component';

/** What was asked, until when, and what has come. */
@Component({
  selector: 'pxa-feedback-request-summary',
  imports: [FeedbackRatingScaleComponent, FeedbackResponseDetailsUnstructuredComponent, IonButton, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <section class="card">
      <h2>{{ feedback().feedbackName }}</h2>
      <p>{{ displayTime(feedback().isPendingFeedback) }}</p>
      <div class="buttons">
        <ion-button
          fill="outline"
          shape="round"
          data-automation="change-due-date"
          [disabled]="feedback().state !== created"
          (click)="dueDateTapped.emit()"
          >{{ 'mobile.goal.dueDate' | transloco: { date: times.getEventTimeDiff(feedback().dueAt) } }}</ion-button
        >
        @if (askAgainAllowed()) {
          <ion-button fill="outline" shape="round" data-automation="ask-again" (click)="askAgain()">{{
            'mobile.perf.feedback.askAgain' | transloco
          }}</ion-button>
        }
      </div>
    </section>
    @if (feedback().isEmptyResponse) {
      <section class="empty">
        <p>{{ 'mobile.perf.feedback.noResponseLabel1' | transloco }}</p>
        <img alt="" src="./assets/images/performance-images/no-feedback-given-es.svg" />
        <p>{{ 'mobile.perf.feedback.noResponseLabel2' | transloco }}</p>
      </section>
    } @else {
      @if (foldable().length > 0) {
        <div class="all">
          <ion-button fill="clear" shape="round" data-automation="toggle-all-details" (click)="toggleAllDetails()">{{
            (showAllDetails() ? 'mobile.common.hideAllDetails' : 'mobile.common.viewAllDetails') | transloco
          }}</ion-button>
        </div>
      }
      @for (entry of promptsWithResponses(); track entry.prompt.id; let i = $index) {
        @switch (entry.prompt.responseType) {
          @case (types.OPEN_ENDED) {
            <pxa-feedback-response-details-unstructured
              [questionNumber]="i + 1"
              [promptWithResponses]="entry"
              [interpolationValues]="interpolationValues()"
            />
          }
          @case (types.RATING_SCALE) {
            <pxa-feedback-rating-scale
              [questionNumber]="i + 1"
              [promptWithResponses]="entry"
              [interpolationValues]="interpolationValues()"
              [showDetails]="getShowDetails(i)"
              (toggleDetails)="toggleDetails(i)"
            />
          }
        }
      }
    }
  `,
  styles: `
    .card {
      margin: var(--orvo_sys_space_m) var(--orvo_sys_page_side) 0;
      padding: var(--orvo_sys_space_l);
      border-radius: var(--orvo_sys_radius_l);
      background: var(--orvo_sys_color_surface);
      box-shadow: var(--orvo_sys_elevation_low);
    }
    h2 {
      margin: 0;
      font: var(--orvo_sys_type_title);
      overflow-wrap: anywhere;
    }
    p {
      margin: 0;
      color: var(--orvo_sys_color_text_midEmphasis_onLight);
    }
    .buttons {
      display: flex;
      flex-wrap: wrap;
      gap: var(--orvo_sys_space_s);
      margin-top: var(--orvo_sys_space_m);
    }
    .all {
      padding: var(--orvo_sys_space_s) var(--orvo_sys_page_side) 0;
      text-align: end;
    }
    .empty {
      display: grid;
      justify-items: center;
      gap: var(--orvo_sys_space_l);
      padding: var(--orvo_sys_space_xl) var(--orvo_sys_page_side);
      text-align: center;
    }
  `,
})
export class FeedbackRequestSummaryComponent {
  private readonly texts = inject(FeedbackTexts);
  private readonly feedbackDialogs = inject(FeedbackDialogs);
  protected readonly times = inject(TimeDisplayService);

  readonly feedback = input.required<FeedbackModel>();
  readonly promptsWithResponses = input.required<readonly PromptWithResponses[]>();
  readonly interpolationValues = input<InterpolationValues>();
  readonly currentPerson = input<PerformancePerson | null>();
  readonly availableFeedbackTopicIds = input<readonly string[]>([]);
  readonly dueDateTapped = output();

  protected readonly types = FeedbackResponseType;
  protected readonly created = FeedbackState.CREATED;
  /** Questions whose average hides the single ratings. */
  protected readonly foldable = computed(() =>
    this.promptsWithResponses().flatMap((entry, index) =>
      entry.prompt.responseType === FeedbackResponseType.RATING_SCALE && hasAverage(entry) ? [index] : [],
    ),
  );
  private readonly unfolded = signal<readonly number[]>([]);
  protected readonly showAllDetails = computed(() => this.foldable().every((index) => this.getShowDetails(index)));
  /** Only who has asked can ask again, and only on what is still on offer. */
  protected readonly askAgainAllowed = computed(() => {
    const { initiator, topicId } = this.feedback();
    return (
      !!topicId && initiator?.id === this.currentPerson()?.id && this.availableFeedbackTopicIds().includes(topicId)
    );
  });

  protected displayTime(isPending: boolean): string {
    const { startDate, createdAt } = this.feedback();
    return isPending
      ? this.texts.translate('mobile.perf.feedback.pending', { date: this.times.getEventTimeDiff(startDate) })
      : this.texts.translate('mobile.perf.feedback.past.requested', { date: this.times.getEventTimeDiff(createdAt) });
  }

  protected getShowDetails(index: number): boolean {
    return this.unfolded().includes(index);
  }
  protected toggleDetails(index: number): void {
    this.unfolded.update((open) => (open.includes(index) ? open.filter((one) => one !== index) : [...open, index]));
  }
  protected toggleAllDetails(): void {
    this.unfolded.set(this.showAllDetails() ? [] : this.foldable());
  }

  protected askAgain(): void {
    const { topicId, context } = this.feedback();
    if (topicId) void this.feedbackDialogs.askAgain(topicId, context);
  }
}
