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
import { breakpoints } from '../../foundation/breakpoints';
import { trackElementUsage } from '../../foundation/element-usage';
import { KeyCode } from '../../foundation/key-codes';
import type { RadioSelection } from '../radio-icon/radio-icon';

let instances = 0;

/** One labelled choice of several. It never clears itself: its group does, or the page. */
@Component({ tag: 'orvo-radio-button', styleUrl: 'radio-button.css', scoped: true })
export class OrvoRadioButton {
  @Element() private readonly host!: HTMLOrvoRadioButtonElement;
  private readonly labelId = `orvo-rb-${instances++}`;
  private icon?: HTMLOrvoRadioIconElement;
  private widerThanPhone?: MediaQueryList;

  @Prop({ mutable: true }) checked: boolean = false;
  @Prop() readonly disabled: boolean = false;
  @Prop() readonly name?: string;
  // eslint-disable-next-line @typescript-eslint/no-explicit-any
  @Prop() readonly value?: any;
  @Prop() readonly isMenuRadio: boolean = false;
  @Prop() readonly fullWidth: boolean = false;
  @Prop() readonly noRoundedCorners: boolean = false;
  @Prop() readonly isHorizontal: boolean = false;

  @State() private isChecked = false;
  @State() private isMobile = false;

  @Event() orvoSelect!: EventEmitter<RadioSelection>;
  // eslint-disable-next-line @typescript-eslint/no-explicit-any
  @Event() orvoRadioButtonValueChange!: EventEmitter<{ name?: string; oldValue: any; newValue: any }>;

  @Watch('checked')
  protected takeChecked(): void {
    this.isChecked = this.checked;
  }

  @Watch('value')
  protected reportValue(newValue: unknown, oldValue: unknown): void {
    this.orvoRadioButtonValueChange.emit({ name: this.name, oldValue, newValue });
  }

  connectedCallback(): void {
    this.widerThanPhone = matchMedia(`(min-width: ${breakpoints.XS}px)`);
    this.widerThanPhone.addEventListener('change', this.fitScreen);
    this.fitScreen();
  }

  disconnectedCallback(): void {
    this.widerThanPhone?.removeEventListener('change', this.fitScreen);
  }

  componentWillLoad(): void {
    if (this.checked) this.select();
  }

  componentDidLoad(): void {
    trackElementUsage(this.host);
  }

  @Method()
  async setFocus(_viaKeyboard?: boolean): Promise<void> {
    await this.icon?.setFocus();
  }

  @Listen('click')
  protected selectByClick(event: Event): void {
    event.preventDefault();
    this.choose();
    if (event.isTrusted && !this.isDisabled) void this.setFocus(); // arrow keys go on from here
  }

  @Listen('keydown')
  protected selectByKey(event: KeyboardEvent): void {
    if (event.keyCode !== KeyCode.ENTER && event.keyCode !== KeyCode.SPACE) return;
    event.preventDefault();
    event.stopPropagation();
    this.choose();
  }

  /** Arrow keys move the focus to the next choice, and that chooses it. */
  @Listen('orvoRadioIconChecked')
  protected choose(): void {
    if (!this.isDisabled && !this.isChecked) this.select();
  }

  private select(): void {
    this.checked = true;
    this.isChecked = true;
    this.orvoSelect.emit({ value: this.value, checked: true, focused: false });
  }

  private readonly fitScreen = () => {
    this.isMobile = !this.widerThanPhone?.matches;
  };

  private get isDisabled(): boolean {
    return this.disabled || !!this.host.closest('orvo-radio-group')?.disabled;
  }

  render() {
    return (
      <Host
        class={{
          'orvo-radio-item-disabled': this.isDisabled,
          'orvo-radio-horizontal': this.isHorizontal,
          'orvo-radio-full-width': this.fullWidth || this.isMenuRadio || this.isMobile,
          'orvo-radio-no-rounded-corners': this.noRoundedCorners,
        }}
      >
        <div class="orvo-radio-item-container">
          <orvo-radio-icon
            ref={(icon) => (this.icon = icon)}
            labelId={this.labelId}
            disabled={this.isDisabled}
            name={this.name}
            checked={this.isChecked}
            value={this.value}
          ></orvo-radio-icon>
          <label id={this.labelId} class="radio-content">
            <slot></slot>
          </label>
        </div>
      </Host>
    );
  }
}
