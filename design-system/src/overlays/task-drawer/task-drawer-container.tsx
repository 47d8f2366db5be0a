/*
 * Wraps the drawer container and passes its content on: what has no slot name lands in the
 * container's default slot, and the page's main content in its slot for that.
 */
import { Component, Element, Host, Prop, h } from '@stencil/core';
import { trackElementUsage } from '../../foundation/element-usage';

/** Task drawers beside the page's main content. */
@Component({ tag: 'orvo-task-drawer-container', styleUrl: 'task-drawer-container.css', shadow: true })
export class OrvoTaskDrawerContainer {
  @Element() el!: HTMLOrvoTaskDrawerContainerElement;

  @Prop() disableInert = false;
  @Prop() showBackdrop = true;

  componentDidLoad() {
    trackElementUsage(this.el);
  }

  render() {
    // Inline sizes on the host are handed to the inner container at each render; a height of 600px
    // alone leaves the width empty.
    const { width, height } = this.el.style;
    return (
      <Host>
        <orvo-drawer-container
          style={{ width, height }}
          disableInert={this.disableInert}
          showBackdrop={this.showBackdrop}
        >
          <div>
            <slot></slot>
          </div>
          <div slot="base-main-content" class="main-content">
            <slot name="task-main-content"></slot>
          </div>
        </orvo-drawer-container>
      </Host>
    );
  }
}
