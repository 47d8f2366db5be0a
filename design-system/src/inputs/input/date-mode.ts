import { moveFocusTo } from '../../foundation/focus';
import { isValidIsoDate } from '../../foundation/iso-date';
import { text } from '../../foundation/translation';
import { dateMessage } from '../date-input-text/date-message';
import { type DateChoice, presentDatePicker } from '../date-picker/present-date-picker';
import { visibleLabel } from '../field/field-frame';

const isCalendarIcon = (icon: Element) => (icon as HTMLOrvoIconElement).name === 'calendar';

/** The button that a page has placed beside its date field. */
function findCalendarButton(scope: Element): HTMLElement | undefined {
  const button = scope.querySelector<HTMLElement>('orvo-button[parent-icon="calendar"]');
  if (button) return button;
  const icon = [...scope.querySelectorAll('orvo-button orvo-icon[slot="icon-only"]')].find(isCalendarIcon);
  return icon?.closest('orvo-button') ?? undefined;
}

export interface DateSteps {
  willOpen(): void;
  didOpen(): void;
  /** `date` when one was chosen */
  willClose(date?: string): void;
  didClose(): void;
}

/** What makes a text field a date field: the calendar behind its button, and words for what is wrong. */
export class DateMode {
  isOpen = false;
  private scope?: Element;

  constructor(
    private readonly field: HTMLOrvoInputElement,
    private readonly steps: DateSteps,
  ) {}

  connect(): void {
    this.disconnect();
    const scope = this.range ?? this.field.closest('orvo-input-container') ?? this.field;
    this.scope = scope;
    // at the frame, not at the button: that may come later, or be drawn anew
    scope.addEventListener('click', this.openByButton);
  }

  disconnect(): void {
    this.scope?.removeEventListener('click', this.openByButton);
  }

  /** The words for `errorDetail`; a range has its own below both of its fields. */
  get message(): string | undefined {
    const { errorDetail, minDate, maxDate } = this.field;
    return errorDetail && !this.range ? dateMessage(errorDetail, { minDate, maxDate }) : undefined;
  }

  private get range(): HTMLOrvoDateRangePickerElement | null {
    return this.field.closest('orvo-date-range-picker');
  }

  /** Two fields that share a button share the calendar too: the first one opens it. */
  private get opener(): HTMLElement | undefined {
    const own = findCalendarButton(this.field);
    if (own) return own;
    const isFirst = this.scope?.querySelector('orvo-input.orvo-date-input') === this.field;
    return isFirst ? findCalendarButton(this.scope!) : undefined;
  }

  private readonly openByButton = (event: Event) => {
    const { opener } = this;
    if (opener && event.composedPath().includes(opener) && !this.field.disabled && !this.field.readonly) {
      void this.open(opener);
    }
  };

  private async open(opener: HTMLElement): Promise<void> {
    if (this.isOpen) return;
    this.isOpen = true;
    const { field, range } = this;
    const { minDate, maxDate, displayWeeks, startDate, endDate, label, showInput, disableDates } = field;
    await presentDatePicker(
      {
        todayButtonLabel: text('INPUT.TODAY_BUTTON_LABEL.message', 'Today'),
        doneButtonLabel: text('INPUT.DONE_BUTTON_LABEL.message', 'Done'),
        minDate,
        maxDate,
        defaultDate: field.value || field.defaultDate,
        displayWeeks,
        startDate,
        endDate,
        label: range ? undefined : (label ?? visibleLabel(field)),
        showInput,
        disableDates,
        error: field.errorDetail,
        isEndPicker: !range && field.isEndPicker,
        isRange: !!range,
      },
      {
        willPresent: () => this.steps.willOpen(),
        didPresent: () => this.steps.didOpen(),
        willDismiss: (detail) => this.takeChoice(detail?.data),
        didDismiss: () => {
          this.isOpen = false;
          const focused = document.activeElement;
          if (!focused || focused === document.body) void moveFocusTo(opener);
          this.steps.didClose();
        },
      },
      { target: opener },
      range ? undefined : (date) => (field.value = date),
    ).catch((error: unknown) => {
      this.isOpen = false;
      throw error;
    });
  }

  /** Without a record the calendar was closed and nothing chosen: what was typed meanwhile stays. */
  private takeChoice(choice: DateChoice | undefined): void {
    const { field, range } = this;
    const chosen = choice?.data;
    let date: string | undefined;
    if (range && Array.isArray(chosen)) void this.takeRange(range, chosen);
    else if (typeof chosen === 'string' && isValidIsoDate(chosen)) field.value = date = chosen;
    else if (choice?.done && !chosen) void field.clearTextInput();
    field.doneHandler?.(choice);
    this.steps.willClose(date);
  }

  private async takeRange(range: HTMLOrvoDateRangePickerElement, days: string[]): Promise<void> {
    const [start, end] = days;
    if (!days.length) await range.clearDates();
    else if (days.every(isValidIsoDate)) {
      await range.setStartDate(start);
      await range.setEndDate(end);
    }
  }
}
