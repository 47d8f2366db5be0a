/*
 * Draws a progress bar with a heading, a cancel button and an optional status, or the bar alone.
 * The button changes nothing here but sends orvoCancel to the page.
 */
import { Component, Element, Event, type EventEmitter, Host, Prop, forceUpdate, h } from '@stencil/core';
import { trackElementUsage } from '../../foundation/element-usage';
import { watchAttributes } from '../../foundation/host-attributes';
import { text } from '../../foundation/translation';
import { progressBar } from './progress-bar';

@Component({ tag: 'orvo-progress-linear', styleUrl: 'progress-bar.css', shadow: true })
export class OrvoProgressLinear {
  @Element() host!: HTMLOrvoProgressLinearElement;

  /** A fraction from 0 to 1. */
  @Prop() value?: number;
  @Prop() indeterminate = false;
  /** The bar alone, without heading, status and cancel button. */
  @Prop() default = false;
  @Prop() header?: string;
  @Prop() status?: string;

  @Event() orvoCancel!: EventEmitter<void>;

  private endNameWatch?: () => void;

  /**
   * The name on the host is no prop, so a change of it has to ask for a render. The watch starts
   * on each connect and ends on disconnect, which keeps an element that is moved from gathering
   * several.
   */
  connectedCallback() {
    this.endNameWatch = watchAttributes(this.host, ['aria-label'], () => forceUpdate(this));
  }

  disconnectedCallback() {
    this.endNameWatch?.();
  }

  componentDidLoad() {
    trackElementUsage(this.host);
  }

  render() {
    const value = this.indeterminate ? undefined : this.value;
    // An empty aria-label still wins over the header, since ?? passes over a missing attribute
    // only.
    const label = this.host.getAttribute('aria-label') ?? this.header;
    if (this.default) return <Host>{progressBar({ value, label })}</Host>;
    return (
      <Host>
        <div class="head">
          <span>{this.header}</span>
          <orvo-button emphasis="low" size="small" onClick={() => this.orvoCancel.emit()}>
            {text('PROGRESS_LINEAR.CANCEL.message', 'Cancel')}
          </orvo-button>
        </div>
        {progressBar({ value, label })}
        {this.status && <div class="status">{this.status}</div>}
      </Host>
    );
  }
}
