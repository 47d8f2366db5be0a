/*
 * Passes its content through a slot; the carousel counts slides that are its direct children, so a
 * wrapped one is left out.
 */
import { Component, Element, Host, h } from '@stencil/core';
import { trackElementUsage } from '../../foundation/element-usage';

/** One slide of a carousel. */
@Component({ tag: 'orvo-slide', styleUrl: 'slide.css', shadow: true })
export class OrvoSlide {
  @Element() host!: HTMLOrvoSlideElement;

  componentDidLoad() {
    trackElementUsage(this.host);
  }

  render() {
    return (
      <Host>
        <slot></slot>
      </Host>
    );
  }
}
