import { Component, Element, Host, h } from '@stencil/core';
import { trackElementUsage } from '../../foundation/element-usage';

/** Root of an application: overlays are attached to the first one in the document. */
@Component({ tag: 'orvo-app', styleUrl: 'app.css', scoped: true })
export class OrvoApp {
  @Element() host!: HTMLOrvoAppElement;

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
