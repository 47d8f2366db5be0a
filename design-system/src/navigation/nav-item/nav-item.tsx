import { Component, Element, Event, type EventEmitter, Host, Listen, Method, Prop, Watch, h } from '@stencil/core';
import { trackElementUsage } from '../../foundation/element-usage';
import { showMarkup } from '../../foundation/safe-markup';
import { takeTabStop } from './tab-stop';

/** One entry of the navigation menu, or the header of a group of them. */
@Component({ tag: 'orvo-nav-item', styleUrl: 'nav-item.css', shadow: true })
export class OrvoNavItem {
  @Element() host!: HTMLOrvoNavItemElement;

  @Prop() value = '';
  /** Markup shown instead of the value. */
  @Prop() htmlValue?: string;
  @Prop() href?: string;
  @Prop() badgeValue?: string;
  @Prop() selected = false;
  /** The one item of the menu that Tab reaches. */
  @Prop({ mutable: true }) focusable = false;
  @Prop() compactMode = false;
  @Prop() isDark = false;
  @Prop() showAccordionIcon = true;
  /** The header of a group: it opens and closes that. */
  @Prop() accordion = false;
  @Prop() groupItem = false;
  @Prop() expand = false;
  @Prop() level?: string;
  @Prop() maintainOpen = false;

  /** The item became the selected one, or stopped being it. */
  @Event() orvoNavItemChange!: EventEmitter<void>;

  private link?: HTMLAnchorElement;

  componentDidLoad() {
    trackElementUsage(this.host);
    if (this.selected) this.orvoNavItemChange.emit();
  }

  @Watch('selected')
  protected tellSelection(): void {
    this.orvoNavItemChange.emit();
  }

  /** Focuses the item; the flag of other elements' `setFocus` has no meaning here. */
  @Method()
  async setFocus(_viaKeyboard?: boolean): Promise<void> {
    this.host.focus();
  }

  @Listen('focus')
  protected becomeTabStop(): void {
    takeTabStop(this.host);
  }

  @Listen('keydown')
  protected clickByKey(event: KeyboardEvent): void {
    if (event.target !== this.host || (event.key !== 'Enter' && event.key !== ' ')) return;
    event.preventDefault();
    if (event.repeat) return;
    const anchor = this.host.querySelector<HTMLElement>('.nav-anchor') ?? this.link;
    (anchor ?? this.host).click();
  }

  private label() {
    if (this.htmlValue) {
      const markup = this.htmlValue;
      return <span ref={(element) => showMarkup(element, markup)}></span>;
    }
    if (!this.href || !this.value) return this.value;
    return (
      <a class="nav-anchor" href={this.href} tabIndex={-1} ref={(element) => (this.link = element)}>
        {this.value}
      </a>
    );
  }

  render() {
    const classes = {
      'orvo-selected': this.selected,
      'orvo-compact': this.compactMode,
      'orvo-dark': this.isDark,
      'orvo-group-item': this.groupItem,
      'orvo-expanded': this.accordion && this.expand,
    };
    return (
      <Host
        role={this.host.getAttribute('role') ?? 'menuitem'}
        tabindex={this.focusable ? '0' : '-1'}
        aria-current={this.selected ? 'page' : undefined}
        aria-expanded={this.accordion ? String(this.expand) : undefined}
        class={classes}
      >
        <span class="label">
          {this.label()}
          <slot></slot>
        </span>
        {this.badgeValue && <orvo-badge value={this.badgeValue} color={this.isDark ? 'light' : 'brand'}></orvo-badge>}
        {this.accordion && this.showAccordionIcon && <orvo-icon name="expand-more" size="sm"></orvo-icon>}
      </Host>
    );
  }
}
