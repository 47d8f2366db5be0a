import { Component, Element, Host, Listen, Prop, forceUpdate, h } from '@stencil/core';
import { trackElementUsage } from '../../foundation/element-usage';
import { delegateClick, delegateFocus } from '../../foundation/focus';
import { watchAttributes } from '../../foundation/host-attributes';
import { applyFocusVisible } from '../../inputs/focus-visible/focus-visible';

/** A button or a link made of an image and a label. */
@Component({ tag: 'orvo-image-button', styleUrl: 'image-button.css', shadow: { delegatesFocus: true } })
export class OrvoImageButton {
  @Element() host!: HTMLOrvoImageButtonElement;

  @Prop() href?: string;
  @Prop() disabled = false;
  @Prop() noBackground = false;
  /** The image stands beside the label. */
  @Prop() horizontal = false;
  /** Grows with its container. */
  @Prop() enableFluidSize = false;

  private inner?: HTMLElement;
  private endNameWatch?: () => void;

  connectedCallback() {
    this.endNameWatch = watchAttributes(this.host, ['aria-label'], () => forceUpdate(this));
  }

  disconnectedCallback() {
    this.endNameWatch?.();
  }

  componentWillRender() {
    if (this.href && this.disabled) console.warn('HTML Anchor element cannot be disabled.', this.host);
  }

  componentDidLoad() {
    applyFocusVisible(this.host.shadowRoot!, true);
    trackElementUsage(this.host);
  }

  @Listen('click', { capture: true })
  protected passClick(event: MouseEvent): void {
    if (this.disabled && !this.href) event.stopImmediatePropagation();
    else delegateClick(event, this.inner);
  }

  @Listen('focus')
  protected passFocus(event: FocusEvent): void {
    if (!this.disabled || this.href) delegateFocus(event, this.inner);
  }

  render() {
    const classes = {
      'orvo-image-button': true,
      'orvo-image-button-nobg': this.noBackground,
      'orvo-image-button-horizontal': this.horizontal,
      'orvo-image-button-enable-fluid-size': this.enableFluidSize,
    };
    const label = this.host.getAttribute('aria-label') ?? undefined;
    const content = [
      <span part="image" class="image" aria-hidden="true">
        <slot name="image"></slot>
      </span>,
      <span part="label" class="label">
        <slot name="label"></slot>
        <slot></slot>
      </span>,
    ];
    return (
      <Host class={{ 'orvo-fluid': this.enableFluidSize }}>
        {this.href ? (
          <a href={this.href} class={classes} aria-label={label} ref={(element) => (this.inner = element)}>
            {content}
          </a>
        ) : (
          <button
            type="button"
            disabled={this.disabled}
            class={classes}
            aria-label={label}
            ref={(element) => (this.inner = element)}
          >
            {content}
          </button>
        )}
      </Host>
    );
  }
}
