/*
 * Lets the user choose a start and a due date, each from a list of types or with a date picker,
 * and reports both as options. The form's values are copied into a signal; from it the start is
 * worked out, then the due date, which depends on the start, and the first due day on offer.
 * ngOnInit fills the form from the initial options and reports once, and after that each change of
 * the form refreshes the copy and reports again. The copy has to be refreshed before reporting, as
 * the outputs read what is computed from it.
 */
import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  OnInit,
  computed,
  inject,
  input,
  output,
  signal,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup } from '@angular/forms';
import { addDays } from '../../../core/dates/calendar-day';
import { today } from '../../../core/dates/instant';
import { CalendarDay } from '../../../core/dates/time-kinds';
import { UiKitSharedModule } from '../../../ui-kit/ui-kit.module';
import { DUE_TYPES, FeedbackDateOption, START_TYPES, dueOption, startOption } from './feedback-dates';
import { FeedbackDateOptionType } from '../shared/feedback.codes';

/**
 * A type added to START_TYPES or DUE_TYPES needs an entry here, or its button has no words of its
 * own.
 */
const TEXTS: Readonly<Partial<Record<FeedbackDateOptionType, string>>> = {
  [FeedbackDateOptionType.NOW]: 'mobile.perf.feedback.dates.now',
  [FeedbackDateOptionType.IN_A_WEEK]: 'mobile.perf.feedback.dates.inAWeek',
  [FeedbackDateOptionType.IN_TWO_WEEKS]: 'mobile.perf.feedback.dates.inTwoWeeks',
  [FeedbackDateOptionType.IN_A_MONTH]: 'mobile.perf.feedback.dates.inAMonth',
  [FeedbackDateOptionType.PICK_A_DATE]: 'mobile.perf.feedback.pickADate',
};

/** When people are asked, and until when they can answer. */
@Component({
  selector: 'pxa-feedback-date-selection-form',
  imports: [UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <h2>{{ 'mobile.perf.feedback.chooseDates' | transloco }}</h2>
    <div class="dates" [formGroup]="form">
      <orvo-radio-group formControlName="startDateType" [label]="'mobile.perf.feedback.dates.start' | transloco">
        @for (type of startTypes; track type) {
          <orvo-radio-button [value]="type" [attr.data-automation]="'feedback-start-' + type">{{
            texts[type] ?? '' | transloco
          }}</orvo-radio-button>
        }
      </orvo-radio-group>
      <pxa-date-input
        formControlName="customStartDate"
        data-automation="feedback-start-date-picker"
        defaultToPickableStartDate
        [class.hidden]="start().type !== picked"
        [label]="'mobile.perf.feedback.dates.startDate' | transloco"
        [modalTitle]="'mobile.perf.feedback.dates.startDate' | transloco"
        [pickableStartDate]="today()"
      />
      <orvo-radio-group formControlName="dueDateType" [label]="'mobile.perf.feedback.dates.due' | transloco">
        @for (type of dueTypes; track type) {
          <orvo-radio-button
            [value]="type"
            [attr.data-automation]="type === picked ? 'feedback-date-selection-pick-a-date' : 'feedback-due-' + type"
            >{{ texts[type] ?? '' | transloco }}</orvo-radio-button
          >
        }
      </orvo-radio-group>
      <pxa-date-input
        formControlName="customDueDate"
        data-automation="feedback-due-date-picker"
        defaultToPickableStartDate
        [class.hidden]="due().type !== picked"
        [label]="'mobile.perf.feedback.dates.dueDate' | transloco"
        [modalTitle]="'mobile.perf.feedback.dates.dueDate' | transloco"
        [pickableStartDate]="firstDueDay()"
      />
      @if (isTooEarly()) {
        <pxa-warning role="alert" [label]="'mobile.perf.feedback.dates.dueBeforeStart' | transloco" />
      }
    </div>
  `,
  styles: `
    h2 {
      margin: 0 0 var(--orvo_sys_space_m);
      font: var(--orvo_sys_type_heading);
    }
    .dates {
      display: grid;
      gap: 20px;
    }
    .hidden {
      display: none;
    }
  `,
})
export class FeedbackDateSelectionFormComponent implements OnInit {
  private readonly destroyed = inject(DestroyRef);

  /**
   * Both initial options are read once, in ngOnInit. Changing them later doesn't reset the form,
   * so the parent can feed back what it was told without causing a loop.
   */
  readonly initialStartDateOption = input.required<FeedbackDateOption>();
  readonly initialDueDateOption = input.required<FeedbackDateOption>();
  readonly startDateChange = output<FeedbackDateOption>();
  readonly dueDateChange = output<FeedbackDateOption>();

  protected readonly startTypes = START_TYPES;
  protected readonly dueTypes = DUE_TYPES;
  protected readonly texts = TEXTS;
  protected readonly picked = FeedbackDateOptionType.PICK_A_DATE;
  /**
   * The function itself, not its result: the template calls it whenever it is checked, so the
   * first day on offer doesn't stay fixed at the day the form was opened.
   */
  protected readonly today = today;
  /**
   * These values hold until ngOnInit replaces them with the initial options.
   */
  protected readonly form = new FormGroup({
    startDateType: new FormControl(FeedbackDateOptionType.NOW, { nonNullable: true }),
    dueDateType: new FormControl(FeedbackDateOptionType.IN_A_WEEK, { nonNullable: true }),
    customStartDate: new FormControl<CalendarDay | null>(null),
    customDueDate: new FormControl<CalendarDay | null>(null),
  });
  /**
   * A copy of the form for the computed values below, which can't notice changes of a reactive
   * form by themselves.
   */
  private readonly values = signal(this.form.getRawValue());
  protected readonly start = computed(() => startOption(this.values().startDateType, this.values().customStartDate));
  /**
   * Takes the day of the start, not today, as its base, so the start has to be worked out first.
   */
  protected readonly due = computed(() =>
    dueOption(this.values().dueDateType, this.start().date, this.values().customDueDate),
  );
  /**
   * The day after the start: a start on 10 June offers 11 June at the earliest. Without a start
   * day it counts from today.
   */
  protected readonly firstDueDay = computed(() => addDays(this.start().date ?? today(), 1));
  /**
   * With a start on 10 June, a due date of 10 June is too early and 11 June is not. A due date
   * that is still missing doesn't count as too early. This shows the warning but doesn't hold back
   * what is reported.
   */
  protected readonly isTooEarly = computed(() => !!this.due().date && this.due().date! < this.firstDueDay());

  ngOnInit(): void {
    const [start, due] = [this.initialStartDateOption(), this.initialDueDateOption()];
    // setValue needs a value for each control and throws if one is left out. A picker gets a day
    // if its type is the picked one; for the other types the day is worked out, so the picker
    // stays empty.
    this.form.setValue({
      startDateType: start.type,
      dueDateType: due.type,
      customStartDate: start.type === this.picked ? start.date : null,
      customDueDate: due.type === this.picked ? due.date : null,
    });
    // Done by hand, because the subscription that keeps the copy up to date begins further down.
    // Without it the first report would still tell of the default values.
    this.values.set(this.form.getRawValue());
    // what was begun yesterday is asked today
    this.tell();
    // Begins after the form has been filled, so that filling it doesn't report a second time. The
    // DestroyRef is passed along because ngOnInit runs outside an injection context, where
    // takeUntilDestroyed can't find one itself.
    this.form.valueChanges.pipe(takeUntilDestroyed(this.destroyed)).subscribe(() => {
      // Reads the whole form, since the value that valueChanges hands over is typed as partial and
      // leaves out disabled controls.
      this.values.set(this.form.getRawValue());
      this.tell();
    });
  }

  /** What is due in a week moves with the start. */
  private tell(): void {
    // Both options go out on each change, even if one control was touched. Computed signals are
    // worked out when read, so they already reflect the copy that was just set.
    this.startDateChange.emit(this.start());
    this.dueDateChange.emit(this.due());
  }
}
