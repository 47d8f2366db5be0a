/*
 * Draws one day as a button inside a presentational host and reports a click on it as
 * `orvoDateSelected` with the day's ISO date. Nearly everything comes in by props; the one state
 * it keeps itself is whether it is today. `disabled` and `unavailable` both block a choice, but
 * only `disabled` takes the button out of use, so an unavailable day can still be focused and
 * read. After its first render it emits `orvoDayLoaded`: from then on its button exists and
 * `setFocus` can act.
 */
import {
  Component,
  Element,
  Event,
  type EventEmitter,
  Host,
  Listen,
  Method,
  Prop,
  State,
  Watch,
  h,
} from '@stencil/core';
import { uniqueId } from '../../foundation/device';
import { formatIsoDate } from '../../foundation/iso-date';
import { text } from '../../foundation/translation';

/** One day of the calendar's table. */
@Component({ tag: 'orvo-calendar-day', styleUrl: 'calendar-day.css', scoped: true })
export class OrvoCalendarDay {
  @Element() private readonly host!: HTMLOrvoCalendarDayElement;
  private readonly ownId = uniqueId('calendar-day');
  private button?: HTMLButtonElement;

  /** day of the month */
  @Prop({ reflect: true }) readonly day?: number;
  @Prop() readonly date?: string;
  @Prop() readonly selected: boolean = false;
  @Prop() readonly inRange: boolean = false;
  @Prop() readonly startDate: boolean = false;
  @Prop() readonly endDate: boolean = false;
  @Prop() readonly disabled: boolean = false;
  /** can't be chosen, but can be read: it takes the focus */
  @Prop() readonly unavailable: boolean = false;
  /** the tab stop of the table */
  @Prop() readonly focusable: boolean = false;
  @Prop() readonly calendarDayAriaLabel?: string;

  @State() private currentDay = false;

  @Event() orvoDateSelected!: EventEmitter<{ date: string; eventMethod: 'click' }>;
  @Event() orvoDayLoaded!: EventEmitter<void>;

  @Watch('date')
  protected compareWithToday(): void {
    this.currentDay = this.date === formatIsoDate(new Date());
  }

  componentWillLoad(): void {
    // Stencil doesn't run a watcher for the first value of a prop, so the first comparison is made
    // here.
    this.compareWithToday();
  }

  componentDidLoad(): void {
    this.orvoDayLoaded.emit();
  }

  @Method()
  async setFocus(): Promise<void> {
    // Does nothing for a day that isn't the tab stop, so `focusable` must have been passed down
    // before the call.
    if (!this.disabled && this.focusable) this.button?.focus();
  }

  @Listen('click')
  protected choose(): void {
    // An unavailable day's button still fires clicks, so the check has to stand here and not only
    // in the button's `disabled`.
    if (this.date && this.isSelectable) this.orvoDateSelected.emit({ date: this.date, eventMethod: 'click' });
  }

  private get isSelectable(): boolean {
    return !this.disabled && !this.unavailable;
  }

  private get label(): string | undefined {
    // An unavailable button has no `disabled` attribute, so its name has to say it, as in "May 13,
    // 2024, disabled". Without a given label the bare number is read: "13, disabled".
    return this.isSelectable ? this.calendarDayAriaLabel : `${this.calendarDayAriaLabel ?? this.day}, disabled`;
  }

  private get tooltip(): string | undefined {
    // Today wins over selected: a day that is both shows "Current day".
    if (this.currentDay) return text('CALENDAR.CURRENT_DAY.message', 'Current day');
    return this.selected ? text('CALENDAR.SELECTED_DAY.message', 'Selected day') : undefined;
  }

  render() {
    const { tooltip } = this;
    const id = this.host.id || this.ownId;
    return (
      <Host
        id={id}
        role="presentation"
        class={{
          'orvo-day': true,
          'orvo-day-selectable': this.isSelectable,
          'orvo-selected': this.selected,
          'orvo-in-range': this.inRange,
          'orvo-current-day': this.currentDay,
          'orvo-range-start': this.startDate,
          'orvo-range-end': this.endDate,
          'orvo-disabled': !this.isSelectable,
          'orvo-unavailable': this.unavailable,
        }}
      >
        <button
          ref={(button) => (this.button = button)}
          id={`${id}-button`}
          class="orvo-calendar-day-button"
          type="button"
          aria-pressed={String(this.selected)}
          aria-current={this.currentDay ? 'date' : null}
          aria-label={this.label}
          tabIndex={this.focusable ? 0 : -1}
          disabled={this.disabled || !this.day}
        >
          {this.day}
        </button>
        {tooltip && <orvo-tooltip text={tooltip} selector={`#${id}-button`} hoverOnly></orvo-tooltip>}
      </Host>
    );
  }
}
