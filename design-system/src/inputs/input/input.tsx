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
import { text } from '../../foundation/translation';
import { fieldAria, takeFieldRole, watchAriaAttributes } from '../field/aria-attributes';
import { ChangeReport } from '../field/change-report';
import { hasVisibleLabel } from '../field/field-frame';
import { type FieldState, FieldStateReport, fieldState } from '../field/field-state';

/** Templates give numbers as text too. */
const numberOrNone = (value: string | number | undefined) => (value === undefined || value === '' ? undefined : +value);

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
  private readonly ownId = uniqueId('orvo-input');
  private readonly changeReport = new ChangeReport(() => this.orvoChange.emit({ value: this.shownText }));
  private reportsChanges = false;
  private role?: string;
  private readonly stateReport = new FieldStateReport((state) => this.orvoStyle.emit(state));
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

  @State() private hasFocus = false;
  @State() private empty = true;

  @Event() orvoInputRequired!: EventEmitter<{ required: boolean }>;
  @Event() orvoInputDidLoad!: EventEmitter<void>;
  @Event() orvoStyle!: EventEmitter<FieldState>;
  @Event() orvoChange!: EventEmitter<{ value: string }>;
  @Event() orvoFocus!: EventEmitter<void>;
  @Event() orvoBlur!: EventEmitter<void>;

  @Watch('value')
  protected valueChanged(): void {
    this.empty = this.shownText === '' && !this.native?.validity.badInput;
    if (this.reportsChanges) this.changeReport.after(this.debounce);
  }

  @Watch('required')
  protected requiredChanged(): void {
    if (this.reportsChanges) this.orvoInputRequired.emit({ required: this.required });
  }

  connectedCallback(): void {
    this.stateReport.startAnew();
    this.stopWatchingAria = watchAriaAttributes(this.host, () => forceUpdate(this));
    if (this.reportsChanges) {
      this.orvoInputRequired.emit({ required: this.required });
      this.emitStyle();
    }
  }

  disconnectedCallback(): void {
    this.changeReport.cancel();
    this.stopWatchingAria?.();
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
  }

  componentDidRender(): void {
    // a page that takes a typed character back leaves `value` as it was: the native field still shows the character
    if (this.native && this.native.value !== this.shownText) this.native.value = this.shownText;
    this.emitStyle();
  }

  @Method()
  async setFocus(): Promise<void> {
    if (!this.disabled) this.native?.focus();
  }

  /** Looks again whether the field shows a value. */
  @Method()
  async setEmptyState(): Promise<void> {
    this.empty = !this.native || this.showsNothing(this.native);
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
    this.value = '';
    this.empty = true;
  }

  private get shownText(): string {
    return String(this.value ?? '');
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

  private renderNative() {
    this.role = takeFieldRole(this.host) ?? this.role;
    return (
      <input
        {...fieldAria(this.host, this.ownId, this.label, this.isInvalid)}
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
          {this.renderNative()}
          {this.clearInput && !this.empty && !this.readonly && !this.disabled && this.renderClearButton()}
        </div>
        <div class="input-end" {...focusOfButton}>
          <slot name="end"></slot>
        </div>
      </Host>
    );
  }
}
