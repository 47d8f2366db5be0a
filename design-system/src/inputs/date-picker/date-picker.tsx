import { Component, Element, Host, Listen, Method, Prop, State, h } from '@stencil/core';
import { writeDay } from '../../foundation/date-reading';
import { designSystemStore } from '../../foundation/design-system-store';
import { uniqueId } from '../../foundation/device';
import { trackElementUsage } from '../../foundation/element-usage';
import { formatIsoDate, isValidIsoDate } from '../../foundation/iso-date';
import { type IsoDateRange, endsOf, extendRange } from '../../foundation/iso-date-range';
import { text } from '../../foundation/translation';
import { dateMessage } from '../date-input-text/date-message';

/** in pixels of the usual text size */
const day = { normal: 44, least: 30 };
/** of the calendar besides its six weeks: month buttons, weekday names, and the gaps between the weeks */
const restOfCalendar = 48 + 32 + 12;

/** The panel in which a day or a range is chosen. `presentDatePicker` makes one for each opening. */
@Component({ tag: 'orvo-date-picker', styleUrl: 'date-picker.css', scoped: true })
export class OrvoDatePicker {
  @Element() private readonly host!: HTMLOrvoDatePickerElement;
  private readonly ownId = uniqueId('date-picker');
  private calendar?: HTMLOrvoCalendarElement;

  @Prop() readonly minDate?: string;
  @Prop() readonly maxDate?: string;
  /** the date of the field */
  @Prop() readonly defaultDate?: string;
  @Prop() readonly startDate?: string;
  @Prop() readonly endDate?: string;
  @Prop() readonly isRange: boolean = false;
  /** The panel serves the second of two single fields. */
  @Prop() readonly isEndPicker: boolean = false;
  /** fields to type into, above the calendar */
  @Prop() readonly showInput: boolean = false;
  @Prop() readonly displayWeeks: boolean = false;
  @Prop() readonly isFullScreen: boolean = false;
  /** true for a day that may not be chosen */
  @Prop() readonly disableDates?: (date: Date) => boolean;
  /** code of what is wrong with the date of the field */
  @Prop() readonly error?: string;
  @Prop() readonly todayButtonLabel?: string;
  @Prop() readonly doneButtonLabel?: string;
  @Prop() readonly label?: string;
  @Prop({ mutable: true }) doneHandler: (chosen?: string | string[]) => void = () => undefined;
  @Prop({ mutable: true }) clearHandler?: () => void;

  @State() private daySelected?: string;
  @State() private range: IsoDateRange = {};
  @State() private isAnswered = false;
  @State() private isInModal = false;

  connectedCallback(): void {
    this.isInModal = !!this.host.closest('orvo-modal');
    addEventListener('resize', this.fitSpace);
  }

  disconnectedCallback(): void {
    removeEventListener('resize', this.fitSpace);
  }

  componentWillLoad(): void {
    const valid = (date?: string) => (isValidIsoDate(date) ? date : undefined);
    this.range = { start: valid(this.startDate), end: valid(this.endDate) };
    this.daySelected = valid(this.defaultDate) ?? (this.isEndPicker ? this.range.end : this.range.start);
  }

  componentDidLoad(): void {
    trackElementUsage(this.host);
    this.fitSpace();
  }

  @Method()
  async focusCalendar(): Promise<void> {
    this.fitSpace();
    await this.calendar?.focusDate();
  }

  @Listen('orvoDateSelected')
  protected takeDay(event: CustomEvent<{ date: string }>): void {
    const { date } = event.detail;
    this.isAnswered = true;
    if (this.isRange) {
      this.range = extendRange(this.range, date);
      return;
    }
    this.daySelected = date;
    if (!this.isInModal) this.doneHandler(date);
  }

  private readonly fitSpace = () => {
    const space = this.getAvailableSpace();
    if (space === undefined) return;
    const textSize = (parseFloat(getComputedStyle(document.documentElement).fontSize) || 16) / 16;
    const height = Math.floor((space / textSize - restOfCalendar) / 6);
    const dayHeight = Math.min(day.normal, Math.max(day.least, height)) * textSize;
    this.host.style.setProperty('--orvo-calendar-day-height', `${dayHeight}px`);
    this.host.style.setProperty('--orvo-calendar-space', `${Math.max(space, 200)}px`);
  };

  /** The height that the calendar may take in a modal, which itself doesn't scroll. */
  private getAvailableSpace(): number | undefined {
    const wrapper = this.host.closest('.modal-wrapper');
    if (!wrapper) return undefined;
    const margins = (element: Element | null) => {
      if (!element) return 0;
      const { marginTop, marginBottom } = getComputedStyle(element);
      return (parseFloat(marginTop) || 0) + (parseFloat(marginBottom) || 0);
    };
    const part = (selector: string) => this.host.querySelector(selector);
    const heightOf = (element: Element | null) => element?.getBoundingClientRect().height ?? 0;
    const inputs = part('.input-container');
    const used =
      (parseFloat(getComputedStyle(this.host).paddingTop) || 0) +
      heightOf(part('.header')) +
      heightOf(inputs) +
      margins(inputs) +
      heightOf(part('.footer-buttons'));
    const panel = heightOf(this.host);
    const spare = this.isFullScreen ? 0 : innerHeight - (panel + margins(wrapper));
    return panel - used + spare;
  }

  private takeTyped(value: string, end = false): void {
    const date = value || undefined;
    if (!this.isRange) this.daySelected = date;
    else this.range = end ? { ...this.range, end: date } : { ...this.range, start: date };
    this.isAnswered = true;
    if (!date) return;
    const [year, month, dayOfMonth] = date.split('-').map(Number);
    void this.calendar?.setDateGrid(year, month - 1, dayOfMonth);
  }

  /** The button also says what it will hand over. */
  private get doneLabel(): string {
    const said = (key: string, fallback: string, date?: string) => {
      const written = writeDay(date, 'LL');
      return text(`DATE_PICKER.${key}.message`, fallback + written, { date: written });
    };
    const start = (date?: string) => said('DONE_STARTDATE_SELECTED_LABEL', ', selected start date is ', date);
    const end = (date?: string) => said('DONE_ENDDATE_SELECTED_LABEL', ', selected end date is ', date);
    const none = () => said('DONE_NO_DATE_LABEL', ', no date selected');
    if (this.isRange) {
      if (!this.range.start) return this.doneText + none();
      return this.doneText + start(this.range.start) + (this.range.end ? end(this.range.end) : '');
    }
    if (this.isEndPicker && isValidIsoDate(this.startDate)) return this.doneText + start(this.startDate);
    if (!this.daySelected) return this.doneText + none();
    return this.doneText + said('DONE_DATE_SELECTED_LABEL', ', date selected is ', this.daySelected);
  }

  private get doneText(): string {
    return this.doneButtonLabel ?? text('DATE_PICKER.DONE_LABEL.message', 'Done');
  }

  /** A window that covers the page has nothing beside it to tap. */
  private renderHeader() {
    return (
      <div class="header">
        <orvo-button
          emphasis="low"
          iconOnly
          parentIcon="close"
          aria-label={text('DIALOG.CLOSE_BUTTON_TEXT.message', 'Close')}
          onClick={() => void this.host.closest('orvo-modal')?.dismiss()}
        ></orvo-button>
        <div class="title">{this.label}</div>
      </div>
    );
  }

  private renderField(label: string, value: string | undefined, end = false) {
    return [
      <orvo-label slot={end ? 'second-input' : undefined}>{label}</orvo-label>,
      <orvo-input
        slot={end ? 'second-input' : undefined}
        type="date"
        value={value ?? ''}
        minDate={this.minDate}
        maxDate={this.maxDate}
        disableDates={this.disableDates}
        isEndPicker={end}
        onOrvoChange={(event) => this.takeTyped(event.detail.value, end)}
      ></orvo-input>,
    ];
  }

  private renderFields() {
    return (
      <div class="input-container">
        <orvo-input-container noBottomMargin block doubleInput={this.isRange}>
          {this.isRange
            ? [
                this.renderField(text('DATE_PICKER.START_DATE_LABEL.message', 'Start Date'), this.range.start),
                this.renderField(text('DATE_PICKER.END_DATE_LABEL.message', 'End Date'), this.range.end, true),
              ]
            : this.renderField(text('DATE_PICKER.DATE_LABEL.message', 'Date'), this.daySelected)}
        </orvo-input-container>
      </div>
    );
  }

  private renderFooter() {
    const completesAtOnce = !this.isInModal && !this.isRange && !this.showInput;
    return (
      <div class="footer-buttons">
        {!this.isRange && this.clearHandler && (
          <orvo-button emphasis="low" onClick={() => this.clearHandler?.()}>
            {text('DATE_PICKER.CLEAR_LABEL.message', 'Clear')}
          </orvo-button>
        )}
        <orvo-button
          emphasis="low"
          tooltipText={text('DATE_PICKER.TODAY_TOOLTIP.message', 'Jump to today')}
          onClick={() => void this.calendar?.focusDate(formatIsoDate(new Date()))}
        >
          {this.todayButtonLabel ?? text('DATE_PICKER.TODAY_LABEL.message', 'Today')}
        </orvo-button>
        {!completesAtOnce && (
          <orvo-button
            class="done"
            aria-label={this.doneLabel}
            onClick={() => this.doneHandler(this.isRange ? endsOf(this.range) : this.daySelected)}
          >
            {this.doneText}
          </orvo-button>
        )}
      </div>
    );
  }

  render() {
    designSystemStore.get('dateLocale');
    const showsError = !!this.error && !this.isRange && !this.isAnswered;
    return (
      <Host class={{ 'orvo-date-picker-full-screen': this.isFullScreen, 'orvo-date-picker-in-modal': this.isInModal }}>
        {this.isFullScreen && this.renderHeader()}
        {this.showInput && this.renderFields()}
        <div class="calendar">
          <orvo-calendar
            ref={(calendar) => (this.calendar = calendar)}
            minDate={this.minDate}
            maxDate={this.maxDate}
            defaultDate={this.isRange ? undefined : this.daySelected}
            startDate={this.range.start}
            endDate={this.range.end}
            isRange={this.isRange}
            endPicker={this.isEndPicker}
            displayWeeks={this.displayWeeks}
            isFullScreen={this.isFullScreen}
            disableDates={this.disableDates}
            onOrvoDatePickerResize={this.fitSpace}
          ></orvo-calendar>
        </div>
        {showsError && (
          <orvo-assistive-message id={`${this.ownId}-error`} slot="message" type="error">
            {dateMessage(this.error!, { minDate: this.minDate, maxDate: this.maxDate })}
          </orvo-assistive-message>
        )}
        {this.renderFooter()}
      </Host>
    );
  }
}
