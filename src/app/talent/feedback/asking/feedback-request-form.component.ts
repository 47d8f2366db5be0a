/*
 * Collects the people to ask, a start date and a due date, and shows them for a last look before
 * anything leaves the form. What a child form reports goes through a handler into take, which
 * patches the reactive form and then copies its raw value into the request signal. The template,
 * the labels and the validity check read that signal and not the form, so the two must change
 * together. The step model picks the part that is drawn, and firstInvalidStep holds the user back.
 * Sending is left to the parent, which receives the composed request and passes saving in.
 */
import {
  ChangeDetectionStrategy,
  Component,
  computed,
  inject,
  input,
  model,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { FormControl, FormGroup } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import { UiKitSharedModule } from '../../../ui-kit/ui-kit.module';
import { PerformancePerson } from '../../performance/performance.model';
import { PerformancePipesModule } from '../../performance/performance.pipes';
import { FeedbackDateSelectionFormComponent } from './feedback-date-selection-form.component';
import { FeedbackDateOption, areValidDates, defaultDueDateOption, defaultStartDateOption } from './feedback-dates';
import {
  MAX_RESPONDENTS,
  FeedbackRespondentSelectionFormComponent,
} from './feedback-respondent-selection-form.component';
import { FeedbackTexts } from '../shared/feedback-texts.service';
import { FeedbackTopicModel } from '../shared/feedback-topic.model';
import { CreateFeedbackStep } from '../shared/feedback.codes';

/**
 * Its keys must match the controls of the form: the request signal takes the form's raw value as
 * it is, and take patches the form with a part of this type.
 */
export interface ComposedRequest {
  readonly authors: readonly PerformancePerson[];
  readonly startDate: FeedbackDateOption;
  readonly dueDate: FeedbackDateOption;
}

/** Who is asked, when, and a last look at it all. */
@Component({
  selector: 'pxa-feedback-request-form',
  imports: [
    FeedbackDateSelectionFormComponent,
    FeedbackRespondentSelectionFormComponent,
    IonButton,
    PerformancePipesModule,
    UiKitSharedModule,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <form [formGroup]="form" [attr.aria-busy]="saving() || null" (ngSubmit)="onFormSubmit()">
      @switch (step()) {
        @case (steps.SELECT_PEOPLE) {
          <pxa-feedback-respondent-selection-form
            #people
            [displayPrivacyNote]="!!topic().currentVersion?.isAnonymous"
            [personList]="request().authors"
            [excludedPersonList]="[initiatorId()]"
            (respondentListUpdate)="handleRespondentListUpdate($event)"
          />
        }
        @case (steps.CHOOSE_DATES) {
          <pxa-feedback-date-selection-form
            [initialStartDateOption]="request().startDate"
            [initialDueDateOption]="request().dueDate"
            (startDateChange)="handleStartDateSelectionChange($event)"
            (dueDateChange)="handleDueDateSelectionChange($event)"
          />
        }
        @case (steps.REVIEW_AND_SEND) {
          <h2>{{ 'mobile.perf.feedback.reviewAndSend' | transloco }}</h2>
          <ion-button
            fill="clear"
            shape="round"
            data-automation="review-questions"
            (click)="onReviewQuestionsButtonClick()"
            >{{
              (numOfQuestions() > 1
                ? 'mobile.perf.feedback.reviewQuestionsLabelPlural'
                : 'mobile.perf.feedback.reviewQuestionsLabelSingular'
              ) | transloco: { numOfQuestions: numOfQuestions() }
            }}</ion-button
          >
          <p>
            {{
              'mobile.perf.feedback.reviewStartDateLabel'
                | transloco: { topicTitle: topic().currentVersion?.name, startDate: startDateTimestamp() }
            }}
          </p>
          <h3>{{ dueDateLabel() }}</h3>
          <ul>
            @for (author of request().authors; track author.id) {
              <li>
                <orvo-avatar aria-hidden="true" [initials]="author | performanceFullName | pxaInitials" />
                <span>{{ author | performanceFullName }}</span>
              </li>
            }
          </ul>
        }
      }
      @if (!isSearching()) {
        <div class="buttons">
          @if (step() !== steps.SELECT_PEOPLE) {
            <ion-button fill="outline" shape="round" data-automation="feedback-previous" (click)="previous()">{{
              'mobile.navigation.back' | transloco
            }}</ion-button>
          }
          @if (step() !== steps.REVIEW_AND_SEND) {
            <ion-button
              shape="round"
              data-automation="feedback-next"
              [disabled]="!currentStepIsInValidState()"
              (click)="next()"
              >{{ 'pellix.Next' | transloco }}</ion-button
            >
          } @else {
            <ion-button shape="round" data-automation="feedback-send" [disabled]="saving()" (click)="onFormSubmit()">{{
              (saving() ? 'mobile.common.saving' : 'pellix.Send') | transloco
            }}</ion-button>
          }
        </div>
      }
    </form>
  `,
  styleUrl: './people-list.css',
  styles: `
    h3 {
      margin: var(--orvo_sys_space_l) 0 0;
      font: var(--orvo_sys_type_label);
    }
    .buttons {
      display: flex;
      flex-wrap: wrap;
      justify-content: flex-end;
      gap: var(--orvo_sys_space_s);
      margin-top: var(--orvo_sys_space_xl);
    }
  `,
})
export class FeedbackRequestFormComponent {
  private readonly texts = inject(FeedbackTexts);

  readonly topic = input.required<FeedbackTopicModel>();
  /** Can't ask themselves. */
  readonly initiatorId = input.required<string>();
  /**
   * Comes from the parent and is never set here. While it is true the send button is disabled, the
   * form is marked as busy and onFormSubmit does nothing.
   */
  readonly saving = input(false);
  /**
   * Two-way, so a parent can follow or move it. previous and next count by 1, so the members of
   * CreateFeedbackStep must stay consecutive numbers in the order of the screens.
   */
  readonly step = model(CreateFeedbackStep.SELECT_PEOPLE);
  readonly submitted = output<ComposedRequest>();
  readonly reviewQuestions = output();

  protected readonly steps = CreateFeedbackStep;
  /** Tells the modal that it holds something that the user has made. */
  protected readonly form = new FormGroup({
    authors: new FormControl<readonly PerformancePerson[]>([], { nonNullable: true }),
    startDate: new FormControl(defaultStartDateOption(), { nonNullable: true }),
    dueDate: new FormControl(defaultDueDateOption(), { nonNullable: true }),
  });
  /**
   * The form's value is no signal, so computed values wouldn't notice a change in it. This copy
   * starts with the defaults, which needs form to be declared above it.
   */
  protected readonly request = signal<ComposedRequest>(this.form.getRawValue());
  protected readonly numOfQuestions = computed(() => this.topic().currentVersion?.numberOfQuestions ?? 0);
  /** The first step on which something is missing: nobody gets beyond it. */
  readonly firstInvalidStep = computed(() => {
    const { authors, startDate, dueDate } = this.request();
    // People come before dates: with nobody chosen and no due date either, the result is
    // SELECT_PEOPLE. From 1 to 30 people pass, 0 and 31 don't.
    if (authors.length === 0 || authors.length > MAX_RESPONDENTS) return CreateFeedbackStep.SELECT_PEOPLE;
    return areValidDates(startDate, dueDate) ? null : CreateFeedbackStep.CHOOSE_DATES;
  });
  /**
   * A text for the review sentence, not a number: texts.day has already worded the date.
   */
  protected readonly startDateTimestamp = computed(() => this.texts.day(this.request().startDate.date));
  protected readonly dueDateLabel = computed(() =>
    this.texts.translate('mobile.perf.feedback.reviewDueDateLabel', {
      dueDate: this.texts.day(this.request().dueDate.date),
    }),
  );

  /**
   * Undefined on the steps that don't draw the people form, hence the fallback to false in
   * isSearching.
   */
  private readonly people = viewChild<FeedbackRespondentSelectionFormComponent>('people');
  /**
   * While the search is open the template leaves out the buttons of this form, so nobody moves on
   * before closing it.
   */
  protected readonly isSearching = computed(() => this.people()?.isExpanded() ?? false);

  protected handleRespondentListUpdate(authors: readonly PerformancePerson[]): void {
    this.take({ authors });
  }
  /**
   * The due date isn't counted anew here. If it no longer comes after the new start,
   * firstInvalidStep names the dates step.
   */
  protected handleStartDateSelectionChange(startDate: FeedbackDateOption): void {
    this.take({ startDate });
  }
  protected handleDueDateSelectionChange(dueDate: FeedbackDateOption): void {
    this.take({ dueDate });
  }
  protected onReviewQuestionsButtonClick(): void {
    this.reviewQuestions.emit();
  }

  protected currentStepIsInValidState(): boolean {
    // Asks only whether this very step is the first with a gap. With people chosen and no due
    // date, the people step passes and the dates step doesn't.
    return this.firstInvalidStep() !== this.step();
  }
  protected previous(): void {
    // Has no lower limit of its own; the template draws the back button on the later steps only.
    this.step.update((step) => step - 1);
  }
  protected next(): void {
    if (this.currentStepIsInValidState()) this.step.update((step) => step + 1);
  }

  /** A form that stayed open overnight may have a date that has passed. */
  protected onFormSubmit(): void {
    // The submit event of the form element ends here too, whatever step is drawn, so only the
    // review may go on. A second tap while saving emits nothing.
    if (this.step() !== CreateFeedbackStep.REVIEW_AND_SEND || this.saving()) return;
    const invalidStep = this.firstInvalidStep();
    if (invalidStep) this.step.set(invalidStep);
    else this.submitted.emit(this.request());
  }

  private take(change: Partial<ComposedRequest>): void {
    // Touches only the controls named in the change; the others keep their values.
    this.form.patchValue(change);
    // patchValue leaves a form pristine, so without this the user's choice would look like an
    // untouched form.
    this.form.markAsDirty();
    // Must follow the patch, or the signal would lag one change behind. getRawValue builds a new
    // object, so whatever reads the signal is notified.
    this.request.set(this.form.getRawValue());
  }
}
