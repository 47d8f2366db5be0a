import { Component, Element, Host, Prop, h } from '@stencil/core';
import { trackElementUsage } from '../../foundation/element-usage';

const sizes = {
  default: 'orvo-default-width',
  'full-bleed': 'orvo-full-bleed',
  'large-width': 'orvo-large-width',
  'full-width': 'orvo-full-width',
};

const isGrid = (element: Element | null) => element?.localName === 'orvo-grid';

@Component({ tag: 'orvo-grid', styleUrl: 'grid.css', scoped: true })
export class OrvoGrid {
  @Element() host!: HTMLOrvoGridElement;

  @Prop() size: keyof typeof sizes = 'default';
  @Prop() wrap: 'none' | 'wrap' | 'wrap-center' | 'wrap-end' = 'none';
  @Prop() wrapReverse = false;
  @Prop() brandBg = false;
  @Prop() grayBg = false;
  @Prop() debug = false;
  @Prop() noTopPadding = false;
  @Prop() noBottomPadding = false;

  componentWillLoad() {
    const parent = this.host.parentElement;
    if (parent && parent.localName !== 'orvo-grid-container') {
      console.warn('orvo-grid: Grid must be within a orvo-grid-container', this.host);
    }
  }

  componentDidLoad() {
    trackElementUsage(this.host);
  }

  render() {
    const classes = {
      [sizes[this.size] ?? sizes.default]: true,
      [`orvo-${this.wrap}`]: this.wrap !== 'none',
      'orvo-wrap-reverse': this.wrapReverse,
      'orvo-brand-bg': this.brandBg,
      'orvo-gray-bg': this.grayBg,
      'orvo-debug': this.debug,
      'orvo-no-top-padding': this.noTopPadding,
      'orvo-no-bottom-padding': this.noBottomPadding,
      'orvo-grid-is-first': !isGrid(this.host.previousElementSibling),
      'orvo-grid-is-last': !isGrid(this.host.nextElementSibling),
    };
    return (
      <Host class={classes}>
        <div class="grid-row-container">
          <div class="grid-row">
            <div class="grid-items">
              <slot></slot>
            </div>
          </div>
        </div>
      </Host>
    );
  }
}
