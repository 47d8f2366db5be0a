/*
 * Leads the user through a request for feedback: choosing people, choosing dates, then reviewing
 * and sending. The current step is one signal, shared both ways with the request form and also set
 * by the menu on top. How far the menu opens depends on the first step that the form reports as
 * invalid. Once the form is submitted, its answers are joined with the topic, subject and context
 * from the inputs and handed to the change runner together with the call that creates the request.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input, signal, viewChild } from '@angular/core';
import { formChange } from '../../../core/changes/form-change';
import { UiKitSharedModule } from '../../../ui-kit/ui-kit.module';
import { ComposedRequest, FeedbackRequestFormComponent } from './feedback-request-form.component';
import { defaultStartDateOption, dueInstant, startInstant } from './feedback-dates';
import { FeedbackTopicModel } from '../shared/feedback-topic.model';
import { CreateFeedbackStep, FeedbackDateOptionType, FeedbackEntityType } from '../shared/feedback.codes';
import { FeedbackContext } from '../shared/feedback.model';
import { PerformanceFeedbackService } from '../shared/performance-feedback.service';
import { PerformancePersonModel } from '../shared/performance-person.service';
import { SENT, TopicDialogs } from '../shared/topic-dialogs';

/** Asks colleagues for feedback, step by step. */
@Component({
  selector: 'pxa-create-feedback-modal',
  imports: [FeedbackRequestFormComponent, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-sheet
      padded
      data-automation="create-feedback-title"
      [sheetTitle]="'mobile.perf.feedback.askForFeedback' | transloco"
    >
      <orvo-process-menu
        data-automation="create-feedback-process-menu"
        [header]="'mobile.perf.feedback.askForFeedback' | transloco"
      >
        <orvo-process>
          @for (item of items; track item.step) {
            <orvo-process-item
              [step]="'' + item.step"
              [label]="item.label | transloco"
              [isSelected]="currentStep() === item.step"
              [isActive]="canOpen(item.step)"
              (orvoProcessItemClicked)="handleProcessItemClick(item.step)"
            />
          }
        </orvo-process>
      </orvo-process-menu>
      <pxa-feedback-request-form
        [topic]="topic()"
        [initiatorId]="initiator().id"
        [saving]="change.isSaving()"
        [(step)]="currentStep"
        (submitted)="onFormSubmit($event)"
        (reviewQuestions)="showQuestions()"
      />
    </pxa-sheet>
  `,
  styles: `
    :host {
      display: contents;
    }
    /* else the menu's popover is placed as if this were a box */
    :host(.ion-page) {
      contain: none;
    }
    orvo-process-menu {
      display: block;
      margin-bottom: var(--orvo_sys_space_xl);
    }
  `,
})
export class CreateFeedbackModalComponent {
  private readonly feedback = inject(PerformanceFeedbackService);

  readonly topic = input.required<FeedbackTopicModel>();
  readonly context = input<FeedbackContext>();
  /**
   * Handed in by the opener, not injected, and used to show the questions of the topic.
   */
  readonly dialogs = input.required<TopicDialogs>();
  readonly initiator = input.required<PerformancePersonModel>();
  /**
   * Its two fields are spread into the request, so they end up beside topicId and not in an object
   * of their own.
   */
  readonly subject = input.required<{ readonly entityType: FeedbackEntityType; readonly entityId: string }>();

  protected readonly change = formChange({ result: () => SENT });
  /**
   * Bound both ways: the form can move on by itself, and the menu then marks the new step.
   */
  protected readonly currentStep = signal(CreateFeedbackStep.SELECT_PEOPLE);
  /**
   * canOpen compares steps by size, so their values have to rise in the order in which they are
   * listed.
   */
  protected readonly items = [
    { step: CreateFeedbackStep.SELECT_PEOPLE, label: 'mobile.perf.feedback.selectPeople' },
    { step: CreateFeedbackStep.CHOOSE_DATES, label: 'mobile.perf.feedback.chooseDates' },
    { step: CreateFeedbackStep.REVIEW_AND_SEND, label: 'mobile.perf.feedback.reviewAndSend' },
  ];
  /**
   * The form stands in the template without a condition, so it is there once the view has been
   * created. Reading the query before that throws.
   */
  private readonly form = viewChild.required(FeedbackRequestFormComponent);
  /**
   * The furthest step that can be opened. If the dates are the first thing invalid, people and
   * dates are open and the review is not. If nothing is invalid, all three are. The ?? falls back
   * for a missing step, but not for one whose value is 0.
   */
  private readonly lastStep = computed(() => this.form().firstInvalidStep() ?? CreateFeedbackStep.REVIEW_AND_SEND);

  protected canOpen(step: CreateFeedbackStep): boolean {
    return step <= this.lastStep();
  }
  protected handleProcessItemClick(step: CreateFeedbackStep): void {
    // Checked here too, so that a click reported by an inactive item changes nothing.
    if (this.canOpen(step)) this.currentStep.set(step);
  }

  protected showQuestions(): void {
    // Leaves the current step alone, so the user comes back to where the questions were opened.
    void this.dialogs().showTopic({ topic: this.topic(), context: this.context(), includeCreateFeedbackButton: false });
  }

  protected onFormSubmit({ authors, startDate, dueDate }: ComposedRequest): void {
    // Nothing is sent without a due day. The check also narrows the type for dueInstant below.
    if (!dueDate.date) return;
    // Such a start is taken anew from defaultStartDateOption when the form is submitted, while any
    // other goes out as it was composed. In the values given to run it becomes null, whereas a
    // picked day is part of them, so picking another day makes a different request.
    const isNow = startDate.type === FeedbackDateOptionType.NOW;
    // Holds what both uses below have in common: the values that tell one request from another,
    // and the call that creates it. The people are reduced to their ids, and a missing context
    // becomes an empty object.
    const request = {
      topicId: this.topic().id,
      authors: authors.map(({ id }) => id),
      ...this.subject(),
      dueDate: dueInstant(dueDate.date),
      context: this.context() ?? {},
    };
    // the moment of the tap is no part of what was made: a second tap is the same request
    this.change.run(
      'Feedback: ask',
      { ...request, startDay: isNow ? null : startDate.date },
      this.feedback.creation({
        ...request,
        startDate: startInstant(isNow ? defaultStartDateOption() : startDate),
      }),
    );
  }
}
