/*
 * Shows a message with an icon, optional content on the right and an optional close button. The
 * open state is not part of render: the message is always drawn, and isOpen acts on the box around
 * it through the watcher, which animates the height and emits an event before and after. Only the
 * initial closed state is applied without animation, in componentDidLoad.
 */
import { Component, Element, Event, type EventEmitter, Host, Prop, Watch, h } from '@stencil/core';
import { trackElementUsage } from '../../foundation/element-usage';
import { collapseHeight, expandHeight } from '../../foundation/height-transition';
import { text } from '../../foundation/translation';

export type BannerType = 'important' | 'warning' | 'success' | 'info' | 'information';

@Component({ tag: 'orvo-banner', styleUrl: 'banner.css', shadow: true })
export class OrvoBanner {
  @Element() host!: HTMLOrvoBannerElement;

  @Prop() type?: BannerType = 'important';
  /**
   * Mutable because the close button sets it from inside, which runs the same watcher as a change
   * by the page.
   */
  @Prop({ mutable: true }) isOpen = true;
  /** Across the whole page, in a strong colour. */
  @Prop() noMaxWidth = false;
  /** Stands among the content instead of above it. */
  @Prop() inline = false;
  @Prop() surfaceLight = false;
  @Prop() icon?: string;
  @Prop() isDismissible = false;
  @Prop() dismissAriaLabel?: string;

  @Event() orvoBannerWillOpen!: EventEmitter<void>;
  @Event() orvoBannerDidOpen!: EventEmitter<void>;
  @Event() orvoBannerWillClose!: EventEmitter<void>;
  @Event() orvoBannerDidClose!: EventEmitter<void>;
  @Event() orvoBannerLiveRegionLoaded!: EventEmitter<void>;

  private box?: HTMLElement;

  componentDidLoad() {
    // The watcher doesn't run for the initial value, so a banner that starts closed is hidden here
    // and emits no closing events.
    if (!this.isOpen && this.box) this.box.style.display = 'none';
    trackElementUsage(this.host);
    this.orvoBannerLiveRegionLoaded.emit();
  }

  @Watch('isOpen')
  protected move(open: boolean): void {
    // The box exists only after the first render; until then there is nothing to animate.
    if (!this.box) return;
    if (open) {
      this.orvoBannerWillOpen.emit();
      expandHeight(this.box, true, () => this.orvoBannerDidOpen.emit());
    } else {
      this.orvoBannerWillClose.emit();
      collapseHeight(this.box, () => this.orvoBannerDidClose.emit());
    }
  }

  render() {
    // "information" is another word for "info", and a missing or empty type counts as "important".
    // The result must be a key of names below, since it picks the class, the default icon and the
    // translation: "information" leads to BANNER.INFO.message with "Information" as its fallback.
    const type = this.type === 'information' ? 'info' : this.type || 'important';
    // An alert interrupts a screen reader, while a status waits for a pause.
    const urgent = type === 'important' || type === 'warning';
    const names = { important: 'Important', warning: 'Warning', success: 'Success', info: 'Information' };
    const classes = {
      [`orvo-banner-${type}`]: true,
      'orvo-banner-inline': this.inline,
      'orvo-banner-strong': this.noMaxWidth,
      'orvo-surface-light': this.surfaceLight,
    };
    return (
      <Host class={classes}>
        <div class="box" ref={(element) => (this.box = element)}>
          <div class="row">
            <orvo-icon
              name={this.icon ?? type}
              size="m"
              iconAriaLabel={text(`BANNER.${type.toUpperCase()}.message`, names[type])}
            ></orvo-icon>
            <div class="message" role={urgent ? 'alert' : 'status'}>
              <slot></slot>
            </div>
            <div class="right">
              <slot name="right"></slot>
              {this.isDismissible && (
                <orvo-button
                  iconOnly
                  parentIcon="close"
                  aria-label={this.dismissAriaLabel ?? text('NAVIGATION.CLOSE_BUTTON_TEXT.message', 'Close')}
                  onClick={() => (this.isOpen = false)}
                ></orvo-button>
              )}
            </div>
          </div>
        </div>
      </Host>
    );
  }
}
