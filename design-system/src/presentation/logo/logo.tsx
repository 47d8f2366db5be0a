/*
 * Shows a logo as an image if src is set, else as a named icon, inside a link, a button or a plain
 * div. Render picks the tag and keeps the element in inner, to which the host's click and focus
 * listeners hand their events. Only a logo that acts gets the tooltip, which also becomes its
 * accessible name.
 */
import { Component, Element, Host, Listen, Prop, h } from '@stencil/core';
import { uniqueId } from '../../foundation/device';
import { trackElementUsage } from '../../foundation/element-usage';
import { delegateClick, delegateFocus } from '../../foundation/focus';
import { applyFocusVisible } from '../../inputs/focus-visible/focus-visible';

@Component({ tag: 'orvo-logo', styleUrl: 'logo.css', shadow: { delegatesFocus: true } })
export class OrvoLogo {
  @Element() host!: HTMLOrvoLogoElement;

  @Prop() src?: string;
  @Prop() alt = '';
  @Prop() href = '';
  @Prop() interactive = false;
  @Prop() isOnDark = false;
  @Prop() background?: 'dark' | 'light';
  @Prop() tooltip?: string;

  private inner?: HTMLElement;
  /**
   * Differs per logo, because the tooltip finds its element by this id.
   */
  private readonly innerId = uniqueId('logo-button');

  componentDidLoad() {
    applyFocusVisible(this.host.shadowRoot!, true);
    trackElementUsage(this.host);
  }

  @Listen('click')
  protected passClick(event: MouseEvent): void {
    delegateClick(event, this.inner);
  }

  @Listen('focus')
  protected passFocus(event: FocusEvent): void {
    // A plain div cannot take the focus, so there is nothing to pass on.
    if (this.href || this.interactive) delegateFocus(event, this.inner);
  }

  render() {
    const acts = !!this.href || this.interactive;
    // An address wins over interactive: with both set the logo is a link.
    const Inner = this.href ? 'a' : this.interactive ? 'button' : 'div';
    // An explicit background beats isOnDark: 'light' together with isOnDark gives orvo-logo-light,
    // isOnDark alone orvo-logo-dark. The name matters only without src.
    const name = `orvo-logo-${this.background ?? (this.isOnDark ? 'dark' : 'light')}`;
    const classes = {
      [`orvo-background-${this.background}`]: !!this.background,
      orvo_sys_color_text_highEmphasis_onDark: this.isOnDark,
    };
    return (
      <Host class={classes}>
        <Inner
          id={this.innerId}
          class="orvo-logo-container"
          href={this.href || undefined}
          aria-label={acts && this.tooltip ? this.tooltip : undefined}
          ref={(element?: HTMLElement) => (this.inner = element)}
        >
          {this.src ? (
            <img class="orvo-logo" src={this.src} alt={this.alt} />
          ) : (
            <orvo-icon size="logo" name={name} iconAriaLabel={this.alt || undefined}></orvo-icon>
          )}
        </Inner>
        {acts && this.tooltip && (
          <orvo-tooltip for={this.innerId} text={this.tooltip} isDark={this.isOnDark}></orvo-tooltip>
        )}
      </Host>
    );
  }
}
