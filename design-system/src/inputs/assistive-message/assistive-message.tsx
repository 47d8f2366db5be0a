import { Component, Element, Host, Prop, h } from '@stencil/core';
import { trackElementUsage } from '../../foundation/element-usage';

/** The help or error line under a control. */
@Component({ tag: 'orvo-assistive-message', styleUrl: 'assistive-message.css', shadow: true })
export class OrvoAssistiveMessage {
  @Element() private readonly host!: HTMLOrvoAssistiveMessageElement;

  @Prop() readonly disabled: boolean = false;
  /** "error" is the one in use. Any type shows the icon of its name. */
  @Prop() readonly type?: string;
  /** another way to say that this is an error */
  @Prop() readonly inputState?: string;

  componentDidLoad(): void {
    trackElementUsage(this.host);
  }

  render() {
    const type = this.type || this.inputState;
    return (
      <Host
        aria-disabled={this.disabled ? 'true' : null}
        class={{
          'orvo-assistive-message-with-type': !!type,
          [`orvo-assistive-message-${type}`]: !!type,
          'orvo-assistive-message-disabled': this.disabled,
        }}
      >
        {type && <orvo-icon class="orvo-assistive-message-icon" role="presentation" size="s" name={type}></orvo-icon>}
        <div class="orvo-assistive-content">
          <slot name="start"></slot>
          <slot></slot>
        </div>
        <slot name="end"></slot>
      </Host>
    );
  }
}
