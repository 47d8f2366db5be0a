import { Component, Element, Event, type EventEmitter, Host, Prop, State, h } from '@stencil/core';
import { trackElementUsage } from '../../foundation/element-usage';
import { watchWidth } from '../../foundation/width-watcher';
import type { BannerType } from '../../presentation/banner/banner';

const mobileWidth = 480;

/** A message that nobody may miss. It tells what was pressed; the page decides what happens. */
@Component({ tag: 'orvo-critical-banner', styleUrl: 'critical-banner.css', shadow: true })
export class OrvoCriticalBanner {
  @Element() el!: HTMLOrvoCriticalBannerElement;

  @Prop() type: BannerType = 'important';
  @Prop() isOpen = true;
  @Prop() dismissLabel = '';
  @Prop() actionLabel = '';
  @Prop() hideDismissButton = false;
  @Prop() hideActionButton = false;

  @Event() orvoCriticalBannerDidLoad!: EventEmitter<void>;
  @Event() orvoCriticalBannerWillOpen!: EventEmitter<void>;
  @Event() orvoCriticalBannerDidOpen!: EventEmitter<void>;
  @Event() orvoCriticalBannerWillClose!: EventEmitter<void>;
  @Event() orvoCriticalBannerDidClose!: EventEmitter<void>;
  @Event() orvoDismissButtonClicked!: EventEmitter<void>;
  @Event() orvoActionButtonClicked!: EventEmitter<void>;

  @State() innerBannerIsOpen = false;
  @State() isMobile = false;

  private stopWatching?: () => void;

  connectedCallback() {
    this.stopWatching = watchWidth(mobileWidth, (isNarrow) => (this.isMobile = isNarrow));
  }

  disconnectedCallback() {
    this.stopWatching?.();
  }

  componentDidLoad() {
    trackElementUsage(this.el);
    this.orvoCriticalBannerDidLoad.emit();
  }

  private readonly bannerWillOpen = () => {
    this.innerBannerIsOpen = true;
    this.orvoCriticalBannerWillOpen.emit();
  };

  private readonly bannerDidOpen = () => void this.orvoCriticalBannerDidOpen.emit();

  private readonly bannerWillClose = () => {
    this.innerBannerIsOpen = false;
    this.orvoCriticalBannerWillClose.emit();
  };

  private readonly bannerDidClose = () => void this.orvoCriticalBannerDidClose.emit();

  private readonly onLiveRegionLoaded = (event: Event) => {
    this.innerBannerIsOpen = (event.target as HTMLOrvoBannerElement).isOpen;
  };

  render() {
    const { type } = this;
    const classes = {
      [`orvo-critical-banner-${type}`]: true,
      [`top-bar-${type}`]: true,
      'top-bar-hidden': this.isMobile || !this.innerBannerIsOpen,
    };
    return (
      <Host class={classes}>
        <orvo-banner
          noMaxWidth
          type={type}
          isOpen={this.isOpen}
          onOrvoBannerWillOpen={this.bannerWillOpen}
          onOrvoBannerDidOpen={this.bannerDidOpen}
          onOrvoBannerWillClose={this.bannerWillClose}
          onOrvoBannerDidClose={this.bannerDidClose}
          onOrvoBannerLiveRegionLoaded={this.onLiveRegionLoaded}
        >
          <slot></slot>
          <div slot="right" class="buttons">
            {!this.hideDismissButton && (
              <orvo-button
                class="orvo-dismiss-button"
                emphasis="low"
                isDark
                size="medium"
                noMinWidth
                onClick={() => void this.orvoDismissButtonClicked.emit()}
              >
                {this.dismissLabel}
              </orvo-button>
            )}
            {!this.hideActionButton && (
              <orvo-button
                class="orvo-action-button"
                emphasis="high"
                isDark
                size="medium"
                noMinWidth
                onClick={() => void this.orvoActionButtonClicked.emit()}
              >
                {this.actionLabel}
              </orvo-button>
            )}
          </div>
        </orvo-banner>
      </Host>
    );
  }
}
