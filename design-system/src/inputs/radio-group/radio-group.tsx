import { Component, Element, Event, type EventEmitter, Host, Listen, Prop, Watch, forceUpdate, h } from '@stencil/core';
import { uniqueId } from '../../foundation/device';
import { trackElementUsage } from '../../foundation/element-usage';
import { text } from '../../foundation/translation';
import type { RadioSelection } from '../radio-icon/radio-icon';

/** Holds radio buttons of which one at most is chosen. */
@Component({ tag: 'orvo-radio-group', styleUrl: 'radio-group.css', shadow: true })
export class OrvoRadioGroup {
  @Element() private readonly host!: HTMLOrvoRadioGroupElement;
  private readonly groupName = uniqueId('orvo-radio-group');
  private isLoaded = false;

  /** the question; an `orvo-label` inside serves as well */
  @Prop() readonly label?: string;
  /** Of any type. The radio button of this value is the chosen one. */
  // eslint-disable-next-line @typescript-eslint/no-explicit-any
  @Prop({ mutable: true }) value?: any;
  @Prop() readonly disabled: boolean = false;
  @Prop() readonly fullWidth: boolean = false;
  @Prop() readonly isHorizontal: boolean = false;
  @Prop() readonly error: boolean = false;
  @Prop() readonly errorText?: string;

  /** The user chose another radio button. */
  // eslint-disable-next-line @typescript-eslint/no-explicit-any
  @Event() orvoChange!: EventEmitter<{ value: any }>;

  @Watch('value')
  protected showValue(): void {
    for (const radio of this.radios) radio.checked = this.hasValue && radio.value === this.value;
  }

  @Watch('disabled')
  protected showDisabled(): void {
    this.radios.forEach((radio) => forceUpdate(radio));
  }

  @Listen('orvoSelect')
  protected takeChoice(event: CustomEvent<RadioSelection>): void {
    const chosen = event.target as HTMLOrvoRadioButtonElement;
    if (!this.radios.includes(chosen)) return;
    for (const radio of this.radios) if (radio !== chosen) radio.checked = false;
    const isNew = this.value !== event.detail.value;
    this.value = event.detail.value;
    // What is chosen from the start is no change. A page may have unticked the choice: then it is made anew.
    const isByUser = chosen.classList.contains('hydrated');
    if (this.isLoaded && (isNew || isByUser)) this.orvoChange.emit({ value: this.value });
  }

  @Listen('orvoRadioButtonValueChange')
  protected takeNewValues(): void {
    if (this.hasValue) this.showValue();
  }

  /**
   * A radio button takes the focus for a choice. With several to choose from, whoever comes along by the Tab key, or is led
   * back to a question that was left out, hasn't answered it yet: arrow keys click, as a finger does.
   */
  @Listen('focus', { capture: true })
  protected letPass(event: FocusEvent): void {
    event.stopPropagation();
  }

  componentDidLoad(): void {
    trackElementUsage(this.host);
    this.isLoaded = true;
  }

  private get hasValue(): boolean {
    return this.value !== undefined && this.value !== null;
  }

  private get radios(): HTMLOrvoRadioButtonElement[] {
    return [...this.host.querySelectorAll('orvo-radio-button')];
  }

  private readonly adoptRadios = () => {
    // one name for all: arrow keys then move between them
    for (const radio of this.radios) {
      radio.name ||= this.groupName;
      if (this.isHorizontal) radio.isHorizontal = true;
      if (this.fullWidth) radio.fullWidth = true;
    }
    this.takeNewValues();
  };

  private slottedLabelId(): string | null {
    const label = this.host.querySelector(':scope > orvo-label');
    if (label && !label.id) label.id = `${this.host.id || this.groupName}-lbl`;
    return label?.id ?? null;
  }

  render() {
    return (
      <Host
        role="radiogroup"
        aria-label={this.label ?? this.host.getAttribute('aria-label')}
        aria-labelledby={this.label ? null : (this.host.getAttribute('aria-labelledby') ?? this.slottedLabelId())}
        aria-disabled={this.disabled ? 'true' : null}
        aria-invalid={this.error ? 'true' : null}
        {...(typeof this.value === 'string' && { value: this.value })}
        class={{ 'orvo-radio-group-horizontal': this.isHorizontal, 'orvo-radio-group-full-width': this.fullWidth }}
      >
        {this.label && (
          <div class="heading" aria-hidden="true">
            {this.label}
          </div>
        )}
        <div class="choices">
          <slot onSlotchange={this.adoptRadios}></slot>
        </div>
        {this.error && (
          <orvo-assistive-message type="error" class="error-label">
            {this.errorText ?? text('RADIOGROUP.ERROR.message', 'Required Selection')}
          </orvo-assistive-message>
        )}
      </Host>
    );
  }
}
