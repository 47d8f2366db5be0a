/*
 * Draws a ring of slices, with optional labels, in a drawing whose origin is the middle of the
 * ring. The size, either given or measured, and the longest label text decide the letter size;
 * that decides the radius, and the radius decides the slices and label positions. The dependency
 * runs one way only: letters must not be derived from the radius, or the signals would form a
 * cycle.
 */
import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  ElementRef,
  computed,
  inject,
  input,
  signal,
} from '@angular/core';
import { chartColor } from './chart-colors';
import { ChartItem, labelPositions, slicesOf } from './pie-geometry';
import { PieLabelComponent, trimmedName } from './pie-label.component';

/** In sizes of the letters. */
const LETTER_WIDTH = 0.56;
/**
 * Two lines of text with some air; at 12 px, neighbouring labels stand at least 33.6 px apart
 * where there is room.
 */
const LABEL_HEIGHT = 2.8;
/** From the middle of the ring, in its radii. */
const LABEL_DISTANCE = 1.2;
/** What long labels leave to the ring's radius, as a share of the width. */
const SMALLEST_RING = 0.16;

/** A ring of named amounts. Hidden from assistive technology: whoever places it describes it in words. */
@Component({
  selector: 'pxa-pie-chart',
  imports: [PieLabelComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { 'aria-hidden': 'true' },
  template: `
    <svg
      [attr.width]="size()[0]"
      [attr.height]="size()[1]"
      [attr.viewBox]="viewBox()"
      [style.font-size.px]="letterSize()"
    >
      @for (slice of slices(); track slice.index) {
        <path [attr.d]="slice.path" [attr.fill]="colorOf(slice.index)">
          @if (!tooltipDisabled()) {
            <title>{{ slice.item.name }}: {{ subLabelFormatting()(slice.item.value) }}</title>
          }
        </path>
      }
      @if (labels() && radius() > 0) {
        @for (slice of slices(); track slice.index) {
          <g
            pxa-charts-pie-label
            [slice]="slice"
            [radius]="radius()"
            [position]="positions()[slice.index]!"
            [color]="colorOf(slice.index)"
            [subLabel]="subLabelFormatting()(slice.item.value)"
          ></g>
        }
      }
    </svg>
  `,
  styles: `
    :host {
      display: block;
      height: 100%;
      overflow: hidden;
      font-size: 0.75rem;
    }
    svg {
      display: block;
    }
  `,
})
export class PieChartComponent {
  readonly results = input<readonly ChartItem[]>([]);
  readonly labels = input(false);
  /**
   * The ring's thickness as a share of its radius: 0.5 leaves a hole of half the radius, 1 leaves
   * none.
   */
  readonly arcWidth = input(0.5);
  readonly tooltipDisabled = input(false);
  readonly view = input<readonly [number, number]>();
  readonly subLabelFormatting = input<(value: number) => string>((value) => String(value));

  /**
   * Zero until measured, and labels wait for a radius above 0.
   */
  private readonly room = signal<readonly [number, number]>([0, 0]);
  private readonly textSize = signal(12);
  protected readonly size = computed(() => this.view() ?? this.room());
  /**
   * Puts 0,0 in the middle: 300 by 200 gives "-150 -100 300 200".
   */
  protected readonly viewBox = computed(() => {
    const [width, height] = this.size();
    return `${-width / 2} ${-height / 2} ${width} ${height}`;
  });
  /** The widest label, in sizes of its letters. */
  private readonly labelWidth = computed(() => {
    // Estimates the width by counting characters of the trimmed names and the amounts. The names
    // must be cut here just as the labels cut them. The minimum of 1 keeps the division in
    // letterSize away from zero.
    const texts = this.results().flatMap(({ name, value }) => [trimmedName(name), this.subLabelFormatting()(value)]);
    return LETTER_WIDTH * Math.max(1, ...texts.map((text) => text.length));
  });
  /**
   * Shrinks the letters until the longest label leaves the ring its smallest size. At width 300, a
   * text of 17 characters is 9.52 letter sizes wide and has 300 * 0.308 = 92.4 px, so the letters
   * get about 9.7 px instead of 12.
   */
  protected readonly letterSize = computed(() => {
    const [width] = this.size();
    return Math.min(this.textSize(), (width * (0.5 - SMALLEST_RING * LABEL_DISTANCE)) / this.labelWidth());
  });
  /** Labels need a line above and below the ring, and beside it room to their end: a cut amount is another amount. */
  protected readonly radius = computed(() => {
    const [width, height] = this.size();
    if (!this.labels()) return Math.min(width, height) / 2;
    // In that same example (150 - 92.4) / 1.2 = 48 remains, which is the smallest ring: 0.16 of
    // the width. With short texts one of the other two limits decides.
    const besideLabels = (width / 2 - this.labelWidth() * this.letterSize()) / LABEL_DISTANCE;
    return Math.min(width * 0.21, height * 0.36, besideLabels);
  });
  /**
   * Items without room keep their slice, so slice.index fits the positions and the colours alike.
   */
  protected readonly slices = computed(() => slicesOf(this.results(), this.radius(), this.arcWidth()));
  protected readonly positions = computed(() =>
    labelPositions(this.slices(), this.radius(), LABEL_HEIGHT * this.letterSize()),
  );
  protected readonly colorOf = chartColor;

  constructor() {
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    // Without a ResizeObserver the measured room stays at zero, and only a given view yields a
    // drawing.
    if (typeof ResizeObserver === 'undefined') return;
    const observer = new ResizeObserver(() => {
      this.room.set([host.clientWidth, host.clientHeight]);
      // The host's size in rem arrives here in pixels, 12 at a root size of 16, so the letters
      // follow the reader's text size.
      this.textSize.set(parseFloat(getComputedStyle(host).fontSize));
    });
    observer.observe(host);
    inject(DestroyRef).onDestroy(() => observer.disconnect());
  }
}
