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
import { trackElementUsage } from '../../foundation/element-usage';
import { KeyCode } from '../../foundation/key-codes';

export interface RadioSelection {
  // eslint-disable-next-line @typescript-eslint/no-explicit-any
  value: any;
  checked: boolean;
  focused: boolean;
}

/**
 * The round mark of a choice. No shadow root: the browser moves between the native inputs of one name by arrow keys, but
 * only when it finds them in one tree.
 */
@Component({ tag: 'orvo-radio-icon', styleUrl: 'radio-icon.css', scoped: true })
export class OrvoRadioIcon {
  @Element() private readonly host!: HTMLOrvoRadioIconElement;
  private native?: HTMLInputElement;

  @Prop({ mutable: true }) checked: boolean = false;
  @Prop() readonly disabled: boolean = false;
  /** whether Tab stops here */
  @Prop() readonly focusable: boolean = true;
  // eslint-disable-next-line @typescript-eslint/no-explicit-any
  @Prop() readonly value?: any;
  @Prop() readonly name?: string;
  @Prop() readonly labelId?: string;

  @State() private hasFocus = false;

  @Event() orvoSelect!: EventEmitter<RadioSelection>;
  @Event() orvoRadioIconChecked!: EventEmitter<{ checked: true }>;

  @Watch('checked')
  protected reportChecked(): void {
    if (this.native) this.native.checked = this.checked;
    // the radio button around it reports the choice itself
    if (this.host.parentElement?.classList.contains('orvo-radio-item-container')) return;
    this.orvoSelect.emit({ value: this.value, checked: this.checked, focused: this.hasFocus });
  }

  componentDidLoad(): void {
    trackElementUsage(this.host);
  }

  componentDidRender(): void {
    // a click whose default was prevented sets the native input back
    if (this.native) this.native.checked = this.checked;
  }

  @Method()
  async setFocus(_viaKeyboard?: boolean): Promise<void> {
    this.native?.focus();
  }

  @Listen('click')
  protected check(): void {
    if (!this.disabled) this.checked = true;
  }

  @Listen('keydown')
  protected passKeyOn(event: KeyboardEvent): void {
    if (event.keyCode !== KeyCode.ENTER && event.keyCode !== KeyCode.SPACE) return;
    const { key, code, keyCode } = event;
    this.native?.dispatchEvent(new KeyboardEvent('keydown', { key, code, keyCode, bubbles: false }));
  }

  private readonly takeFocus = () => {
    this.hasFocus = true;
    this.checked = true;
    this.orvoRadioIconChecked.emit({ checked: true });
  };

  render() {
    return (
      <Host class={{ 'orvo-radio-icon-disabled': this.disabled }}>
        <input
          type="radio"
          ref={(native) => (this.native = native)}
          tabIndex={this.disabled || !this.focusable ? -1 : 0}
          aria-labelledby={this.labelId}
          aria-checked={String(this.checked)}
          disabled={this.disabled}
          name={this.name}
          checked={this.checked}
          value={this.value}
          onFocus={this.takeFocus}
          onBlur={() => (this.hasFocus = false)}
        />
        <div class="orvo-radio-button-rippled"></div>
      </Host>
    );
  }
}
