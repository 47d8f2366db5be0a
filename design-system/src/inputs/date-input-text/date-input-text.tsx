/*
 * Renders a date as three inputs and keeps two states in step: the parts as typed and `value`, the
 * ISO date taken from them. User edits run through `updateInnerValues`, which tries a full date at
 * once and leaves a partial one alone until Enter or until the focus leaves the field. Changes of
 * `value`, from the page or from the field itself, run through `takeValue`, which updates the
 * parts and tells listeners. While `invalid` is set, an empty `value` doesn't wipe the parts, so
 * the user can correct what was typed.
 */
import { Component, Element, Event, type EventEmitter, Host, Method, Prop, State, Watch, h } from '@stencil/core';
import { parseIsoDate, readDay } from '../../foundation/date-reading';
import { designSystemStore } from '../../foundation/design-system-store';
import { trackElementUsage } from '../../foundation/element-usage';
import { isIsoDateFormat } from '../../foundation/iso-date';
import { KeyCode } from '../../foundation/key-codes';
import { createDesignSystemLogger } from '../../foundation/logger';
import { text } from '../../foundation/translation';
import { DateValidationCode, USUAL_LIMITS } from './date-codes';
import {
  type DatePart,
  type DateParts,
  emptyParts,
  isoTextOf,
  layoutOf,
  partLength,
  partsOf,
  readPasted,
  stepPart,
} from './date-parts';

const logger = createDesignSystemLogger('date-input');

const labels = { day: 'day', month: 'Month', year: 'Year' };

/** No month starts with a digit above 1, no day with one above 3: the next digit belongs to the next part. */
const highestFirstDigit: Record<DatePart, number> = { month: 1, day: 3, year: 9 };

/** Three small fields for day, month and year, in the order in which the user writes dates. */
@Component({ tag: 'orvo-date-input-text', styleUrl: 'date-input-text.css', shadow: { delegatesFocus: true } })
export class OrvoDateInputText {
  @Element() private readonly host!: HTMLOrvoDateInputTextElement;
  /**
   * Keyed by part and not by position, since the order depends on the format.
   */
  private readonly inputs: Partial<Record<DatePart, HTMLInputElement>> = {};
  /**
   * Set by a user's edit and reset by `complete`, so leaving an untouched field checks and reports
   * nothing.
   */
  private isEdited = false;
  private wasEmptyAtKeyDown = false;

  @Prop({ mutable: true }) value: string = '';
  @Prop() readonly minDate?: string = USUAL_LIMITS.minDate;
  @Prop() readonly maxDate?: string = USUAL_LIMITS.maxDate;
  @Prop() readonly disabled: boolean = false;
  @Prop() readonly readonly: boolean = false;
  @Prop() readonly error: boolean = false;
  @Prop() readonly required: boolean = false;
  /** true for a day that may not be chosen */
  @Prop() readonly disableDates?: (date: Date) => boolean;
  @Prop() readonly dayAriaLabel?: string;
  @Prop() readonly inputAriaLabel?: string;
  /** such as "MM-DD-YYYY"; else the format of the whole app */
  @Prop() readonly format?: string;
  /** What is typed, or was set, is no date that can be taken. */
  @Prop({ mutable: true }) invalid: boolean = false;
  @Prop({ mutable: true }) empty: boolean = true;

  @State() private innerValues: DateParts = emptyParts;

  @Event() orvoDateInputValueChanged!: EventEmitter<string>;
  @Event() orvoDateInputInvalid!: EventEmitter<DateValidationCode>;
  @Event() orvoDateInputCleared!: EventEmitter<void>;

  /**
   * Stencil calls this when `value` really changes, not when the same value is assigned again.
   * `showValue` has to come first: it may set `invalid`, and `getInvalidState` reads the parts
   * that it shows.
   */
  @Watch('value')
  protected takeValue(): void {
    this.showValue();
    if (this.invalid) {
      const code = this.getInvalidState(this.value);
      if (code) this.orvoDateInputInvalid.emit(code);
      else this.invalid = false;
    }
    this.orvoDateInputValueChanged.emit(this.value);
  }

  /**
   * Watchers don't run for the initial value, so its parts are filled here.
   */
  componentWillLoad(): void {
    if (this.value) this.showValue();
  }

  componentDidLoad(): void {
    trackElementUsage(this.host);
  }

  @Method()
  async setFocus(_viaKeyboard?: boolean): Promise<void> {
    this.inputs[this.layout.parts[0].name]?.focus();
  }

  @Method()
  async isEmpty(): Promise<boolean> {
    return !Object.values(this.innerValues).some(Boolean);
  }

  /** What keeps the typed parts, or the value, from being a date that can be taken. */
  @Method()
  async getErrorDetail(): Promise<DateValidationCode | undefined> {
    return this.empty ? undefined : this.getInvalidState(isoTextOf(this.innerValues));
  }

  /** Empties the parts too that are no date yet: while they are typed, `value` is empty already. */
  @Method()
  async clear(): Promise<void> {
    // Flag and parts are reset by hand, because assigning '' to a `value` that is already empty
    // runs no watcher.
    this.invalid = false;
    this.showParts(emptyParts);
    this.value = '';
  }

  private get dateFormat(): string {
    return this.format ?? designSystemStore.get('dateFormat') ?? 'L';
  }

  private get layout() {
    designSystemStore.get('dateLocale'); // the short date follows the locale
    return layoutOf(this.dateFormat);
  }

  /**
   * The one place that writes `innerValues`, which keeps `empty` in step with it.
   */
  private showParts(parts: DateParts): void {
    this.innerValues = parts;
    this.empty = !Object.values(parts).some(Boolean);
  }

  private showValue(): void {
    const { value } = this;
    if (!value) {
      // An empty value with `invalid` set comes from a refused date, such as 02/30/2024, whose
      // parts stay on show.
      if (!this.invalid) this.showParts(emptyParts);
      return;
    }
    // A page can assign something other than a string at run time.
    const day = typeof value === 'string' ? readDay(value) : undefined;
    if (!day) {
      this.invalid = true;
      this.refuseValue(value);
    } else if (isoTextOf(this.innerValues) !== day) {
      this.showParts(partsOf(day)); // who has just typed "5" isn't given "05"
    }
  }

  /**
   * "2023-02-29" has the right shape, so its parts are shown although there is no such day;
   * "29.02.2024" empties them.
   */
  private refuseValue(value: unknown): void {
    if (typeof value === 'string' && isIsoDateFormat(value)) {
      logger.error('The ISO string must be a valid date.');
      this.showParts(partsOf(value));
    } else {
      logger.error('The value must be a string using ISO 8601 format (YYYY-MM-DD).');
      this.showParts(emptyParts);
    }
    this.orvoDateInputInvalid.emit(DateValidationCode.InvalidDate);
  }

  /**
   * Typing, padding, pasting and stepping all end here. With some parts filled and others short,
   * `value` keeps the former date for now.
   */
  private updateInnerValues(parts: DateParts): void {
    this.isEdited = true;
    this.showParts(parts);
    const isFull = Object.entries(parts).every(([part, typed]) => typed.length === partLength[part as DatePart]);
    if (isFull) this.setPotentialDate();
    else if (this.empty) {
      this.invalid = false;
      // This tells the new value through the watcher, so listeners hear '' before the cleared
      // event.
      this.value = '';
      this.orvoDateInputCleared.emit();
    }
  }

  /** Takes what is typed as the value. With `force` what can't be taken leaves no value. */
  private setPotentialDate(force = false): void {
    const candidate = isoTextOf(this.innerValues);
    const code = this.getInvalidState(candidate);
    if (code) {
      this.orvoDateInputInvalid.emit(code);
      // A full date that is refused while typing is only reported; the former value stays until
      // the field is left or Enter is pressed.
      if (!force) return;
      // Must be set before `value` is emptied, or `showValue` would wipe the typed parts.
      this.invalid = true;
      this.value = '';
    } else if (this.value === candidate) {
      // Retyping the date that is already the value runs no watcher, so the flag and the event are
      // handled here.
      this.invalid = false;
      this.orvoDateInputValueChanged.emit(candidate);
    } else {
      this.value = candidate;
    }
  }

  /**
   * Returns the first problem found: no real date, outside the limits, missing parts, a short
   * year, a disabled day. An empty candidate falls back to the typed parts.
   */
  private getInvalidState(candidate: unknown): DateValidationCode | undefined {
    if (candidate && typeof candidate !== 'string') return DateValidationCode.InvalidDate;
    const typed = this.innerValues;
    const written = (candidate as string) || isoTextOf(typed);
    const day = written && readDay(written);
    if (written) {
      if (!day) return DateValidationCode.InvalidDate;
      // ISO days compare correctly as text: "1899-12-31" sorts before "1900-01-01". The limits
      // themselves are allowed, and an empty limit counts as none.
      if (day < (this.minDate || USUAL_LIMITS.minDate)) return DateValidationCode.PriorToMinDate;
      if (day > (this.maxDate || USUAL_LIMITS.maxDate)) return DateValidationCode.PosteriorToMaxDate;
    }
    // The keys are the absent parts joined in the order of the list below, so both must change
    // together. With only "05" typed as the month, the key is "day,year". If all three are absent
    // no key matches, so an empty field is no error.
    const missing: Record<string, DateValidationCode> = {
      'month,day': DateValidationCode.MissingDayMonth,
      'day,year': DateValidationCode.MissingDayYear,
      'month,year': DateValidationCode.MissingMonthYear,
      day: DateValidationCode.MissingDay,
      month: DateValidationCode.MissingMonth,
      year: DateValidationCode.MissingYear,
    };
    const absent = (['month', 'day', 'year'] as const).filter((part) => !typed[part]);
    if (missing[absent.join()]) return missing[absent.join()];
    if (typed.year && typed.year.length < partLength.year) return DateValidationCode.InvalidYearLength;
    // Asked last, so the callback only gets real days within the limits.
    if (day && this.disableDates?.(parseIsoDate(day))) return DateValidationCode.DisabledDate;
    return undefined;
  }

  private neighbour(part: DatePart, step: 1 | -1): HTMLInputElement | undefined {
    const names = this.layout.parts.map(({ name }) => name);
    // Beyond either end the index is -1 or 3, which gives no name and so no neighbour.
    const name = names[names.indexOf(part) + step];
    return name && this.inputs[name];
  }

  private readonly takeTyped = (part: DatePart, event: InputEvent) => {
    const input = event.target as HTMLInputElement;
    const isDeleted = event.inputType?.startsWith('delete');
    let digits = input.value.replace(/\D/g, '').slice(0, partLength[part]);
    // In "3/" the slash is stripped and the focus moves on; a lone slash leaves no digits and
    // stays put.
    const delimited = digits !== '' && digits !== input.value;
    // A 5 typed as the month becomes "05", while a 1 waits, as 10 to 12 are possible. Deletions
    // are exempt: taking the 0 from "05" would otherwise bring it straight back.
    if (!isDeleted && digits.length === 1 && +digits > highestFirstDigit[part]) digits = `0${digits}`;
    input.value = digits;
    // Has to precede the focus change below, which fires blur at once, and `padPart` then reads
    // the stored parts.
    this.updateInnerValues({ ...this.innerValues, [part]: digits });
    if (!isDeleted && (delimited || digits.length === partLength[part])) this.neighbour(part, 1)?.focus();
  };

  /** "5" is meant as "05" once its owner goes on. */
  private readonly padPart = (part: DatePart) => {
    // A lone 0 isn't padded, as it may be the start of "05".
    if (/^[1-9]$/.test(this.innerValues[part]) && part !== 'year') {
      this.updateInnerValues({ ...this.innerValues, [part]: `0${this.innerValues[part]}` });
    }
  };

  private readonly takePasted = (event: ClipboardEvent) => {
    const day = readPasted(event.clipboardData?.getData('text') ?? '', this.dateFormat);
    // Text that can't be read as a date is left to the browser's own paste.
    if (!day || this.readonly) return;
    event.preventDefault();
    this.updateInnerValues(partsOf(day));
  };

  private readonly pressKey = (part: DatePart, event: KeyboardEvent) => {
    // Noted before the key takes effect: on release, a part that was just emptied looks the same
    // as one that was empty before.
    this.wasEmptyAtKeyDown = !this.innerValues[part];
    const { keyCode } = event;
    if (keyCode === KeyCode.TAB) {
      const next = this.neighbour(part, event.shiftKey ? -1 : 1);
      // At the first or last part the browser's own Tab leaves the field.
      if (!next) return;
      event.preventDefault();
      event.stopPropagation(); // an overlay would take this field as one, and its Tab as leaving it
      next.focus();
    } else if (keyCode === KeyCode.ENTER) {
      this.complete();
    } else if (keyCode === KeyCode.UP || keyCode === KeyCode.DOWN) {
      // Comes before the check for a locked field, so the browser's own arrow handling is off
      // there too.
      event.preventDefault();
      if (this.readonly || this.disabled) return;
      this.updateInnerValues(stepPart(this.innerValues, part, keyCode === KeyCode.UP ? 1 : -1));
    } else if (keyCode === KeyCode.LEFT || keyCode === KeyCode.RIGHT) {
      // Only stops the caret; the move to the next part happens in `releaseKey`.
      event.preventDefault();
    }
  };

  private readonly releaseKey = (part: DatePart, event: KeyboardEvent) => {
    if (this.readonly || this.disabled) return;
    const { keyCode } = event;
    const deletes = keyCode === KeyCode.BACKSPACE || event.key === 'Delete';
    if (keyCode === KeyCode.RIGHT) this.neighbour(part, 1)?.focus();
    else if (keyCode === KeyCode.LEFT || (deletes && this.wasEmptyAtKeyDown)) this.neighbour(part, -1)?.focus();
    this.wasEmptyAtKeyDown = false;
  };

  /** Leaving, or Enter, which may send the form: a half-typed date must not leave the former one behind. */
  private complete(): void {
    if (!this.isEdited || this.empty) return;
    this.isEdited = false;
    this.setPotentialDate(true);
    // Shows the value in its full form, so a "5" left by Enter becomes "05". After a refusal the
    // parts stay as typed.
    if (!this.invalid && this.value) this.showParts(partsOf(this.value));
  }

  private readonly leave = (event: FocusEvent) => {
    // Moving between the parts also fires focusout. Only a target outside the three inputs, or
    // none, counts as leaving.
    if (!Object.values(this.inputs).includes(event.relatedTarget as HTMLInputElement)) this.complete();
  };

  /**
   * `aria-invalid` follows the `error` property set by the page, not the field's own `invalid`.
   */
  private renderPart(name: DatePart, placeholder: string) {
    const label = text(`DATE_INPUT_TEXT.${name.toUpperCase()}_ARIA_LABEL.message`, labels[name]).trim();
    return (
      <input
        key={name}
        ref={(input) => (this.inputs[name] = input)}
        class={{ 'datetime-edit-field': true, [`${name}-input`]: true }}
        data-automation={`orvo-date-input-text-${name}`}
        type="text"
        inputMode="numeric"
        pattern="\d*"
        autoComplete="off"
        maxLength={partLength[name]}
        placeholder={this.disabled ? '' : placeholder}
        disabled={this.disabled}
        readOnly={this.readonly}
        value={this.innerValues[name]}
        aria-label={(name === 'day' && this.dayAriaLabel) || label}
        aria-required={this.required ? 'true' : null}
        aria-invalid={this.error ? 'true' : null}
        onInput={(event) => this.takeTyped(name, event)}
        onPaste={this.takePasted}
        onKeyDown={(event) => this.pressKey(name, event)}
        onKeyUp={(event) => this.releaseKey(name, event)}
        onFocus={(event) => (event.target as HTMLInputElement).select()}
        onBlur={() => this.padPart(name)}
        onClick={(event) => (event.target as HTMLInputElement).select()}
      />
    );
  }

  render() {
    const { parts, delimiter } = this.layout;
    // A name given from outside by `aria-labelledby` replaces the built-in label.
    const named = this.host.hasAttribute('aria-labelledby');
    const label = this.inputAriaLabel ?? text('DATE_INPUT_TEXT.INPUT_ARIA_LABEL.message', 'date input');
    return (
      <Host
        role="group"
        {...(named ? {} : { 'aria-label': label })}
        tabindex={this.disabled ? '-1' : null}
        class={{ 'orvo-empty': this.empty, 'orvo-disabled': this.disabled, 'orvo-required': this.required }}
      >
        <div class="parts" onFocusout={this.leave}>
          {parts.map(({ name, placeholder }, index) => [
            index > 0 && !(this.disabled && !this.value) && (
              <span key={`before-${name}`} class="separate" aria-hidden="true">
                {delimiter}
              </span>
            ),
            this.renderPart(name, placeholder),
          ])}
        </div>
      </Host>
    );
  }
}
