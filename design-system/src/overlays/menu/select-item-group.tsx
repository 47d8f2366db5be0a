import { Component, Element, Host, Method, Prop, h } from '@stencil/core';
import { trackElementUsage } from '../../foundation/element-usage';
import { moveFocusTo } from '../../foundation/focus';

/** The box around the rows of an open menu or list; it scrolls. */
@Component({ tag: 'orvo-select-item-group', styleUrl: 'select-item-group.css', shadow: true })
export class OrvoSelectItemGroup {
  @Element() private readonly host!: HTMLOrvoSelectItemGroupElement;

  /** more rows come while scrolling */
  @Prop() readonly infiniteScroll: boolean = false;
  /** its rows are choices, not commands */
  @Prop() readonly selectable: boolean = false;
  @Prop() readonly singleSelect: boolean = false;
  @Prop() readonly attrs?: Record<string, string>;

  componentDidLoad(): void {
    trackElementUsage(this.host);
  }

  /** Moves the focus to the row that Tab would reach. */
  @Method()
  async focusOnChild(): Promise<void> {
    await moveFocusTo(this.host.querySelector<HTMLElement>('[tabindex="0"]'));
  }

  @Method()
  async setFocus(_viaKeyboard?: boolean): Promise<void> {
    await this.focusOnChild();
  }

  render() {
    const isList = this.selectable || !this.singleSelect;
    return (
      <Host
        {...this.attrs}
        role={this.attrs?.['role'] ?? (isList ? 'listbox' : 'menu')}
        aria-multiselectable={this.singleSelect ? null : 'true'}
        class={{ 'orvo-infinite-scroll': this.infiniteScroll }}
      >
        <slot></slot>
      </Host>
    );
  }
}
