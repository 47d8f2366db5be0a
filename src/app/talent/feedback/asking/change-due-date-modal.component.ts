import {
  ChangeDetectionStrategy,
  Component,
  OnInit,
  computed,
  inject,
  input,
  linkedSignal,
  signal,
} from '@angular/core';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { gql } from 'apollo-angular';
import { map } from 'rxjs';
import { formChange } from '../../../core/changes/form-change';
import { addDays } from '../../../core/dates/calendar-day';
import { clockTimeAt, dayAt, instantAt, parseInstant, today } from '../../../core/dates/instant';
import { CalendarDay } from '../../../core/dates/time-kinds';
import { UiKitSharedModule } from '../../../ui-kit/ui-kit.module';
import { PerformanceGraphQLClient } from '../../performance/performance-graphql.client';
import { CHANGES_DUE_DATE, dueInstant } from './feedback-dates';
import { FeedbackTexts } from '../shared/feedback-texts.service';
import { FeedbackDateOptionType } from '../shared/feedback.codes';
import { FeedbackContext } from '../shared/feedback.model';

interface DueDateChange {
  readonly id: string;
  readonly dueDate: string;
  readonly context: FeedbackContext;
}
// the service knows it without a name
const UPDATE = gql<{ updateFeedback?: { id: string } | null }, DueDateChange>`
  mutation ($id: String!, $dueDate: String!, $context: JSON!) {
    updateFeedback(id: $id, dueDate: $dueDate, context: $context) {
      id
    }
  }
`;

const OPTIONS = [
  { type: FeedbackDateOptionType.ONE_MORE_DAY, days: 1, label: 'mobile.perf.feedback.oneMoreDay' },
  { type: FeedbackDateOptionType.ONE_MORE_WEEK, days: 7, label: 'mobile.perf.feedback.oneMoreWeek' },
  { type: FeedbackDateOptionType.PICK_A_DATE, days: 0, label: 'mobile.perf.feedback.pickADate' },
] as const;

/** Gives people more time, or less. */
@Component({
  selector: 'pxa-change-due-date-modal',
  imports: [UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-form submitLabel="selmo.mob_save" [title]="feedbackName()" [saving]="change.isSaving()">
      @if (errorUpdating()) {
        <orvo-banner inline surfaceLight type="important" role="alert">{{
          'mobile.perf.feedback.changeDueDateErrorMsg' | transloco
        }}</orvo-banner>
      }
      <form [formGroup]="form" (ngSubmit)="onSubmit()">
        <orvo-radio-group formControlName="option" [label]="'mobile.perf.feedback.changeDueDatePrompt' | transloco">
          @for (option of dateOptions; track option.type) {
            <orvo-radio-button [value]="option.type" [attr.data-automation]="'due-date-' + option.type">{{
              option.label | transloco
            }}</orvo-radio-button>
          }
        </orvo-radio-group>
        <pxa-date-input
          formControlName="dueDateControl"
          defaultToPickableStartDate
          [class.hidden]="!showDatePicker()"
          [label]="'mobile.perf.feedback.changeDueDateDescription' | transloco"
          [modalTitle]="'mobile.time.date' | transloco"
          [pickableStartDate]="firstAvailableDate()"
        />
      </form>
    </pxa-form>
  `,
  styles: `
    :host {
      display: contents;
    }
    form {
      display: grid;
      gap: 20px;
    }
    .hidden {
      display: none;
    }
  `,
})
export class ChangeDueDateModalComponent implements OnInit {
  private readonly client = inject(PerformanceGraphQLClient);
  private readonly texts = inject(FeedbackTexts);

  readonly feedbackId = input.required<string>();
  readonly feedbackName = input('');
  readonly dueDate = input<string | null>();
  readonly startDate = input<string | null>();
  readonly context = input<FeedbackContext | null>();

  protected readonly dateOptions = OPTIONS;
  protected readonly form = new FormGroup({
    option: new FormControl<FeedbackDateOptionType | null>(null, Validators.required),
    dueDateControl: new FormControl<CalendarDay | null>(null, Validators.required),
  });
  protected readonly showDatePicker = signal(false);
  protected readonly change = formChange({ result: () => true });
  /** Until another date is chosen. */
  protected readonly errorUpdating = linkedSignal(() => !!this.change.refusal());
  protected readonly firstAvailableDate = computed(() => {
    const start = parseInstant(this.startDate());
    return start && dayAt(start) > today() ? dayAt(start) : today();
  });

  ngOnInit(): void {
    this.form.controls.option.valueChanges.subscribe((type) => this.updateDueDate(type));
  }

  /** More days are counted from the date that stands, a picked one begins with the first on offer. */
  private updateDueDate(type: FeedbackDateOptionType | null): void {
    this.errorUpdating.set(false);
    const isPicked = type === FeedbackDateOptionType.PICK_A_DATE;
    this.showDatePicker.set(isPicked);
    this.form.controls.dueDateControl.setValue(isPicked ? this.firstAvailableDate() : this.later(type));
  }

  private later(type: FeedbackDateOptionType | null): CalendarDay | null {
    const [due, option] = [parseInstant(this.dueDate()), OPTIONS.find((one) => one.type === type)];
    return due && option ? addDays(dayAt(due), option.days) : null;
  }

  protected onSubmit(): void {
    const { option, dueDateControl: day } = this.form.getRawValue();
    if (this.form.invalid || !day || this.change.isSaving()) return;
    const due = parseInstant(this.dueDate());
    // more days leave the hour as it is
    const dueDate =
      due && option !== FeedbackDateOptionType.PICK_A_DATE ? instantAt(day, clockTimeAt(due)) : dueInstant(day);
    const variables = { id: this.feedbackId(), dueDate, context: this.context() ?? {} };
    this.change.run(CHANGES_DUE_DATE, variables, {
      send: () => this.client.mutate({ mutation: UPDATE, variables }).pipe(map(({ data }) => data?.updateFeedback)),
      isAnswer: (answer) => !!answer?.id,
      // the page may show the old one for a while
      saved: () => ({
        value: this.texts.translate('mobile.perf.feedback.reviewDueDateLabel', { dueDate: this.texts.day(dueDate) }),
      }),
      // the form itself says it
      refused: () => null,
      lookAt: 'mobile.perf.feedback.myFeedbackRequestTitle',
      loadAnew: () => this.client.askAnew('getFeedbackById'),
      logged: 'Error with update feedback mutation',
    });
  }
}
