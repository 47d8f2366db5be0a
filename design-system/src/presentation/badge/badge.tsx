import { Component, Element, Host, Prop, h } from '@stencil/core';
import { getParentBackground, isDarkColor } from '../../foundation/background-color';
import { trackElementUsage } from '../../foundation/element-usage';

@Component({ tag: 'orvo-badge', styleUrl: 'badge.css', shadow: true })
export class OrvoBadge {
  @Element() host!: HTMLOrvoBadgeElement;

  /** The count or a short text. */
  @Prop() value = '';
  /** A colour name; "parent" takes the colour of the background behind the badge. */
  @Prop() color = 'brand';
  @Prop() isOnDark = false;
  /** The background to use with "parent", instead of looking it up. */
  @Prop() contextBackgroundColor?: string;
  /** Makes the badge a status mark. */
  @Prop() icon?: string;
  @Prop() iconColor?: string;

  componentDidLoad() {
    trackElementUsage(this.host);
  }

  render() {
    const asParent = this.color === 'parent';
    const found = asParent && !this.contextBackgroundColor ? getParentBackground(this.host) : undefined;
    const onDark = found ? isDarkColor(found) : this.isOnDark;
    const context = asParent ? (found ?? this.contextBackgroundColor) : undefined;
    const classes = {
      'orvo-badge-determinate': !!this.value && !this.icon,
      'orvo-badge-noninteractive': !!this.icon,
      [`orvo-color-${this.color}`]: !!this.color,
      'orvo-on-light': asParent && !onDark,
      orvo_sys_color_text_highEmphasis_onDark: asParent && onDark,
    };
    return (
      <Host class={classes} style={{ borderColor: context ?? '', color: context ?? '' }}>
        {this.icon && (
          <orvo-icon
            class="orvo-badge-noninteractive-icon"
            size="s"
            name={this.icon}
            color={this.iconColor}
          ></orvo-icon>
        )}
        {this.value ? (
          <span class={this.icon ? 'orvo-badge-label' : 'orvo-badge-inner-text'}>{this.value}</span>
        ) : (
          <slot></slot>
        )}
      </Host>
    );
  }
}
