import { Component, Element, Host, Prop, h } from '@stencil/core';
import { trackElementUsage } from '../../foundation/element-usage';
import { progressBar } from './progress-bar';

@Component({ tag: 'orvo-progress-minimal', styleUrl: 'progress-bar.css', shadow: true })
export class OrvoProgressMinimal {
  @Element() host!: HTMLOrvoProgressMinimalElement;

  /** A fraction from 0 to 1; without it the bar only tells that something goes on. */
  @Prop() value?: number;
  /** What the bar measures, for assistive technology. */
  @Prop() description?: string;
  @Prop() hasTrack = true;
  @Prop() isThin = false;

  componentDidLoad() {
    trackElementUsage(this.host);
  }

  render() {
    const { value, description, isThin, hasTrack } = this;
    return <Host>{progressBar({ value, label: description, thin: isThin, bare: !hasTrack })}</Host>;
  }
}
