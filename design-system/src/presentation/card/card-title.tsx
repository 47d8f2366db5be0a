/*
 * Gives a card's title its own styles in a shadow root, with the text slotted in.
 */
import { Component, Element, h } from '@stencil/core';
import { trackElementUsage } from '../../foundation/element-usage';

@Component({ tag: 'orvo-card-title', styleUrl: 'card-title.css', shadow: true })
export class OrvoCardTitle {
  @Element() host!: HTMLOrvoCardTitleElement;

  componentDidLoad() {
    trackElementUsage(this.host);
  }

  render() {
    return <slot></slot>;
  }
}
