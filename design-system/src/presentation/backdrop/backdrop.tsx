import { Component, Element, Event, type EventEmitter, Host, Listen, Prop, h } from '@stencil/core';
import { trackElementUsage } from '../../foundation/element-usage';
import { createScrollBlocker } from '../../foundation/scroll-blocker';
import { eventTimeStamp } from '../../foundation/timing';

/** Browsers send a mouse event after a touch; within this time it belongs to that. */
const mouseAfterTouch = 2500;

@Component({ tag: 'orvo-backdrop', styleUrl: 'backdrop.css', shadow: true })
export class OrvoBackdrop {
  @Element() host!: HTMLOrvoBackdropElement;

  @Prop() visible = true;
  @Prop() tappable = true;
  @Prop() stopPropagation = true;
  /** The page beneath may still be scrolled. */
  @Prop() scrollable = false;

  @Event() orvoBackdropTap!: EventEmitter<void>;

  private lastTouch = -10000;
  private readonly blocker = createScrollBlocker({ disableScroll: true });

  connectedCallback() {
    if (this.stopPropagation && !this.scrollable) this.blocker.block();
  }

  disconnectedCallback() {
    this.blocker.destroy();
  }

  componentDidLoad() {
    trackElementUsage(this.host);
  }

  @Listen('touchstart', { passive: true })
  protected onTouchStart(event: TouchEvent): void {
    this.lastTouch = eventTimeStamp(event);
    // The overlay may be gone before the finger is lifted: the click that follows would hit the page beneath.
    event.target?.addEventListener('touchend', (end) => end.cancelable && end.preventDefault(), { once: true });
    this.emitTap(event);
  }

  @Listen('mousedown')
  protected onMouseDown(event: MouseEvent): void {
    if (eventTimeStamp(event) - this.lastTouch > mouseAfterTouch) this.emitTap(event);
  }

  private emitTap(event: UIEvent): void {
    if (this.stopPropagation) event.stopPropagation();
    if (this.tappable) this.orvoBackdropTap.emit();
  }

  render() {
    const classes = { 'orvo-backdrop-hide': !this.visible, 'orvo-backdrop-no-tappable': !this.tappable };
    return <Host tabindex="-1" class={classes}></Host>;
  }
}
