interface Point {
  readonly x: number;
  readonly y: number;
}

const middle = (touches: TouchList): Point => ({
  x: (touches[0].clientX + touches[1].clientX) / 2,
  y: (touches[0].clientY + touches[1].clientY) / 2,
});
const distance = (touches: TouchList): number =>
  Math.hypot(touches[0].clientX - touches[1].clientX, touches[0].clientY - touches[1].clientY);

/**
 * Lets two fingers (or ctrl and the wheel) zoom a sheet inside a scroller that scrolls by itself. `frame` holds `sheet`
 * and takes its zoomed size, so that the scroller knows how far it can go.
 */
export class PinchZoom {
  private zoom = 1;
  /** Fits the sheet to the width. */
  private smallest = 1;
  private readonly listening = new AbortController();
  private readonly resizing = new ResizeObserver(() => this.fit());
  private pinch?: { readonly distance: number; readonly zoom: number };

  constructor(
    private readonly scroller: HTMLElement,
    private readonly frame: HTMLElement,
    private readonly sheet: HTMLElement,
    private readonly size: { readonly width: number; readonly height: number },
    private readonly largest: number,
  ) {
    this.sheet.style.transformOrigin = '0 0';
    this.fit();
    this.resizing.observe(scroller);
    const options = { signal: this.listening.signal, passive: false };
    scroller.addEventListener('touchstart', (event) => this.start(event), options);
    scroller.addEventListener('touchmove', (event) => this.move(event), options);
    scroller.addEventListener('touchend', () => (this.pinch = undefined), options);
    scroller.addEventListener('wheel', (event) => this.turn(event), options);
  }

  get scale(): number {
    return this.zoom;
  }

  /** Zooms so that what lies under the point stays there. */
  zoomTo(zoom: number, point: Point): void {
    const next = Math.min(this.largest, Math.max(this.smallest, zoom));
    const before = this.frame.getBoundingClientRect();
    const under = { x: (point.x - before.left) / this.zoom, y: (point.y - before.top) / this.zoom };
    this.zoom = next;
    this.apply();
    const after = this.frame.getBoundingClientRect();
    this.scroller.scrollLeft += after.left + under.x * next - point.x;
    this.scroller.scrollTop += after.top + under.y * next - point.y;
  }

  destroy(): void {
    this.listening.abort();
    this.resizing.disconnect();
  }

  /** A sheet that filled the width fills it again once the device is turned. */
  private fit(): void {
    const wasFitted = this.zoom === this.smallest;
    this.smallest = Math.min(1, this.scroller.clientWidth / this.size.width) || this.smallest;
    const { x, y } = this.scroller.getBoundingClientRect();
    this.zoomTo(wasFitted ? this.smallest : this.zoom, { x, y });
  }

  private apply(): void {
    this.sheet.style.transform = `scale(${this.zoom})`;
    this.frame.style.width = `${this.size.width * this.zoom}px`;
    this.frame.style.height = `${this.size.height * this.zoom}px`;
  }

  private start(event: TouchEvent): void {
    if (event.touches.length === 2) this.pinch = { distance: distance(event.touches), zoom: this.zoom };
  }

  private move(event: TouchEvent): void {
    if (!this.pinch || event.touches.length !== 2) return;
    event.preventDefault();
    this.zoomTo((this.pinch.zoom * distance(event.touches)) / this.pinch.distance, middle(event.touches));
  }

  private turn(event: WheelEvent): void {
    if (!event.ctrlKey) return;
    event.preventDefault();
    this.zoomTo(this.zoom * Math.exp(-event.deltaY / 200), { x: event.clientX, y: event.clientY });
  }
}
