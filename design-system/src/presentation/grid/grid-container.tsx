import { Component, Element, Host, h } from '@stencil/core';
import { trackElementUsage } from '../../foundation/element-usage';
import { createDesignSystemLogger } from '../../foundation/logger';

const logger = createDesignSystemLogger('grid-container');

@Component({ tag: 'orvo-grid-container', styleUrl: 'grid-container.css', shadow: true })
export class OrvoGridContainer {
  @Element() host!: HTMLOrvoGridContainerElement;

  componentWillLoad() {
    if (!this.host.querySelector(':scope > orvo-grid')) {
      logger.warn('Grid container must have at least one orvo-grid as a child', this.host);
    }
  }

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
