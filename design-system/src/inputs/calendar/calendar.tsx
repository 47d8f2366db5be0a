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
  forceUpdate,
  h,
} from '@stencil/core';
import { dayjs } from '../../foundation/date-library';
import { parseIsoDate, writeDay } from '../../foundation/date-reading';
import { designSystemStore } from '../../foundation/design-system-store';
import { trackElementUsage } from '../../foundation/element-usage';
import { moveFocusTo, prepareFocus } from '../../foundation/focus';
import { addDays, daysInMonth, earliestDay, formatIsoDate, isValidIsoDate, latestDay } from '../../foundation/iso-date';
import { type IsoDateRange, endsOf, extendRange } from '../../foundation/iso-date-range';
import { KeyCode } from '../../foundation/key-codes';
import { chunkArray } from '../../foundation/list-pieces';
import { text } from '../../foundation/translation';
import { monthAndYear, monthNames, startsWithYear, weekdayNames } from './calendar-names';

/**
 * Counted up per calendar, so that ids stay apart when several stand on one page: table headers,
 * tooltips and `cellOf` find elements by them.
 */
let instances = 0;

/** Further than this no arrow key looks for a day that isn't disabled. */
const daysToLookThrough = 366;

/** The days of one month, of which one day or a range is chosen. */
@Component({ tag: 'orvo-calendar', styleUrl: 'calendar.css', scoped: true })
export class OrvoCalendar {
  @Element() private readonly host!: HTMLOrvoCalendarElement;
  private readonly calendarId = `orvo-calendar-${instances++}`;
  private readonly controls: Partial<Record<'month' | 'year' | 'previous' | 'next', HTMLButtonElement>> = {};
  private list?: HTMLOrvoCalendarGridElement;
  /** the day that takes the focus as soon as it is drawn */
  private wish?: string;

  @Prop() readonly minDate?: string;
  @Prop() readonly maxDate?: string;
  @Prop({ mutable: true }) defaultDate?: string;
  @Prop() readonly startDate?: string;
  @Prop() readonly endDate?: string;
  @Prop() readonly isRange: boolean = false;
  /** The calendar belongs to the end of two single fields: what lies before `startDate` can't be chosen. */
  @Prop() readonly endPicker: boolean = false;
  @Prop() readonly isFullScreen: boolean = false;
  @Prop() readonly displayWeeks: boolean = false;
  /** true for a day that may not be chosen */
  @Prop() readonly disableDates?: (date: Date) => boolean;
  @Prop() readonly monthAriaLabel?: string;
  @Prop() readonly yearAriaLabel?: string;
  @Prop() readonly prevMonthAriaLabel?: string;
  @Prop() readonly nextMonthAriaLabel?: string;

  @State() private year = new Date().getFullYear();
  /** 0 to 11 */
  @State() private month = new Date().getMonth();
  @State() private daySelected?: string;
  /**
   * Give it a new object for each change: Stencil redraws on a new reference, not on a changed
   * field.
   */
  @State() private range: IsoDateRange = {};
  /**
   * A day number in the shown month, or null when each of its days is disabled and the table has
   * no tab stop.
   */
  @State() private focusDay: number | null = null;
  @State() private shownList?: 'months' | 'years';
  /** said after a press on a month button, which itself only changes its name */
  @State() private announcement = '';

  @Event() orvoDatePickerResize!: EventEmitter<void>;

  /**
   * A date that is invalid, disabled or before the start of an end picker selects nothing. The
   * shown month doesn't follow a later change.
   */
  @Watch('defaultDate')
  protected takeDefaultDate(): void {
    const day = this.defaultDate;
    this.daySelected = isValidIsoDate(day) && this.canBeChosen(day) ? day : undefined;
  }

  @Watch('startDate')
  protected takeStart(): void {
    this.range = { ...this.range, start: isValidIsoDate(this.startDate) ? this.startDate : undefined };
  }

  @Watch('endDate')
  protected takeEnd(): void {
    this.range = { ...this.range, end: isValidIsoDate(this.endDate) ? this.endDate : undefined };
  }

  componentWillLoad(): void {
    // The start comes first: `takeDefaultDate` checks the day against `range.start` by way of
    // `isUnavailable`.
    this.takeStart();
    this.takeEnd();
    this.takeDefaultDate();
    const shown = [this.defaultDate, this.range.start, this.range.end].find(isValidIsoDate);
    if (shown) this.showMonthOf(shown);
    else this.showNearest(this.year, this.month);
  }

  componentDidLoad(): void {
    trackElementUsage(this.host);
    if (!this.defaultDate) this.orvoDatePickerResize.emit();
  }

  componentDidRender(): void {
    this.grantWish();
    const { previous, next, year } = this.controls;
    // Inside a shadow tree `document.activeElement` would be the outer host, so the calendar's own
    // root is asked.
    const focused = (this.host.getRootNode() as Document | ShadowRoot).activeElement;
    // A month button that becomes disabled under the focus hands it to the other one, or to the
    // year selector if both are dead: with a maximum of 2024-06-05, Next leads to June and the
    // focus goes to Previous.
    if (focused && (focused === previous || focused === next) && (focused as HTMLButtonElement).disabled) {
      const other = focused === previous ? next : previous;
      (other?.disabled ? year : other)?.focus();
    }
  }

  /** Shows a month, 0 to 11. The given day becomes the tab stop of its table. */
  @Method()
  async setDateGrid(year: number, month: number, focusDay: number | null = null): Promise<void> {
    this.showMonth(year, month, focusDay);
  }

  /** In range mode the ends that are set, else the chosen day. */
  @Method()
  async getDateSelected(): Promise<string | string[] | undefined> {
    return this.isRange ? endsOf(this.range) : this.daySelected;
  }

  /** Moves the focus to a day, or to the one that is the tab stop now. */
  @Method()
  async focusDate(date?: string): Promise<void> {
    if (isValidIsoDate(date)) this.showMonthOf(date);
    this.shownList = undefined;
    // Taken from `focusDay`, not from `date`: for a disabled date `showMonth` has picked another
    // day.
    this.wish = this.focusDay === null ? undefined : this.dayOfMonth(this.focusDay);
    // `wish` is no state, so without this a call that changes nothing else would cause no render
    // to grant it.
    forceUpdate(this);
  }

  @Method()
  async selectRange(date: string): Promise<void> {
    if (this.range.start && this.range.end) this.defaultDate = undefined;
    this.range = extendRange(this.range, date);
    this.showMonthOf(date);
  }

  /** With a date nothing changes: besides the range's ends no other day is ever marked. */
  @Method()
  async clearSelected(date?: string): Promise<void> {
    if (date) return;
    this.daySelected = undefined;
    this.range = {};
  }

  @Method()
  async resetCalendar(): Promise<void> {
    this.defaultDate = undefined;
    await this.clearSelected();
  }

  @Method()
  async setNextMonth(): Promise<void> {
    this.showMonth(this.year, this.month + 1);
  }

  @Method()
  async setPrevMonth(): Promise<void> {
    this.showMonth(this.year, this.month - 1);
  }

  @Listen('orvoDateSelected')
  protected takeChoice(event: CustomEvent<{ date: string }>): void {
    if (this.isRange) void this.selectRange(event.detail.date);
    else this.daySelected = event.detail.date;
  }

  @Listen('orvoDayLoaded')
  protected grantWish(): void {
    // The wish stays until its day is there with a button: days of another month are new elements,
    // which may load after the calendar's own render.
    const cell = this.wish ? this.cellOf(this.wish) : undefined;
    if (!cell?.querySelector('button')) return;
    this.wish = undefined;
    void cell.setFocus();
  }

  private cellOf(day: string): HTMLOrvoCalendarDayElement | undefined {
    // Ids carry just the day number, so "-day1" may still be 1 June while 1 July is wanted; the
    // comparison of dates rules that out.
    const cell = this.host.querySelector<HTMLOrvoCalendarDayElement>(`#${this.calendarId}-day${+day.slice(8)}`);
    return cell?.date === day ? cell : undefined;
  }

  private get min(): string {
    return isValidIsoDate(this.minDate) ? this.minDate : earliestDay();
  }

  private get max(): string {
    return isValidIsoDate(this.maxDate) ? this.maxDate : latestDay();
  }

  private isDisabled(day: string): boolean {
    // Bounds are inclusive, and text order equals date order for ISO dates of equal length.
    // `disableDates` is asked only about days within the bounds.
    return day < this.min || day > this.max || !!this.disableDates?.(parseIsoDate(day));
  }

  private isUnavailable(day: string): boolean {
    // The start itself is allowed, for a period of one day. These days can still take the focus,
    // unlike disabled ones.
    return this.endPicker && !this.isRange && !!this.range.start && day < this.range.start;
  }

  private canBeChosen(day: string): boolean {
    return !this.isDisabled(day) && !this.isUnavailable(day);
  }

  private dayOfMonth(day: number): string {
    // Takes numbers beyond the month too, which `moveByKey` relies on: in June 2024, 0 gives
    // 2024-05-31 and 31 gives 2024-07-01.
    return formatIsoDate(new Date(this.year, this.month, day));
  }

  private get daysOfMonth(): string[] {
    return Array.from({ length: daysInMonth(this.month + 1, this.year) }, (_, index) => this.dayOfMonth(index + 1));
  }

  private showMonth(year: number, month: number, focusDay: number | null = null): void {
    const first = new Date(year, month, 1);
    if (Number.isNaN(first.getTime())) return;
    this.year = first.getFullYear();
    this.month = first.getMonth();
    // Reads `year` and `month`, so it has to come after they are set. Day 31 in June finds nothing
    // and falls back to `getFocusableDay`.
    const wanted = focusDay ? this.daysOfMonth[focusDay - 1] : undefined;
    this.focusDay = wanted && !this.isDisabled(wanted) ? focusDay : this.getFocusableDay();
  }

  private showMonthOf(day: string): void {
    const [year, month, date] = day.split('-').map(Number);
    this.showMonth(year, month - 1, date);
  }

  /** The month, or the next one that has days to choose from: beyond the bounds both month buttons would be dead. */
  private showNearest(year: number, month: number): void {
    const first = formatIsoDate(new Date(year, month, 1));
    const last = formatIsoDate(new Date(year, month + 1, 0));
    // With a minimum of 2024-03-10, going from January 2025 to the year 2024 would give a January
    // that ends before it, so March is shown.
    if (last < this.min) this.showMonthOf(this.min);
    else if (first > this.max) this.showMonthOf(this.max);
    else this.showMonth(year, month);
  }

  private getFocusableDay(): number | null {
    const days = this.daysOfMonth;
    const chosen = this.isRange ? this.range.start : this.daySelected;
    // The number of the chosen day is carried into other months: 20 May makes the 20th the tab
    // stop in June. With nothing chosen, 0 finds no day and drops out, as does 31 in June.
    const numbers = [chosen ? +chosen.slice(8) : 0, new Date().getDate()];
    const favourites = numbers.map((number) => days[number - 1]).filter(Boolean);
    // Prefers the chosen number, then today's, then the first day that can be chosen. If there is
    // none, an unavailable day will do, since it can be read.
    const day =
      [...favourites, ...days].find((candidate) => this.canBeChosen(candidate)) ??
      days.find((candidate) => !this.isDisabled(candidate));
    return day ? +day.slice(8) : null;
  }

  private readonly moveByKey = (event: KeyboardEvent) => {
    const day = (event.target as Element).closest('orvo-calendar-day')?.day;
    const last = daysInMonth(this.month + 1, this.year);
    if (!day) return;
    // Up and Down stop at the edge of the month and leave it only from there: on 4 May, Up aims at
    // -3 and lands on the 1st; from the 1st it gives 0, the last of April.
    const targets: Record<number, number> = {
      [KeyCode.LEFT]: day - 1,
      [KeyCode.RIGHT]: day + 1,
      [KeyCode.UP]: day === 1 ? 0 : Math.max(1, day - 7),
      [KeyCode.DOWN]: day === last ? last + 1 : Math.min(last, day + 7),
    };
    if (!(event.keyCode in targets)) return;
    event.preventDefault();
    const step = targets[event.keyCode] < day ? -1 : 1;
    let target = this.dayOfMonth(targets[event.keyCode]);
    // a disabled day doesn't take the focus: on to the next one, or weekends would be a wall
    for (let looked = 0; looked < daysToLookThrough && target >= this.min && target <= this.max; looked++) {
      // Unavailable days aren't skipped, as they can be read. With weekends disabled, Right from
      // Friday 17 May passes 18 and 19 and stops at 20.
      if (!this.isDisabled(target)) {
        this.cellOf(target)?.querySelector('button')?.focus(); // at once: Enter may follow before anything is drawn
        // Moves the tab stop along, and for a day of another month, which `cellOf` can't find yet,
        // also has it drawn and focused.
        void this.focusDate(target);
        return;
      }
      target = addDays(target, step);
    }
  };

  private readonly toggleList = (list: 'months' | 'years') => {
    if (this.shownList === list) {
      this.closeList();
      return;
    }
    this.shownList = list;
    this.announcement = '';
  };

  private readonly closeList = () => {
    // Read before `shownList` is cleared, as it tells which button opened the list and gets the
    // focus back.
    const selector = this.shownList === 'months' ? this.controls.month : this.controls.year;
    this.shownList = undefined;
    selector?.focus();
  };

  /** The list is new each time it opens. */
  private readonly takeList = (list?: HTMLOrvoCalendarGridElement) => {
    // Only a list not held yet gets the focus, so a repeated call for the same element doesn't
    // pull it back from a cell.
    if (list && list !== this.list) void prepareFocus(list).then(() => moveFocusTo(list));
    this.list = list;
  };

  @Listen('orvoItemSelected')
  protected chooseFromList(event: Event): void {
    const value = Number((event.target as HTMLOrvoCalendarGridCellElement).value);
    // The value is a month from 0 or a full year, depending on the open list. `closeList` comes
    // last because `shownList` is needed here.
    if (this.shownList === 'months') this.showNearest(this.year, value);
    else this.showNearest(value, this.month);
    this.closeList();
  }

  private step(months: 1 | -1): void {
    this.showMonth(this.year, this.month + months);
    this.announcement = monthAndYear(this.year, this.month);
  }

  private renderSelector(kind: 'month' | 'year', shown: string, label: string, tooltip: string) {
    const list = kind === 'month' ? 'months' : 'years';
    const id = `${this.calendarId}-${kind}`;
    // The hidden label and the shown value together form the name, as in "Month May". The keys let
    // Stencil match the elements again when a locale swaps the two selectors.
    return [
      <button
        key={kind}
        ref={(button) => (this.controls[kind] = button)}
        id={id}
        class="selector"
        type="button"
        aria-haspopup="grid"
        aria-expanded={String(this.shownList === list)}
        onClick={() => this.toggleList(list)}
      >
        <span class="hidden">{label} </span>
        {shown}
        <orvo-icon name="menu-caret-down" size="s" aria-hidden="true"></orvo-icon>
      </button>,
      <orvo-tooltip key={`${kind}-tooltip`} text={tooltip} selector={`#${id}`} hoverOnly></orvo-tooltip>,
    ];
  }

  private renderToolbar() {
    const selectors = [
      this.renderSelector(
        'month',
        monthNames()[this.month].full,
        this.monthAriaLabel ?? text('CALENDAR.MONTH_ARIA_LABEL.message', 'Month'),
        text('CALENDAR.MONTH_SELECTOR_TOOLTIP.message', 'Choose month'),
      ),
      this.renderSelector(
        'year',
        String(this.year),
        this.yearAriaLabel ?? text('CALENDAR.YEAR_ARIA_LABEL.message', 'Year'),
        text('CALENDAR.YEAR_SELECTOR_TOOLTIP.message', 'Choose year'),
      ),
    ];
    const previousMonth = { monthYear: monthAndYear(this.year, this.month - 1) };
    const nextMonth = { monthYear: monthAndYear(this.year, this.month + 1) };
    // A month button is dead when the nearest day on its side lies out of bounds: with a minimum
    // of 2024-03-10, March looks at 2024-02-29 and blocks Previous, while April looks at
    // 2024-03-31 and doesn't.
    return (
      <div class="toolbar">
        <div
          role="group"
          aria-label={text('TOOLBAR.MONTH_YEAR_ARIA_LABEL.message', 'Month and year button group')}
          class="selectors"
        >
          {startsWithYear() ? selectors.reverse() : selectors}
        </div>
        <div
          role="group"
          aria-label={text('TOOLBAR.MONTH_NAVIGATION_ARIA_LABEL.message', 'Month navigation button group')}
          class={{ steps: true, away: !!this.shownList }}
        >
          <button
            ref={(button) => (this.controls.previous = button)}
            class="step"
            type="button"
            aria-label={
              this.prevMonthAriaLabel ??
              text('CALENDAR.PREVIOUS_MONTH_ARIA_LABEL.message', 'Previous month', previousMonth)
            }
            disabled={formatIsoDate(new Date(this.year, this.month, 0)) < this.min}
            onClick={() => this.step(-1)}
          >
            <orvo-icon name="paginate-left" aria-hidden="true"></orvo-icon>
          </button>
          <button
            ref={(button) => (this.controls.next = button)}
            class="step"
            type="button"
            aria-label={
              this.nextMonthAriaLabel ?? text('CALENDAR.NEXT_MONTH_ARIA_LABEL.message', 'Next month', nextMonth)
            }
            disabled={formatIsoDate(new Date(this.year, this.month + 1, 1)) > this.max}
            onClick={() => this.step(1)}
          >
            <orvo-icon name="paginate-right" aria-hidden="true"></orvo-icon>
          </button>
        </div>
      </div>
    );
  }

  private renderHeader(id: string, full: string, short: string) {
    return (
      <th scope="col" id={id}>
        <span class="hidden">{full}</span>
        <span id={`${id}-label`} aria-hidden="true">
          {short}
        </span>
        <orvo-tooltip text={full} selector={`#${id}-label`} hoverOnly></orvo-tooltip>
      </th>
    );
  }

  private renderDay(day: string) {
    const { start, end } = this.range;
    const isStart = this.isRange && day === start;
    const isEnd = this.isRange && day === end;
    const isSelected = !this.isRange && day === this.daySelected;
    // The first match wins, so a range of one day is read as its start.
    const suffix =
      (isSelected && text('CALENDAR.SELECTED_ARIA_LABEL.message', ', selected')) ||
      (isStart && text('CALENDAR.START_DATE_ARIA_LABEL.message', ', start date')) ||
      (isEnd && text('CALENDAR.END_DATE_ARIA_LABEL.message', ', end date')) ||
      '';
    const number = +day.slice(8);
    // Keyed by date, so another month brings new elements, not changed ones. `inRange` needs two
    // different ends: a range of one day is marked as start and end only.
    return (
      <orvo-calendar-day
        key={day}
        id={`${this.calendarId}-day${number}`}
        day={number}
        date={day}
        calendarDayAriaLabel={writeDay(day, 'LL') + suffix}
        focusable={number === this.focusDay}
        selected={isSelected || isStart || isEnd}
        inRange={this.isRange && !!start && !!end && start < end && day >= start && day <= end}
        startDate={isStart}
        endDate={isEnd}
        disabled={this.isDisabled(day)}
        unavailable={this.isUnavailable(day)}
      ></orvo-calendar-day>
    );
  }

  private renderWeek(row: number, offset: number, days: string[]) {
    // The day may lie past the month but still in the row: in June 2024 with Sunday first, row 5
    // gives 36, which is 6 July, the Saturday after the 30th.
    const week = dayjs(new Date(this.year, this.month, 1 + 7 * row)).week();
    const weekId = `${this.calendarId}-week-${week}`;
    return (
      <tr key={row}>
        {this.displayWeeks && (
          <th scope="row" id={weekId} class="week">
            <span class="hidden">
              {text('CALENDAR.WEEK_NUMBER_LABEL.message', `Week ${week}`, { number: String(week) })}
            </span>
            <span aria-hidden="true">{week}</span>
          </th>
        )}
        {Array.from({ length: 7 }, (_, column) => {
          // Outside the month the index finds nothing and the cell stays empty: with offset 6,
          // column 5 of the first row gives -1 and column 6 gives 0, the 1st.
          const day = days[7 * row + column - offset];
          const headers = `${this.calendarId}-weekday-${column}${this.displayWeeks ? ` ${weekId}` : ''}`;
          return (
            <td key={column} headers={headers}>
              {day && this.renderDay(day)}
            </td>
          );
        })}
      </tr>
    );
  }

  private renderDays() {
    const days = this.daysOfMonth;
    // Empty cells before the 1st. Adding 7 keeps it from going negative: a Sunday, 0, in a week
    // from Monday, 1, gives 6.
    const offset = (new Date(this.year, this.month, 1).getDay() - dayjs.localeData().firstDayOfWeek() + 7) % 7;
    const rows = Math.ceil((offset + days.length) / 7);
    return (
      <table aria-label={monthAndYear(this.year, this.month)} onKeyDown={this.moveByKey}>
        <thead>
          <tr>
            {this.displayWeeks &&
              this.renderHeader(
                `${this.calendarId}-weeks`,
                text('CALENDAR.WEEK_NUMBER.message', 'Week number'),
                text('CALENDAR.WEEK_NUMBER.message', 'Wk', { context: 'abbr' }),
              )}
            {weekdayNames().map(({ full, short }, column) =>
              this.renderHeader(`${this.calendarId}-weekday-${column}`, full, short),
            )}
          </tr>
        </thead>
        <tbody>{Array.from({ length: rows }, (_, row) => this.renderWeek(row, offset, days))}</tbody>
      </table>
    );
  }

  private renderList(label: string, cells: { value: number; shown: string; label: string; props: object }[]) {
    // The key differs between months and years, so a change from one to the other makes a new list
    // and `takeList` gives it the focus. Rows of three match the step of Up and Down in the grid.
    return (
      <orvo-calendar-grid
        key={this.shownList}
        shown
        aria-label={label}
        ref={this.takeList}
        onOrvoItemCanceled={this.closeList}
      >
        {chunkArray(cells, 3).map((row) => (
          <div class="orvo-grid-row" role="row">
            {row.map((cell) => (
              <orvo-calendar-grid-cell value={String(cell.value)} gridCellAriaLabel={cell.label} {...cell.props}>
                {cell.shown}
              </orvo-calendar-grid-cell>
            ))}
          </div>
        ))}
      </orvo-calendar-grid>
    );
  }

  private renderMonths() {
    const [minYear, minMonth] = this.min.split('-').map(Number);
    const [maxYear, maxMonth] = this.max.split('-').map(Number);
    const today = new Date().getMonth();
    // Months are barred only when both bounds lie in one year, as with March to October 2024.
    // Otherwise they stay open, and `showNearest` moves a choice beyond a bound to the month of
    // that bound.
    return this.renderList(
      text('CALENDAR.MONTH_ARIA_LABEL.message', 'Month'),
      monthNames().map(({ full, short }, month) => ({
        value: month,
        shown: short,
        label: full,
        props: {
          selected: month === this.month,
          current: month === today,
          disabled: minYear === maxYear && (month + 1 < minMonth || month + 1 > maxMonth),
        },
      })),
    );
  }

  private renderYears() {
    const [first, last] = [this.min, this.max].map((day) => +day.slice(0, 4));
    const today = new Date().getFullYear();
    // Both end years are included: 2004 to 2044 makes 41. A maximum before the minimum leaves the
    // list empty.
    return this.renderList(
      text('CALENDAR.YEAR_ARIA_LABEL.message', 'Year'),
      Array.from({ length: Math.max(0, last - first + 1) }, (_, index) => first + index).map((year) => ({
        value: year,
        shown: String(year),
        label: String(year),
        props: { selected: year === this.year, current: year === today },
      })),
    );
  }

  render() {
    designSystemStore.get('dateLocale'); // names, their order and the week follow the locale
    // The live region is drawn even when empty, since screen readers report changes in a region
    // that is already there. An open list takes the table's place.
    return (
      <Host class={{ 'orvo-calendar-full-screen': this.isFullScreen, 'orvo-calendar-with-weeks': this.displayWeeks }}>
        {this.renderToolbar()}
        <span class="hidden" aria-live="polite">
          {this.announcement}
        </span>
        {this.shownList === 'months' && this.renderMonths()}
        {this.shownList === 'years' && this.renderYears()}
        {!this.shownList && (
          <div key="days" class="days">
            {this.renderDays()}
          </div>
        )}
      </Host>
    );
  }
}
