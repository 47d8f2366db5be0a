import { Component, Element, Host, h } from '@stencil/core';
import { trackElementUsage } from '../../foundation/element-usage';

/** One step: of a stepper, or of a list of steps that stand one below the other. */
@Component({ tag: 'orvo-step', styleUrl: 'step.css', shadow: true })
export class OrvoStep {
  @Element() host!: HTMLOrvoStepElement;

  componentDidLoad() {
    trackElementUsage(this.host);
  }

  render() {
    return (
      <Host>
        <div class="marker"></div>
        <div class="content">
          <slot></slot>
        </div>
      </Host>
    );
  }
}
