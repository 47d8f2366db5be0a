/*
 * Shows slotted slides in a scrolling track, with arrows, bullets and a spoken position. Scrolling
 * is the source of truth: the controls scroll a slide into view, and the scroll handler works out
 * `current` from where the track stands. Changes to the slot update `count`, on which the controls
 * and the ends depend.
 */
import { Component, Element, Event, type EventEmitter, Host, Listen, Prop, State, h } from '@stencil/core';
import { trackElementUsage } from '../../foundation/element-usage';
import { text } from '../../foundation/translation';

/** Slides side by side, one in view. The browser's own scrolling moves them. */
@Component({ tag: 'orvo-carousel', styleUrl: 'carousel.css', shadow: true })
export class OrvoCarousel {
  @Element() host!: HTMLOrvoCarouselElement;

  /** Buttons to the slide before and after */
  @Prop() navButtons = true;

  /** The finger that moved the slides was lifted. */
  @Event() orvoSlideTouchEnd!: EventEmitter<void>;

  @State() count = 0;
  @State() current = 0;

  private track?: HTMLElement;
  /**
   * Tells a swipe from a tap: set by a move, cleared when the touch ends or is cancelled.
   */
  private isSwiping = false;

  componentDidLoad() {
    trackElementUsage(this.host);
  }

  /**
   * Runs when slides are added or removed, which can also change where the track stands.
   */
  private readonly countSlides = () => {
    this.count = this.host.querySelectorAll(':scope > orvo-slide').length;
    this.followScrolling();
  };

  /**
   * Rounds to the nearest slide: 460px scrolled in a track 300px wide is 1.53, so index 2. The
   * scroll position is negative in right-to-left text, hence `Math.abs`. A track without width, as
   * when it is hidden, counts as the first slide.
   */
  private readonly followScrolling = () => {
    const { scrollLeft, clientWidth } = this.track!;
    this.current = clientWidth ? Math.round(Math.abs(scrollLeft) / clientWidth) : 0;
  };

  @Listen('touchmove', { passive: true })
  protected swipe(): void {
    this.isSwiping = true;
  }

  @Listen('touchend', { passive: true })
  @Listen('touchcancel', { passive: true })
  protected endSwipe(): void {
    if (this.isSwiping) this.orvoSlideTouchEnd.emit();
    this.isSwiping = false;
  }

  /**
   * An index without a slide does nothing. `nearest` keeps the page from scrolling vertically more
   * than it has to.
   */
  private show(index: number): void {
    this.host.querySelectorAll(':scope > orvo-slide')[index]?.scrollIntoView({ block: 'nearest', inline: 'start' });
  }

  /** At either end the pressed arrow is disabled: who uses the keyboard goes on from the slide's own button. */
  private turn(index: number): void {
    this.show(index);
    // With three slides, going to index 1 leaves the focus on the arrow; going to 0 or 2 moves it
    // to that bullet.
    if (index !== 0 && index !== this.count - 1) return;
    this.host.shadowRoot!.querySelectorAll<HTMLElement>('.bullet')[index]?.focus({ preventScroll: true });
  }

  /**
   * `index` is the slide the arrow leads to: -1 at the first slide, `count` at the last, and both
   * disable it.
   */
  private arrow(icon: string, label: string, index: number) {
    const isEnd = index < 0 || index >= this.count;
    return (
      <orvo-button iconOnly parentIcon={icon} aria-label={label} disabled={isEnd} onClick={() => this.turn(index)} />
    );
  }

  private bullet(index: number) {
    return (
      <button
        type="button"
        class="bullet"
        aria-label={text('CAROUSEL.PAGINATION_BULLET_MESSAGE.message', `Go to slide ${index + 1}`, {
          index: index + 1,
        })}
        aria-current={index === this.current ? 'true' : undefined}
        onClick={() => this.show(index)}
      ></button>
    );
  }

  /**
   * A single slide gets no controls. The position is in a `status` element, so that screen readers
   * announce it when it changes.
   */
  render() {
    const { current, count } = this;
    const position = text('CAROUSEL.PAGE_CHANGE.message', `Currently on slide ${current + 1}`, { index: current + 1 });
    return (
      <Host>
        <div class="track" ref={(element) => (this.track = element)} onScroll={this.followScrolling}>
          <slot onSlotchange={this.countSlides}></slot>
        </div>
        {count > 1 && (
          <div class="controls">
            {this.navButtons &&
              this.arrow('paginate-left', text('CAROUSEL.PREV_SLIDE_MESSAGE.message', 'Previous slide'), current - 1)}
            {Array.from({ length: count }, (_, index) => this.bullet(index))}
            {this.navButtons &&
              this.arrow('paginate-right', text('CAROUSEL.NEXT_SLIDE_MESSAGE.message', 'Next slide'), current + 1)}
            <span class="announcement" role="status">
              {position}
            </span>
          </div>
        )}
      </Host>
    );
  }
}
