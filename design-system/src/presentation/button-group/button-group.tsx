/*
 * Wraps slotted buttons in an element with the role of a group, and turns each layout flag into
 * one class on the host; the stylesheet does the rest.
 */
import { Component, Element, Host, Prop, h } from '@stencil/core';
import { trackElementUsage } from '../../foundation/element-usage';

@Component({ tag: 'orvo-button-group', styleUrl: 'button-group.css', shadow: true })
export class OrvoButtonGroup {
  @Element() host!: HTMLOrvoButtonGroupElement;

  @Prop() forIcons = false;
  @Prop() inlineSpacing = false;
  @Prop() formSpacing = false;
  @Prop() rightAlign = false;
  @Prop() noBottomMargin = false;
  @Prop() noMargin = false;
  @Prop() noWrap = false;

  componentDidLoad() {
    trackElementUsage(this.host);
  }

  render() {
    // The flags don't exclude one another: with noMargin and noBottomMargin both set, both classes
    // are present and the cascade decides.
    const classes = {
      'orvo-button-group-icon': this.forIcons,
      'orvo-button-group-inline': this.inlineSpacing,
      'orvo-button-group-form': this.formSpacing,
      'orvo-button-group-right': this.rightAlign,
      'orvo-button-group-no-bottom-margin': this.noBottomMargin,
      'orvo-button-group-no-margin': this.noMargin,
      'orvo-button-group-no-wrap': this.noWrap,
    };
    return (
      <Host role="group" class={classes}>
        <slot></slot>
      </Host>
    );
  }
}
