import {
  Component,
  Element,
  Event,
  type EventEmitter,
  Host,
  Method,
  Prop,
  State,
  Watch,
  forceUpdate,
  h,
} from '@stencil/core';
import { trackElementUsage } from '../../foundation/element-usage';
import { uniqueId } from '../../foundation/device';
import { createHiddenSpan } from '../../foundation/hidden-span';
import { text } from '../../foundation/translation';
import { DateInputValidationCode } from '../date-input-text/date-codes';
import type { DateChoice } from '../date-picker/present-date-picker';
import { fieldAria, takeFieldRole, watchAriaAttributes } from '../field/aria-attributes';
import { ChangeReport } from '../field/change-report';
import type { FieldMessage } from '../field/field-message';
import { hasVisibleLabel } from '../field/field-frame';
import { type FieldState, FieldStateReport, fieldState } from '../field/field-state';
import { numberOrNone } from '../field/number-or-none';
import type { DateMode } from './date-mode';

/** The focus of a button in the field isn't the field's own. */
const endHere = (event: Event) => event.stopPropagation();
const focusOfButton = { onOrvoFocus: endHere, onOrvoBlur: endHere };

/** A tap on the clear button leaves the focus in the field, and the phone's keyboard open. */
const keepFocus = (event: Event) => event.preventDefault();

/** A field of one line. Its frame, label and messages come from the container around it. */
@Component({ tag: 'orvo-input', styleUrl: 'input.css', scoped: true })
export class OrvoInput {
  @Element() private readonly host!: HTMLOrvoInputElement;
  private native?: HTMLInputElement;
  private dateInput?: HTMLOrvoDateInputTextElement;
  private dateMode?: DateMode;
  private readonly ownId = uniqueId('orvo-input');
  private readonly changeReport = new ChangeReport(() => this.orvoChange.emit({ value: this.shownText }));
  private reportsChanges = false;
  private boundsMoved = false;
  private dropsHalfDate = false;
  private role?: string;
  private readonly stateReport = new FieldStateReport((state) => this.orvoStyle.emit(state));
  private readonly messageReport = new FieldStateReport<FieldMessage>(
    (message) => this.orvoFieldMessage.emit(message),
    '{}',
  );
  private stopWatchingAria?: () => void;

  @Prop() readonly type: string = 'text';
  @Prop({ mutable: true }) value?: string | null = '';
  @Prop() readonly disabled: boolean = false;
  @Prop() readonly readonly: boolean = false;
  @Prop() readonly required: boolean = false;
  @Prop() readonly error: boolean = false;
  /** the code of what is wrong with a date; any code counts as an error */
  @Prop({ mutable: true }) errorDetail?: string;
  /** "error" shows the error state */
  @Prop() readonly inputState?: string;
  @Prop() readonly placeholder?: string;
  /** accessible name of a field without a visible label */
  @Prop() readonly label?: string;
  @Prop() readonly clearInput: boolean = false;
  @Prop() readonly clearButtonAriaLabel?: string;
  @Prop() readonly smallFont: boolean = false;
  @Prop() readonly showNumberIncrement: boolean = false;
  /** milliseconds of pause in typing before a change is reported */
  @Prop() readonly debounce: number = 0;

  @Prop() readonly autocapitalize: string = '';
  @Prop() readonly autocomplete?: string;
  /** "on" or "off"; a boolean in newer browsers' own type of elements, which this one has to fit */
  // eslint-disable-next-line @typescript-eslint/no-explicit-any
  @Prop() readonly autocorrect: any = '';
  @Prop() readonly inputmode?: string;
  @Prop() readonly min?: string | number;
  @Prop() readonly max?: string | number;
  @Prop() readonly minlength?: string | number;
  @Prop() readonly maxlength?: string | number;
  @Prop() readonly name?: string;
  @Prop() readonly pattern?: string;
  @Prop() readonly step?: string | number;
  @Prop() readonly size?: string | number;
  @Prop() readonly spellcheck: boolean = false;
  /** keeps password managers off the field */
  @Prop() readonly ignoreLastpass: boolean = false;
  /** help under the field */
  @Prop() readonly description?: string;

  // of a date
  @Prop() readonly minDate?: string;
  @Prop() readonly maxDate?: string;
  /** true for a day that may not be chosen */
  @Prop() readonly disableDates?: (date: Date) => boolean;
  /** such as "MM-DD-YYYY" */
  @Prop() readonly format?: string;
  /** The calendar opens at it while the field is empty. */
  @Prop() readonly defaultDate?: string;
  @Prop() readonly startDate?: string;
  @Prop() readonly endDate?: string;
  /** The field holds the end of a range. */
  @Prop() readonly isEndPicker: boolean = false;
  /** The calendar shows the numbers of the weeks. */
  @Prop() readonly displayWeeks: boolean = false;
  /** The calendar has fields of its own to type into. */
  @Prop() readonly showInput: boolean = false;
  /** called with what the calendar hands back each time it closes */
  @Prop() readonly doneHandler?: (data: DateChoice | undefined) => void;

  @State() private hasFocus = false;
  @State() private empty = true;

  @Event() orvoInputRequired!: EventEmitter<{ required: boolean }>;
  @Event() orvoInputDidLoad!: EventEmitter<void>;
  @Event() orvoStyle!: EventEmitter<FieldState>;
  @Event() orvoChange!: EventEmitter<{ value: string }>;
  @Event() orvoFocus!: EventEmitter<void>;
  @Event() orvoBlur!: EventEmitter<void>;
  /** for the frame around the field */
  @Event() orvoFieldMessage!: EventEmitter<FieldMessage>;
  @Event() orvoDatePickerWillOpen!: EventEmitter<void>;
  @Event() orvoDatePickerDidOpen!: EventEmitter<void>;
  @Event() orvoDatePickerWillClose!: EventEmitter<void>;
  @Event() orvoDatePickerDidClose!: EventEmitter<void>;
  /** a date came from the calendar; `end` as `isEndPicker` */
  @Event() orvoDateInputted!: EventEmitter<{ date: string; end: boolean }>;

  @Watch('value')
  protected valueChanged(): void {
    this.dropsHalfDate = this.value === null;
    this.empty = this.shownText === '' && !this.native?.validity.badInput;
    if (this.reportsChanges) this.changeReport.after(this.debounce);
  }

  @Watch('minDate')
  @Watch('maxDate')
  @Watch('disableDates')
  protected boundsChanged(): void {
    this.boundsMoved = true;
  }

  @Watch('required')
  protected requiredChanged(): void {
    if (this.reportsChanges) this.orvoInputRequired.emit({ required: this.required });
  }

  connectedCallback(): void {
    this.stateReport.startAnew();
    this.messageReport.startAnew();
    this.stopWatchingAria = watchAriaAttributes(this.host, () => forceUpdate(this));
    this.dateMode?.connect();
    if (this.reportsChanges) {
      this.orvoInputRequired.emit({ required: this.required });
      this.emitStyle();
    }
  }

  disconnectedCallback(): void {
    this.changeReport.cancel();
    this.stopWatchingAria?.();
    this.dateMode?.disconnect();
  }

  componentWillLoad(): void {
    this.empty = this.shownText === '';
  }

  componentDidLoad(): void {
    trackElementUsage(this.host);
    this.orvoInputRequired.emit({ required: this.required });
    void this.setEmptyState();
    this.reportsChanges = true;
    this.orvoInputDidLoad.emit();
    if (this.type === 'date') void this.startDateMode();
  }

  componentDidRender(): void {
    // a page that takes a typed character back leaves `value` as it was: the native field still shows the character
    if (this.native && this.native.value !== this.shownText) this.native.value = this.shownText;
    this.emitStyle();
    this.messageReport.send(this.message);
    if (this.boundsMoved && this.dateMode && this.value) void this.checkDateRequired(); // they reached the inner field
    this.boundsMoved = false;
    if (this.dropsHalfDate && this.dateInput) void this.clearTextInput();
    this.dropsHalfDate = false;
  }

  @Method()
  async setFocus(): Promise<void> {
    if (!this.disabled) await (this.dateInput?.setFocus() ?? this.native?.focus());
  }

  /** Looks again whether the field shows a value. */
  @Method()
  async setEmptyState(): Promise<void> {
    this.empty = this.dateInput ? await this.dateInput.isEmpty() : !this.native || this.showsNothing(this.native);
  }

  /** Whether a date field holds a date that can be taken. If not, `errorDetail` says why. */
  @Method()
  async checkDateRequired(): Promise<boolean> {
    const isMissing = this.required && !this.shownText && !!(await this.dateInput?.isEmpty());
    const code = isMissing ? DateInputValidationCode.MissingValue : await this.dateInput?.getErrorDetail();
    this.showDateError(code);
    return !code;
  }

  @Method()
  async getValue(): Promise<string> {
    return this.shownText;
  }

  @Method()
  async getSelectionStart(): Promise<number | null> {
    return this.native?.selectionStart ?? null;
  }

  @Method()
  async clearTextInput(): Promise<void> {
    // a half-typed number shows a text while the value is empty: only the native field can drop it
    if (this.native) this.native.value = '';
    await this.dateInput?.clear();
    this.errorDetail = undefined;
    this.value = '';
    this.empty = true;
  }

  private get shownText(): string {
    return String(this.value ?? '');
  }

  private get message(): FieldMessage {
    return { description: this.description, error: this.dateMode?.message, errorDetail: this.errorDetail };
  }

  private get isInvalid(): boolean {
    return !this.disabled && (this.error || !!this.errorDetail || this.inputState === 'error');
  }

  private showsNothing(native: HTMLInputElement): boolean {
    return native.value === '' && !native.validity.badInput;
  }

  private emitStyle(): void {
    this.stateReport.send(fieldState(this, !this.empty, this.isInvalid));
  }

  private readonly takeTypedText = () => {
    this.empty = this.showsNothing(this.native!);
    this.value = this.native!.value;
  };

  private readonly takeFocus = () => {
    this.hasFocus = true;
    this.orvoFocus.emit();
  };

  private readonly loseFocus = () => {
    this.hasFocus = false;
    this.changeReport.flush();
    this.orvoBlur.emit();
  };

  /** Enter may send the form: what was typed has to be there before. */
  private readonly sendOnEnter = (event: KeyboardEvent) => {
    if (event.key === 'Enter') this.changeReport.flush();
  };

  private async startDateMode(): Promise<void> {
    const { DateMode } = await import('./date-mode');
    this.dateMode = new DateMode(this.host, {
      willOpen: () => this.orvoDatePickerWillOpen.emit(),
      didOpen: () => this.orvoDatePickerDidOpen.emit(),
      willClose: (date) => {
        if (date) this.orvoDateInputted.emit({ date, end: this.isEndPicker });
        this.orvoDatePickerWillClose.emit();
      },
      didClose: () => {
        this.orvoDatePickerDidClose.emit();
        void this.checkDateRequired();
      },
    });
    if (this.host.isConnected) this.dateMode.connect();
    if (this.value) await this.checkDateRequired();
  }

  private showDateError(code: string | undefined): void {
    // an end before its start is found, and forgiven, by the range around both fields
    if (code || this.errorDetail !== DateInputValidationCode.EndDateBeforeStartDate) this.errorDetail = code;
  }

  private readonly takeDate = (event: CustomEvent<string>) => {
    if (!this.dateInput!.invalid) this.showDateError(undefined);
    this.value = event.detail;
    this.empty = this.dateInput!.empty;
  };

  private readonly takeDateError = (event: CustomEvent<string>) => {
    this.showDateError(event.detail);
    this.empty = this.dateInput!.empty;
  };

  /** Who goes on to the calendar isn't done yet. */
  private readonly leaveDate = (event: FocusEvent) => {
    this.loseFocus();
    const button = (event.relatedTarget as Element | null)?.closest('orvo-button');
    if (button) button.addEventListener('focusout', this.checkUnlessOpen, { once: true });
    else void this.checkDateRequired();
  };

  private readonly checkUnlessOpen = () => {
    if (!this.dateMode?.isOpen) void this.checkDateRequired();
  };

  private describedBy(message: string | undefined, others: string | null): string | null {
    return [others, message && `${this.ownId}-message`].filter(Boolean).join(' ') || null;
  }

  private renderDate(message: string | undefined) {
    const aria = fieldAria(this.host, this.ownId, this.label, this.isInvalid);
    return (
      <orvo-date-input-text
        aria-labelledby={aria['aria-labelledby']}
        aria-describedby={this.describedBy(message, aria['aria-describedby'])}
        aria-invalid={this.isInvalid ? 'true' : null}
        inputAriaLabel={aria['aria-label'] ?? undefined}
        class={{ 'orvo-native-input': true, 'orvo-has-focus': this.hasFocus }}
        ref={(input) => (this.dateInput = input)}
        value={this.shownText}
        disabled={this.disabled}
        readonly={this.readonly}
        required={this.required}
        error={this.isInvalid}
        minDate={this.minDate}
        maxDate={this.maxDate}
        disableDates={this.disableDates}
        format={this.format}
        onOrvoDateInputValueChanged={this.takeDate}
        onOrvoDateInputInvalid={this.takeDateError}
        onFocusin={this.takeFocus}
        onFocusout={this.leaveDate}
      ></orvo-date-input-text>
    );
  }

  private renderNative(message: string | undefined) {
    const aria = fieldAria(this.host, this.ownId, this.label, this.isInvalid);
    this.role = takeFieldRole(this.host) ?? this.role;
    return (
      <input
        {...aria}
        aria-describedby={this.describedBy(message, aria['aria-describedby'])}
        role={this.role}
        class="orvo-native-input"
        ref={(native) => (this.native = native)}
        type={this.type}
        value={this.shownText}
        disabled={this.disabled}
        readOnly={this.readonly}
        required={this.required}
        placeholder={this.placeholder ?? ''}
        autoCapitalize={this.autocapitalize}
        autoComplete={this.autocomplete}
        autoCorrect={this.autocorrect || undefined}
        inputMode={this.inputmode}
        min={this.min}
        max={this.max}
        minLength={numberOrNone(this.minlength)}
        maxLength={numberOrNone(this.maxlength)}
        name={this.name}
        pattern={this.pattern}
        step={this.step}
        size={numberOrNone(this.size)}
        spellcheck={this.spellcheck}
        data-lpignore={String(this.ignoreLastpass)}
        onInput={this.takeTypedText}
        onFocus={this.takeFocus}
        onBlur={this.loseFocus}
        onKeyDown={this.sendOnEnter}
      />
    );
  }

  private renderClearButton() {
    const label = this.clearButtonAriaLabel ?? text('SEARCH.CLEAR.message', 'Clear');
    return (
      <div
        class="orvo-clear-icon-container"
        onMouseDown={keepFocus}
        {...focusOfButton}
        onClick={() => void this.clearTextInput()}
      >
        <orvo-button
          class="orvo-input-clear-icon"
          aria-label={label}
          tabindex="-1"
          emphasis="low"
          iconOnly
          type="button"
          smallHover={!hasVisibleLabel(this.host)}
        >
          <orvo-icon slot="icon-only" name="clear-empty"></orvo-icon>
        </orvo-button>
      </div>
    );
  }

  render() {
    const { error, description } = this.message;
    const spoken = [error, description].filter(Boolean).join(' ') || undefined;
    return (
      <Host
        aria-disabled={this.disabled ? 'true' : null}
        data-date-value={this.type === 'date' ? this.shownText : null}
        class={{
          'orvo-has-value': !this.empty,
          'orvo-has-focus': this.hasFocus,
          'orvo-input-is-readonly': this.readonly,
          'orvo-input-is-disabled': this.disabled,
          'orvo-small-font': this.smallFont,
          'orvo-date-input': this.type === 'date',
          'orvo-show-increment': this.showNumberIncrement,
          'orvo-time-input': this.type === 'time',
        }}
      >
        <div class="input-inner-container">
          {this.type === 'date' ? this.renderDate(spoken) : this.renderNative(spoken)}
          {spoken && createHiddenSpan({ id: `${this.ownId}-message` }, spoken)}
          {this.clearInput && !this.empty && !this.readonly && !this.disabled && this.renderClearButton()}
        </div>
        <div class="input-end" {...focusOfButton}>
          <slot name="end"></slot>
        </div>
      </Host>
    );
  }
}
