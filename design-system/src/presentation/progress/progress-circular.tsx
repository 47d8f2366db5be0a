/*
 * Draws a ring whose filled part is a dash on a circle, and puts the progress attributes on the
 * host itself. Each render settles the value and the label first, then hands both to the
 * attributes.
 */
import { Component, Element, Host, Prop, h } from '@stencil/core';
import { trackElementUsage } from '../../foundation/element-usage';
import { text } from '../../foundation/translation';
import { progressAttributes, shareDone } from './progress-value';

@Component({ tag: 'orvo-progress-circular', styleUrl: 'progress-circular.css', shadow: true })
export class OrvoProgressCircular {
  @Element() host!: HTMLOrvoProgressCircularElement;

  /** Something goes on, nobody knows how long. The same as giving no value. */
  @Prop() indeterminate = false;
  @Prop() size: 'small' | 'medium' | 'large' = 'medium';
  /** A fraction from 0 to 1. */
  @Prop() value?: number;
  /** What is being waited for, for assistive technology. */
  @Prop() description?: string;

  private pageLabel: string | null = null;

  /**
   * Read before the first render, because render writes aria-label to the same host and a later
   * read would give back the component's own label.
   */
  componentWillLoad() {
    this.pageLabel = this.host.getAttribute('aria-label');
  }

  componentDidLoad() {
    trackElementUsage(this.host);
  }

  render() {
    // From here on undefined alone means unknown; 0 is a known value. The circle counts as 100
    // units long, so 0.25 gives the dash "25 100", a quarter of the ring.
    const value = this.indeterminate ? undefined : this.value;
    const classes = { [`orvo-progress-${this.size}`]: true, 'orvo-indeterminate': value === undefined };
    const label = this.description || this.pageLabel || text('PROGRESS_CIRCULAR.LOADING.message', 'Loading');
    return (
      <Host class={classes} {...progressAttributes(value, label)}>
        <svg viewBox="0 0 44 44" aria-hidden="true">
          <circle class="track" cx="22" cy="22" r="19" />
          <circle
            class="done"
            cx="22"
            cy="22"
            r="19"
            pathLength={100}
            stroke-dasharray={`${value === undefined ? 28 : shareDone(value) * 100} 100`}
          />
        </svg>
      </Host>
    );
  }
}
