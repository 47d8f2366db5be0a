import { Component, Element, Host, Listen, Prop, Watch, h } from '@stencil/core';
import { trackElementUsage } from '../../foundation/element-usage';
import { type Moves, placeAfterKey, setTabStop } from '../../foundation/roving-focus';

export interface RovingOptions extends Moves {
  /** Tag of the items that the arrow keys move between. */
  whitelistTag: string;
}

const rows = 'orvo-list-item';

@Component({ tag: 'orvo-list', styleUrl: 'list.css', shadow: true })
export class OrvoList {
  @Element() host!: HTMLOrvoListElement;

  /** Window width in pixels up to which the lines of a row stand below each other. */
  @Prop() breakpoint = 430;
  /** In a wider window the lines of a row stand beside each other. */
  @Prop() isInline = false;
  /** Tab reaches one row, the arrow keys the others. */
  @Prop() rovingTabindex: boolean | RovingOptions = false;
  @Prop() noTopPadding = false;
  @Prop() noBottomPadding = false;
  /** Don't reach for the edges of the card around the list. */
  @Prop() noNegativeMargin = false;

  private pageRole: string | null = null;
  private tabStop?: HTMLElement;

  componentWillLoad() {
    this.pageRole = this.host.getAttribute('role');
  }

  componentDidLoad() {
    trackElementUsage(this.host);
    this.layOut();
    this.updateTabStop();
  }

  private get wantsInline(): boolean {
    return this.isInline && innerWidth > this.breakpoint;
  }

  @Watch('isInline')
  @Watch('breakpoint')
  @Listen('resize', { target: 'window', passive: true })
  protected layOut(): void {
    for (const row of this.host.querySelectorAll(rows)) row.isInline = this.wantsInline;
  }

  @Listen('orvoListItemWillLoad')
  protected layOutNewRow(event: Event): void {
    event.stopPropagation();
    (event.target as HTMLOrvoListItemElement).isInline = this.wantsInline;
  }

  @Listen('orvoListItemDidLoad')
  protected countNewRow(event: Event): void {
    event.stopPropagation();
    this.updateTabStop();
  }

  private get roving(): RovingOptions | undefined {
    return this.rovingTabindex === true ? { whitelistTag: rows } : this.rovingTabindex || undefined;
  }

  private get rovingItems(): HTMLElement[] {
    const tag = this.roving?.whitelistTag;
    return tag ? Array.from(this.host.querySelectorAll<HTMLElement>(tag)) : [];
  }

  @Watch('rovingTabindex')
  protected updateTabStop(): void {
    const items = this.rovingItems;
    const current = this.tabStop && items.includes(this.tabStop) ? this.tabStop : undefined;
    this.setFocusableElement(current ?? items.find((item) => item.matches('.orvo-selected')) ?? items[0]);
  }

  private setFocusableElement(item: HTMLElement | undefined): void {
    this.tabStop = item;
    if (item) setTabStop(this.rovingItems, item);
  }

  /** Whichever way a row got the focus, Tab comes back to it. */
  @Listen('focusin')
  protected followFocus(event: FocusEvent): void {
    const item = this.rovingItems.find((one) => one.contains(event.target as Node));
    if (item) this.setFocusableElement(item);
  }

  @Listen('keydown')
  protected moveByKey(event: KeyboardEvent): void {
    const items = this.rovingItems;
    const place = items.indexOf(event.target as HTMLElement);
    const next = place < 0 ? undefined : placeAfterKey(event, place, items.length, this.roving);
    if (next === undefined) return;
    event.preventDefault();
    items[next].focus();
  }

  render() {
    const classes = {
      'orvo-list-container': true,
      'orvo-no-negative-margin': this.noNegativeMargin,
      'no-top-padding': this.noTopPadding,
      'no-bottom-padding': this.noBottomPadding,
    };
    return (
      <Host role={this.pageRole ?? 'list'} class={classes}>
        <slot onSlotchange={() => this.updateTabStop()}></slot>
      </Host>
    );
  }
}
