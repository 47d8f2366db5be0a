/*
 * Shows its slotted content and stops clicks on controls inside it, so that a click listener on
 * the surrounding card doesn't hear them.
 */
import { Component, Element, Listen, h } from '@stencil/core';
import { comesFromControlIn } from '../../foundation/controls';
import { trackElementUsage } from '../../foundation/element-usage';

@Component({ tag: 'orvo-card-content', styleUrl: 'card-content.css', shadow: true })
export class OrvoCardContent {
  @Element() host!: HTMLOrvoCardContentElement;

  componentDidLoad() {
    trackElementUsage(this.host);
  }

  @Listen('click')
  protected keepControls(event: MouseEvent): void {
    // Listeners on the control itself have already run when the click gets here.
    if (comesFromControlIn(this.host, event)) event.stopPropagation();
  }

  render() {
    return <slot></slot>;
  }
}
