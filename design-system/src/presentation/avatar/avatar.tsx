/*
 * Draws a person as a picture, as initials or as a generic icon, in that order of preference, and
 * wraps it in a link when href is set. A failed picture sets the failed state, which makes render
 * choose the next form; a new src clears it. The text colour can't be settled in render: the
 * background is applied first, then componentDidRender measures it and toggles a class on the
 * host.
 */
import { Component, Element, Host, Prop, State, Watch, forceUpdate, h } from '@stencil/core';
import { isDarkColor } from '../../foundation/background-color';
import { designSystemStore } from '../../foundation/design-system-store';
import { trackElementUsage } from '../../foundation/element-usage';
import { watchAttributes } from '../../foundation/host-attributes';
import { resolvePaletteColor } from '../../foundation/palette';

/**
 * The remainder lies between 0 and 5, giving the classes tint-0 to tint-5. For "AL" the sum is 65
 * * 31 + 76 = 2091, and 2091 % 6 is 3. The multiplication makes the order of letters count.
 */
const tints = 6;

/** The same person has the same tint everywhere. */
const tintOf = (initials: string) => [...initials].reduce((sum, letter) => sum * 31 + letter.charCodeAt(0), 0) % tints;

@Component({ tag: 'orvo-avatar', styleUrl: 'avatar.css', shadow: { delegatesFocus: true } })
export class OrvoAvatar {
  @Element() host!: HTMLOrvoAvatarElement;

  @Prop() src?: string | null;
  /** At most two are shown, also while the picture can't be. */
  @Prop() initials?: string | null;
  @Prop() color?: string;
  @Prop() size: 'xl' | 'l' | 'm' | 's' | 'xs' = 'm';
  @Prop() href?: string;

  @State() failed = false;

  private endNameWatch?: () => void;

  connectedCallback() {
    this.endNameWatch = watchAttributes(this.host, ['aria-label'], () => forceUpdate(this));
  }

  disconnectedCallback() {
    this.endNameWatch?.();
  }

  componentDidLoad() {
    trackElementUsage(this.host);
  }

  /** A colour name may stand for a company's colour: only the drawn element knows whether that is a dark one. */
  componentDidRender() {
    const isDark = !!this.color && isDarkColor(getComputedStyle(this.host).backgroundColor);
    this.host.classList.toggle('orvo-on-dark', isDark);
  }

  /**
   * Without this, one broken address would keep every later picture from being tried.
   */
  @Watch('src')
  protected tryAgain(): void {
    this.failed = false;
  }

  render() {
    if (this.color) designSystemStore.get('theme'); // drawn again in another theme
    const label = this.host.getAttribute('aria-label');
    // Spreading splits by code point, so a character outside the basic range isn't cut in half. "
    // abc" becomes "AB", and the tint is worked out from this shortened form.
    const initials = [...(this.initials ?? '').trim()].slice(0, 2).join('').toUpperCase();
    const content =
      this.src && !this.failed ? (
        <img src={this.src} alt="" decoding="async" onError={() => (this.failed = true)} />
      ) : initials ? (
        <span aria-hidden="true">{initials}</span>
      ) : (
        <orvo-icon name="person"></orvo-icon>
      );
    return (
      <Host
        class={{ [`orvo-avatar-${this.size}`]: true, [`tint-${tintOf(initials)}`]: !!initials && !this.color }}
        style={{ background: resolvePaletteColor(this.color) ?? '' }}
        role={label && !this.href ? 'img' : undefined}
      >
        {this.href ? (
          <a class="content" href={this.href} aria-label={label ?? initials}>
            {content}
          </a>
        ) : (
          <div class="content">{content}</div>
        )}
      </Host>
    );
  }
}
