import { Component, Element, Host, Listen, Prop, h } from '@stencil/core';
import { trackElementUsage } from '../../foundation/element-usage';
import type { PageChange } from '../../navigation/paginator/paginator';

type Table = HTMLElement & { range?: PageChange['range']; dataSource?: unknown[] | null; canSelectAll?: boolean };

/** Frames a table with its paginator, and tells the table which page to show. */
@Component({ tag: 'orvo-data-table-container', styleUrl: 'data-table-container.css', shadow: true })
export class OrvoDataTableContainer {
  @Element() host!: HTMLOrvoDataTableContainerElement;

  /** "fluid" takes the full width, without a line around it; else a CSS length. */
  @Prop() width?: string;
  @Prop() heading?: string;

  componentDidLoad() {
    trackElementUsage(this.host);
  }

  private get table(): Table | null {
    return this.host.querySelector<Table>('orvo-data-table, orvo-data-driven-table');
  }

  @Listen('orvoPageWillLoad')
  @Listen('orvoPageChanged')
  protected showPage(event: CustomEvent<PageChange>): void {
    if (this.table) this.table.range = event.detail.range;
    queueMicrotask(() => this.offerSelectAll()); // the page may be about to hand over the rows
  }

  /** All rows can be selected only when all are there. */
  private offerSelectAll(): void {
    const { table } = this;
    const paginator = this.host.querySelector('orvo-paginator');
    if (!paginator || !table || !('dataSource' in table)) return;
    table.canSelectAll = table.dataSource?.length === paginator.totalItems;
  }

  render() {
    const isFluid = this.width === 'fluid';
    const style = this.width ? { width: isFluid ? '100%' : this.width } : undefined;
    const classes = {
      'orvo-table-container-wrapper': true,
      'orvo-table-container-wrapper--is-borderless': isFluid,
      'orvo-table-container-wrapper--has-border': !isFluid,
    };
    return (
      <Host style={style}>
        <div class={classes} style={style}>
          {this.heading && <h2>{this.heading}</h2>}
          <slot></slot>
        </div>
      </Host>
    );
  }
}
