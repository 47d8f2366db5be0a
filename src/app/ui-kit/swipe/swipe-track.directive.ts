import {
  DestroyRef,
  Directive,
  ElementRef,
  afterNextRender,
  booleanAttribute,
  effect,
  inject,
  input,
  model,
} from '@angular/core';

/** A scroll that stood still for this long has ended; not every web view tells so itself. */
const STILL_AFTER = 90;

/**
 * Panels side by side that snap into place, kept in step with an index: swiping changes it, changing it moves the
 * panels. Each child is one panel; the page takes the hidden ones away from keyboard and screen reader.
 */
@Directive({
  selector: '[pxaSwipeTrack]',
  host: { class: 'pxa-swipe-track', '(scroll)': 'scrolled()' },
})
export class SwipeTrackDirective {
  private readonly track = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  readonly pxaSwipeTrack = model(0);
  /** As high as the panel in view, for panels of different length. */
  readonly fitsPanel = input(false, { transform: booleanAttribute });

  private still?: ReturnType<typeof setTimeout>;

  constructor() {
    effect(() => this.moveTo(this.pxaSwipeTrack()));
    // the window may turn while the second panel is in view
    if (typeof ResizeObserver === 'undefined') return;
    // in the next frame, since this changes the size that is being observed
    const observer = new ResizeObserver(() =>
      requestAnimationFrame(() => this.moveTo(this.pxaSwipeTrack(), 'instant')),
    );
    observer.observe(this.track);
    // a panel grows with what it loads and with the letters; what the track is too low for is cut off
    afterNextRender(() => {
      if (this.fitsPanel()) for (const panel of this.track.children) observer.observe(panel);
    });
    inject(DestroyRef).onDestroy(() => observer.disconnect());
  }

  protected scrolled(): void {
    clearTimeout(this.still);
    this.still = setTimeout(() => this.pxaSwipeTrack.set(this.indexInView()), STILL_AFTER);
  }

  private indexInView(): number {
    return Math.round(Math.abs(this.track.scrollLeft) / (this.track.clientWidth || 1));
  }

  private moveTo(index: number, behavior: ScrollBehavior = 'smooth'): void {
    const panel = this.track.children[index] as HTMLElement | undefined;
    if (!panel) return;
    if (this.fitsPanel()) this.track.style.height = `${panel.offsetHeight}px`;
    if (this.indexInView() === index && behavior === 'smooth') return;
    const calm = this.track.ownerDocument.defaultView?.matchMedia('(prefers-reduced-motion: reduce)').matches;
    const direction = getComputedStyle(this.track).direction === 'rtl' ? -1 : 1;
    this.track.scrollTo?.({
      left: direction * index * this.track.clientWidth,
      behavior: calm ? 'instant' : behavior,
    });
  }
}
