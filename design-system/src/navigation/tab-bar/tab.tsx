import {
  Component,
  Element,
  Event,
  type EventEmitter,
  Host,
  Listen,
  Method,
  Prop,
  Watch,
  forceUpdate,
  h,
} from '@stencil/core';
import { getParentBackground, isDarkColor } from '../../foundation/background-color';
import { trackElementUsage } from '../../foundation/element-usage';

@Component({ tag: 'orvo-tab', styleUrl: 'tab.css', shadow: true })
export class OrvoTab {
  @Element() host!: HTMLOrvoTabElement;

  /** Names the tab; in a panel also the id of the container that it shows. */
  @Prop() identifier?: string;
  @Prop() label?: string;
  /** Name of an icon. */
  @Prop() icon?: string;
  @Prop() isActive = false;
  /** The focus alone chooses the tab. */
  @Prop() setActiveOnFocus = false;
  @Prop() hasBadge = false;
  @Prop() badgeValue?: string | number;
  @Prop() badgeColor?: string;

  @Event() orvoSelectTab!: EventEmitter<void>;
  /** After loading, and when the tab becomes active or stops being it: for the bar and the panel around it. */
  @Event() orvoTabStated!: EventEmitter<void>;

  private isPressed = false;

  componentDidLoad() {
    this.orvoTabStated.emit();
    trackElementUsage(this.host);
  }

  @Watch('isActive')
  protected tellState(): void {
    this.orvoTabStated.emit();
  }

  /** Looks again at the background behind the tab. */
  @Method()
  async forceRender(): Promise<void> {
    forceUpdate(this);
  }

  @Listen('pointerdown')
  protected startPress(): void {
    this.isPressed = true;
    addEventListener('pointerup', () => (this.isPressed = false), { once: true });
    addEventListener('pointercancel', () => (this.isPressed = false), { once: true });
  }

  @Listen('click')
  protected select(): void {
    this.orvoSelectTab.emit();
  }

  /** A press focuses first and clicks then: that is one choice. */
  @Listen('focus')
  protected selectByFocus(): void {
    if (this.setActiveOnFocus && !this.isPressed) this.orvoSelectTab.emit();
  }

  @Listen('keydown')
  protected selectByKey(event: KeyboardEvent): void {
    if (event.key !== 'Enter' && event.key !== ' ') return;
    event.preventDefault();
    if (!event.repeat) this.host.click();
  }

  render() {
    const onDark = isDarkColor(getParentBackground(this.host));
    const badge = this.badgeValue ?? '';
    return (
      <Host
        role="tab"
        aria-selected={String(this.isActive)}
        class={{ 'orvo-active': this.isActive, 'orvo-on-dark': onDark, 'orvo-icon-tab': !this.label }}
      >
        <span class="content">
          {this.icon && <orvo-icon name={this.icon} size="sm"></orvo-icon>}
          {this.label && <span class="label">{this.label}</span>}
          <slot></slot>
          {this.hasBadge && <orvo-badge value={String(badge)} color={this.badgeColor}></orvo-badge>}
        </span>
        <span class="underline"></span>
      </Host>
    );
  }
}
