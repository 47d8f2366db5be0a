/*
 * Lays out a card's slotted buttons and icons in two containers and stops clicks on controls among
 * them from bubbling to the card.
 */
import { Component, Element, Host, Listen, Prop, h } from '@stencil/core';
import { comesFromControlIn } from '../../foundation/controls';
import { trackElementUsage } from '../../foundation/element-usage';

@Component({ tag: 'orvo-card-footer', styleUrl: 'card-footer.css', shadow: true })
export class OrvoCardFooter {
  @Element() host!: HTMLOrvoCardFooterElement;

  /** The buttons share the full width. */
  @Prop() fill = false;

  componentDidLoad() {
    trackElementUsage(this.host);
  }

  @Listen('click')
  protected keepControls(event: MouseEvent): void {
    if (comesFromControlIn(this.host, event)) event.stopPropagation();
  }

  /**
   * There is no default slot: a child needs `slot="left"` or `slot="right"` to be shown.
   */
  render() {
    return (
      <Host class={{ 'orvo-fill': this.fill }}>
        <div class="orvo-card-footer-button-container">
          <slot name="left"></slot>
        </div>
        <div class="orvo-card-footer-icon-container">
          <slot name="right"></slot>
        </div>
      </Host>
    );
  }
}
