import { Component, Element, Event, type EventEmitter, Host, Prop, State, Watch, forceUpdate, h } from '@stencil/core';
import { colorClassMap } from '../../foundation/class-maps';
import { trackElementUsage } from '../../foundation/element-usage';
import { watchAttributes } from '../../foundation/host-attributes';
import { resolvePaletteColor } from '../../foundation/palette';
import { iconSvgCache, isIconUrl, loadIconSvg } from './icon-image';
import { iconAddress } from './icon-names';

export type IconSize = 's' | 'sm' | 'm' | 'l' | 'xl' | 'xxl' | 'xxxl' | 'logo';
export type BadgePosition = 'bottom' | 'top' | 'middle';

const colorNames = new Set(
  'brand action success warning info important charcoal orange light-blue green yellow blue vermillion pink white disabled disabled-on-dark success-on-dark warning-on-dark info-on-dark important-on-dark'.split(
    ' ',
  ),
);

/** Shown for a name that the icon set doesn't have, so that the mistake is seen. */
const standIn =
  '<svg viewBox="0 0 512 512"><rect x="64" y="64" width="384" height="384" rx="64" fill="none" stroke="currentColor" stroke-width="32" stroke-dasharray="48 32"/><circle cx="256" cy="256" r="32"/></svg>';

@Component({ tag: 'orvo-icon', styleUrl: 'icon.css', shadow: true })
export class OrvoIcon {
  @Element() host!: HTMLOrvoIconElement;

  /** Name in the icon set, or the address of an image. */
  @Prop() name?: string;
  /** The same as `name`. */
  @Prop() icon?: string;
  @Prop() size: IconSize = 'm';
  /** A colour name of the library or a CSS colour. */
  @Prop() color?: string;
  @Prop() iconAriaLabel?: string;
  @Prop() hasBadge = false;
  @Prop() badgePosition: BadgePosition = 'bottom';
  @Prop() badgeValue?: string | number;
  @Prop() badgeColor?: string;
  @Prop() isOnDark = false;
  @Prop() flipRtl = false;

  /** For the button around it, whose name tells the number too. */
  @Event() orvoIconBadgeChanged!: EventEmitter<void>;

  @State() svg?: string;

  private address = '';
  private retry?: ReturnType<typeof setTimeout>;
  private endNameWatch?: () => void;

  connectedCallback() {
    this.load();
    this.endNameWatch = watchAttributes(this.host, ['aria-label'], () => forceUpdate(this));
  }

  disconnectedCallback() {
    clearTimeout(this.retry);
    this.endNameWatch?.();
  }

  componentDidLoad() {
    trackElementUsage(this.host);
  }

  @Watch('name')
  @Watch('icon')
  protected load(): void {
    clearTimeout(this.retry);
    const name = this.name || this.icon;
    const address = name ? (isIconUrl(name) ?? iconAddress(name)) : '';
    this.address = address;
    this.svg = iconSvgCache.svg.get(address);
    if (!address || this.svg !== undefined) return;
    void loadIconSvg(address).then(() => {
      if (this.address !== address || !this.host.isConnected) return;
      this.svg = iconSvgCache.svg.get(address);
      // nothing came back: the connection may be better in a while
      if (this.svg === undefined) this.retry = setTimeout(() => this.load(), 5000);
    });
  }

  @Watch('hasBadge')
  @Watch('badgeValue')
  protected tellBadge(): void {
    this.orvoIconBadgeChanged.emit();
  }

  /** The host speaks the label: one that is taken back has to go from there. */
  @Watch('iconAriaLabel')
  protected dropLabel(label: string | undefined): void {
    if (!label) this.host.removeAttribute('aria-label');
  }

  render() {
    const named = this.color !== undefined && colorNames.has(this.color);
    const classes = {
      [`orvo-icon-${this.size || 'm'}`]: true,
      'orvo-icon-on-dark': this.isOnDark,
      'orvo-flip-rtl': this.flipRtl,
      ...(named && colorClassMap(this.color)),
    };
    const badgeValue = String(this.badgeValue ?? '');
    const label = this.iconAriaLabel ?? this.host.getAttribute('aria-label') ?? undefined;
    return (
      <Host
        class={classes}
        style={{ color: named ? '' : (resolvePaletteColor(this.color) ?? '') }}
        role={label ? 'img' : undefined}
        aria-label={label}
        aria-hidden={label || this.hasBadge ? undefined : 'true'}
      >
        <div
          class="orvo-icon-inner"
          aria-hidden="true"
          innerHTML={this.svg === '' && this.address ? standIn : (this.svg ?? '')}
        ></div>
        {this.hasBadge && (
          <div class={`orvo-icon-badge-container ${this.badgePosition}`}>
            <orvo-badge
              class={{ dot: !badgeValue }}
              value={badgeValue}
              color={this.badgeColor ?? 'important'}
            ></orvo-badge>
          </div>
        )}
      </Host>
    );
  }
}
