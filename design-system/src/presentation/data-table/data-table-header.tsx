/*
 * Renders one bar from its props alone and keeps no state. Heading and selection text are decided
 * separately, so both can show at once. What the page adds comes in through slots, and the one for
 * the selection bar exists only while `selected` is set.
 */
import { Component, Element, Host, Prop, h } from '@stencil/core';
import { trackElementUsage } from '../../foundation/element-usage';
import { text } from '../../foundation/translation';

/** The bar above a data table: its heading or how much is selected, and what the page adds at either side. */
@Component({ tag: 'orvo-data-table-header', styleUrl: 'data-table-header.css', shadow: true })
export class OrvoDataTableHeader {
  @Element() private readonly host!: HTMLOrvoDataTableHeaderElement;

  @Prop() readonly headerId?: string;
  @Prop() readonly headingLevel: number = 1;
  @Prop() readonly heading?: string;
  @Prop() readonly selectionNumber?: number;
  /** shows how much is selected */
  @Prop() readonly selected: boolean = false;
  @Prop() readonly selectionLabel?: string;

  componentDidLoad(): void {
    trackElementUsage(this.host);
  }

  render() {
    // A missing number counts as 0: the bar then reads "0 selected", but the host goes without its
    // `orvo-selected` class.
    const count = this.selectionNumber ?? 0;
    // A label passed in is used as it stands, even an empty one. Only the translated text is
    // trimmed and put in lower case.
    const label = this.selectionLabel ?? text('DATA_TABLE.SELECTION_LABEL.message', 'selected').trim().toLowerCase();
    return (
      <Host class={{ 'orvo-selected': this.selected && count > 0 }}>
        <slot name="left"></slot>
        {this.heading && (
          <div class="heading" role="heading" aria-level={String(this.headingLevel)} id={this.headerId}>
            {this.heading}
          </div>
        )}
        {this.selected && (
          <div class="selection" role="status">
            {count} {label}
          </div>
        )}
        {this.selected && <slot name="selection-bar"></slot>}
        <div class="end">
          <slot name="right"></slot>
        </div>
      </Host>
    );
  }
}
