import { Component, Element, Host, Listen, Prop, State, h } from '@stencil/core';
import { comesFromControlIn } from '../../foundation/controls';
import { trackElementUsage } from '../../foundation/element-usage';

/**
 * A surface for what belongs together. With an `href` it is one large link. A card that its page handles clicks of
 * takes `role="button"`: it then answers to Enter and Space too.
 */
@Component({ tag: 'orvo-card', styleUrl: 'card.css', shadow: true })
export class OrvoCard {
  @Element() host!: HTMLOrvoCardElement;

  @Prop() href?: string;
  /** A line around it instead of a shadow, and no answer to the pointer. */
  @Prop() hasBorder = false;
  @Prop() hasSmallRadius = false;
  @Prop() surfaceDarker = false;
  @Prop() padding = 'none';
  /** The card can't take the focus. */
  @Prop() nonActionable = false;
  @Prop() fitContent = false;
  /** Address of the image at the top. */
  @Prop() src?: string;
  @Prop() alt?: string;
  /** A CSS length */
  @Prop() imageHeight?: string;

  @State() pressed = false;

  private pageRole: string | null = null;
  private pageTabindex: string | null = null;
  private link?: HTMLAnchorElement;
  private heldKey?: string;

  componentWillLoad() {
    this.pageRole = this.host.getAttribute('role');
    this.pageTabindex = this.host.getAttribute('tabindex');
  }

  /** Without the attribute, as "-1" would take the controls inside the card out of the tab order as well. */
  componentDidRender() {
    if (this.nonActionable) this.host.removeAttribute('tabindex');
    else if (!this.host.hasAttribute('tabindex')) this.host.setAttribute('tabindex', this.pageTabindex ?? '0');
  }

  componentDidLoad() {
    trackElementUsage(this.host);
  }

  @Listen('touchstart', { passive: true })
  protected press(): void {
    this.pressed = true;
  }

  @Listen('touchend')
  @Listen('touchcancel')
  protected release(): void {
    this.pressed = false;
  }

  @Listen('click')
  protected follow(event: MouseEvent): void {
    if (!event.defaultPrevented && !comesFromControlIn(this.host, event)) this.link?.click();
  }

  private get isButton(): boolean {
    return this.pageRole === 'button' && !this.href;
  }

  @Listen('keydown')
  protected holdKey(event: KeyboardEvent): void {
    if (event.target !== this.host) return;
    this.heldKey = event.key;
    if (this.isButton && event.key === ' ') event.preventDefault(); // else the page scrolls
  }

  /** A key that went down elsewhere, such as in a dialog that has just closed, isn't meant for the card. */
  @Listen('keyup')
  protected clickByKey(event: KeyboardEvent): void {
    const isPress = event.target === this.host && event.key === this.heldKey;
    this.heldKey = undefined;
    if (!isPress) return;
    if (event.key === 'Enter' && this.href) this.link?.click();
    else if (this.isButton && (event.key === 'Enter' || event.key === ' ')) this.host.click();
  }

  render() {
    const classes = {
      'orvo-card': true,
      'orvo-fit-content': this.fitContent,
      'orvo-pressed': this.pressed,
      'orvo-has-link': !!this.href,
      'orvo-no-hover': this.hasBorder,
      'orvo-bordered': this.hasBorder,
      'orvo-non-actionable': this.nonActionable,
      orvo_sys_color_surface_darker: this.surfaceDarker,
      [`orvo-padding-${this.padding}`]: true,
      'orvo-has-small-radius': this.hasSmallRadius,
    };
    const imageStyle = this.imageHeight ? { height: this.imageHeight, padding: '0' } : undefined;
    return (
      <Host role={this.pageRole ?? (this.href ? 'link' : 'region')} class={classes}>
        <div class="orvo-card-wrapper">
          <div class="orvo-card-border"></div>
          {this.src && (
            <div class="orvo-card-img-container" style={imageStyle}>
              <img class="orvo-card-img" src={this.src} alt={this.alt ?? ''} decoding="async" />
            </div>
          )}
          {this.href && (
            <a
              class="orvo-card-link"
              href={this.href}
              tabIndex={-1}
              aria-hidden="true"
              onClick={(event) => !event.isTrusted && event.stopPropagation()}
              ref={(element) => (this.link = element)}
            ></a>
          )}
          <slot></slot>
        </div>
      </Host>
    );
  }
}
