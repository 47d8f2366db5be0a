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
import { watchAttributes } from '../../foundation/host-attributes';
import { resolvePaletteColor } from '../../foundation/palette';

let instances = 0;

/** Turns one thing on or off. */
@Component({ tag: 'orvo-switch', styleUrl: 'switch.css', scoped: true })
export class OrvoSwitch {
  @Element() private readonly host!: HTMLOrvoSwitchElement;
  private native?: HTMLInputElement;
  private endNameWatch?: () => void;
  private readonly instanceId = `orvo-sw-${instances++}`;

  @Prop({ mutable: true }) checked: boolean = false;
  @Prop() readonly disabled: boolean = false;
  /** of the track while it is on */
  @Prop() readonly color: string = 'action';
  /** reported with each change; the instance's id unless set */
  @Prop({ mutable: true }) name?: string;
  @Prop() readonly value: string = 'on';
  /** id of the visible label */
  @Prop() readonly labelledBy?: string;

  @State() private hasFocus = false;

  @Event() orvoChange!: EventEmitter<{ checked: boolean; name: string; value: string }>;

  @Watch('checked')
  protected reportChecked(): void {
    this.orvoChange.emit({ checked: this.checked, name: this.name!, value: this.value });
  }

  connectedCallback(): void {
    this.endNameWatch = watchAttributes(this.host, ['aria-label'], () => forceUpdate(this));
  }

  disconnectedCallback(): void {
    this.endNameWatch?.();
  }

  componentWillLoad(): void {
    this.name ??= this.instanceId;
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
    this.hasFocus = true;
    this.native?.focus();
  }

  private readonly toggle = (event: Event) => {
    event.preventDefault();
    if (!this.disabled) this.checked = !this.checked;
  };

  private readonly toggleByKey = (event: KeyboardEvent) => {
    if (event.code !== 'Space' && event.code !== 'Enter') return;
    if (event.repeat) event.preventDefault();
    else this.toggle(event);
  };

  render() {
    const isOn = this.checked && !this.disabled;
    return (
      <Host
        role="presentation"
        class={{
          'orvo-switch-wrapper': true,
          'orvo-switch-has-focus': this.hasFocus,
          'orvo-switch-on': this.checked,
          'orvo-disabled': this.disabled,
        }}
        onClick={this.toggle}
      >
        <div class="orvo-switch">
          <input
            type="checkbox"
            role="switch"
            ref={(native) => (this.native = native)}
            id={this.instanceId}
            aria-label={this.host.getAttribute('aria-label')}
            aria-labelledby={this.labelledBy}
            aria-checked={String(this.checked)}
            checked={this.checked}
            disabled={this.disabled}
            onKeyDown={this.toggleByKey}
            onFocus={() => (this.hasFocus = true)}
            onBlur={() => (this.hasFocus = false)}
          />
          <div
            class="orvo-track"
            style={{ background: isOn ? resolvePaletteColor(this.color) : 'rgba(0, 0, 0, 0.4)' }}
          ></div>
        </div>
      </Host>
    );
  }
}
