/*
 * Puts a card's subtitle in a shadow root with its own styles; the text comes through the slot.
 */
import { Component, Element, h } from '@stencil/core';
import { trackElementUsage } from '../../foundation/element-usage';

@Component({ tag: 'orvo-card-subtitle', styleUrl: 'card-subtitle.css', shadow: true })
export class OrvoCardSubtitle {
  @Element() host!: HTMLOrvoCardSubtitleElement;

  componentDidLoad() {
    trackElementUsage(this.host);
  }

  render() {
    return <slot></slot>;
  }
}
