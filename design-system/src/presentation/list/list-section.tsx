/*
 * Draws a heading row for a list, with an optional divider above it and a second slot at its right
 * end. The role is settled on the host: a role that the page gave wins, then listitem inside an
 * orvo-list, else none.
 */
import { Component, Element, Host, Prop, h } from '@stencil/core';
import { trackElementUsage } from '../../foundation/element-usage';

/** The heading above some rows of a list. */
@Component({ tag: 'orvo-list-section', styleUrl: 'list-section.css', shadow: true })
export class OrvoListSection {
  @Element() host!: HTMLOrvoListSectionElement;

  /** A line above */
  @Prop() divider = true;
  @Prop() size = 'large';

  private pageRole: string | null = null;

  componentWillLoad() {
    // Read before the first render: after it the attribute could hold the listitem set below and
    // pass for the page's own choice.
    this.pageRole = this.host.getAttribute('role');
  }

  componentDidLoad() {
    trackElementUsage(this.host);
  }

  render() {
    const inList = this.host.closest('orvo-list') !== null; // which may hold nothing but items
    return (
      <Host role={this.pageRole ?? (inList ? 'listitem' : undefined)} class={{ [`orvo-select-${this.size}`]: true }}>
        {this.divider && <orvo-divider hasMargin={false}></orvo-divider>}
        <div class="row">
          <div class="left-heading">
            <slot></slot>
          </div>
          <div class="right-button">
            <slot name="right"></slot>
          </div>
        </div>
      </Host>
    );
  }
}
