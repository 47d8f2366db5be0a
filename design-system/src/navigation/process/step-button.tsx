import { Component, Element, Host, Prop, h } from '@stencil/core';
import { trackElementUsage } from '../../foundation/element-usage';

/** The round mark of a step, with its number or icon. The step around it is what can be pressed. */
@Component({ tag: 'orvo-step-button', styleUrl: 'step-button.css', shadow: true })
export class OrvoStepButton {
  @Element() host!: HTMLOrvoStepButtonElement;

  @Prop() isActive = true;
  @Prop() isCompleted = false;
  @Prop() disabled = false;

  componentDidLoad() {
    trackElementUsage(this.host);
  }

  render() {
    const classes = {
      'orvo-disabled': this.disabled,
      'orvo-is-active': this.isActive && !this.disabled,
      'orvo-is-completed': this.isCompleted,
    };
    return (
      <Host class={classes}>
        <slot></slot>
        <span class="focus-border"></span>
      </Host>
    );
  }
}
