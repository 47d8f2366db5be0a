/*
 * Draws a horizontal or vertical separator and picks its light or dark variant from what it stands
 * on. The properties become classes on the host, and the stylesheet does the rest.
 */
import { Component, Element, Host, Prop, h } from '@stencil/core';
import { getParentBackground, isDarkColor } from '../../foundation/background-color';
import { trackElementUsage } from '../../foundation/element-usage';

@Component({ tag: 'orvo-divider', styleUrl: 'divider.css', shadow: true })
export class OrvoDivider {
  @Element() host!: HTMLOrvoDividerElement;

  @Prop() direction: 'horizontal' | 'vertical' = 'horizontal';
  /** What the divider stands on; "none" looks for itself. */
  @Prop() bg: 'none' | 'light' | 'dark' = 'none';
  @Prop() darker = false;
  @Prop() disabled = false;
  @Prop() hasMargin = true;

  componentDidLoad() {
    trackElementUsage(this.host);
  }

  render() {
    // An explicit "light" or "dark" spares the lookup. The surroundings are read only while
    // rendering, so a change of the parent's background doesn't by itself redraw the divider.
    const onDark = this.bg === 'none' ? isDarkColor(getParentBackground(this.host)) : this.bg === 'dark';
    const classes = {
      [`orvo-${this.direction}-divider`]: true,
      'orvo-darker': this.darker,
      'orvo-disabled': this.disabled,
      'orvo-divider-has-margin': this.hasMargin,
      'orvo-on-light': !onDark,
      orvo_sys_color_text_highEmphasis_onDark: onDark,
    };
    return (
      <Host role="separator" aria-orientation={this.direction} class={classes}>
        <div class={`divider divider-${this.direction}`}></div>
      </Host>
    );
  }
}
