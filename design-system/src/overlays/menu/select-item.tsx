/*
 * Draws one row purely from its props: it holds no state, emits no events and listens for no
 * clicks or keys. Being selected or disabled therefore only changes classes and attributes on the
 * host, and stops nothing by itself. The host element is what takes the focus, with the role,
 * tabindex and the like coming in through attrs.
 */
import { Component, Element, Host, Method, Prop, h } from '@stencil/core';
import { trackElementUsage } from '../../foundation/element-usage';
import { highlightPieces } from '../../foundation/menu-option';

/** A row of an open menu or list. */
@Component({ tag: 'orvo-select-item', styleUrl: 'select-item.css', shadow: true })
export class OrvoSelectItem {
  @Element() private readonly host!: HTMLOrvoSelectItemElement;

  @Prop() readonly label: string = '';
  @Prop() readonly metaLabel?: string;
  /** shown instead of the label, which stays the row's name */
  @Prop() readonly customLabel?: string;
  /** what to show in bold within the label */
  @Prop() readonly highlight?: string;
  // eslint-disable-next-line @typescript-eslint/no-explicit-any
  @Prop() readonly value?: any;
  /**
   * Reflected as an attribute besides the class set in render, so selectors outside the shadow
   * root can match a ticked row.
   */
  @Prop({ reflect: true }) readonly selected: boolean = false;
  @Prop() readonly showCheckIcon: boolean = false;
  @Prop() readonly disabled: boolean = false;
  @Prop() readonly icon?: string;
  /**
   * Has no say over an avatar, which is drawn even when this is false.
   */
  @Prop() readonly showIcon: boolean = true;
  /**
   * A value that starts with "$" is dropped in render, so the icon gets no colour at all rather
   * than one CSS can't read.
   */
  @Prop() readonly iconColor?: string;
  @Prop() readonly avatarSrc?: string;
  @Prop() readonly avatarInitials?: string;
  @Prop() readonly avatarColor?: string;
  @Prop() readonly hasSubMenu: boolean = false;
  /** id of the field that the row completes */
  @Prop({ reflect: true }) readonly inputId?: string;
  @Prop() readonly isButton: boolean = false;
  @Prop() readonly small: boolean = false;
  /**
   * Spread on the host first, so aria-disabled and class from render win over the same keys in
   * here.
   */
  @Prop() readonly attrs?: Record<string, string>;

  componentDidLoad(): void {
    trackElementUsage(this.host);
  }

  /** Without the flag the focus isn't shown: the user has a pointer in hand. */
  @Method()
  async setFocus(isShown = true): Promise<void> {
    // Set before the focus moves, so that a focus listener already finds the right class. A later
    // call with true takes the class off again.
    this.host.classList.toggle('orvo-select-item-focus-hidden', !isShown);
    this.host.focus();
  }

  private renderLabel() {
    // An empty customLabel counts as given and shows an empty row; only null or undefined falls
    // back to the label.
    const label = this.customLabel ?? this.label;
    // The search runs over the text that is shown, so a customLabel is what gets the bold part,
    // not the label behind it.
    const pieces = highlightPieces(label, this.highlight);
    return pieces ? [pieces[0], <b>{pieces[1]}</b>, pieces[2]] : label;
  }

  render() {
    // An avatar takes the icon's place, and initials alone are enough for one. Empty strings count
    // as none.
    const hasAvatar = !!this.avatarSrc || !!this.avatarInitials;
    return (
      <Host
        {...this.attrs}
        aria-disabled={this.disabled ? 'true' : null}
        class={{
          'orvo-select-item-selected': this.selected,
          'orvo-select-item-disabled': this.disabled,
          'orvo-select-item-button': this.isButton,
          'orvo-small': this.small,
        }}
      >
        {hasAvatar && (
          <orvo-avatar
            size="s"
            src={this.avatarSrc}
            initials={this.avatarInitials}
            color={this.avatarColor}
          ></orvo-avatar>
        )}
        {!hasAvatar && this.showIcon && this.icon && (
          <orvo-icon name={this.icon} color={this.iconColor?.startsWith('$') ? undefined : this.iconColor}></orvo-icon>
        )}
        <div class="text">
          <div class="label">{this.renderLabel()}</div>
          {this.metaLabel && <div class="meta">{this.metaLabel}</div>}
        </div>
        {this.showCheckIcon && <orvo-icon class="check" name="checkmark" size="sm"></orvo-icon>}
        {this.hasSubMenu && <orvo-icon class="further" name="paginate-right" size="s"></orvo-icon>}
      </Host>
    );
  }
}
