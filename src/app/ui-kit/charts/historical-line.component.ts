/*
 * Draws each series as a line with dots and a pale area down to the axis. The names of all points
 * together decide the horizontal scale, which is either one of distinct texts or one of numbers
 * and days. The paths and the axis texts are computed from that scale, the value limits and the
 * current size. The width follows the rendered element through a ResizeObserver, so that a unit of
 * the drawing stays a pixel on the screen.
 */
import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  ElementRef,
  booleanAttribute,
  computed,
  inject,
  input,
  signal,
} from '@angular/core';
import { formatDate } from '../../core/dates/date-format';
import { activeLanguage } from '../../core/text/active-language';
import { chartColor } from './chart-colors';

/** A day, a number, or a text; texts stand at even distances. */
type Place = string | number | Date;

export interface HistorySeries {
  readonly name: string;
  readonly series: readonly { readonly name: Place; readonly value: number }[];
}

/**
 * The sizes repeat those in the styles, 300 by 150 at first and 160 high once loaded, and must
 * change together with them. EDGE stays free at both sides and above the highest value, AXIS below
 * the base line for the texts.
 */
const [FIRST_WIDTH, FIRST_HEIGHT, HEIGHT, EDGE, AXIS] = [300, 150, 160, 12, 20];
const LINE_COLOR = '#0072B2';

/** Values over time, with a dot at each. */
@Component({
  selector: 'pxa-historical-line',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <svg aria-hidden="true" [attr.viewBox]="'0 0 ' + width() + ' ' + height()" [class.loaded]="isLoaded()">
      <defs>
        @for (line of lines(); track $index) {
          <marker [id]="'dot' + $index" viewBox="0 0 10 10" refX="5" refY="5" markerWidth="5" markerHeight="5">
            <circle cx="5" cy="5" r="4" fill="white" stroke-width="2" [attr.stroke]="line.color" />
          </marker>
        }
      </defs>
      <path class="axis" [attr.d]="'M0,' + bottom() + 'H' + width()" />
      @for (line of lines(); track $index) {
        <path class="area" [attr.d]="line.area" [attr.fill]="line.color" />
        <path
          class="line"
          fill="none"
          stroke-width="2"
          [attr.d]="line.path"
          [attr.stroke]="line.color"
          [attr.marker-start]="'url(#dot' + $index + ')'"
          [attr.marker-mid]="'url(#dot' + $index + ')'"
          [attr.marker-end]="'url(#dot' + $index + ')'"
        />
      }
      @if (showXAxisLabel()) {
        @for (tick of ticks(); track $index) {
          <text [attr.x]="tick.x" [attr.y]="height() - 4" [attr.text-anchor]="tick.anchor">{{ tick.text }}</text>
        }
      }
    </svg>
  `,
  styles: `
    :host {
      display: block;
      text-align: center;
    }
    svg {
      width: 300px;
      max-width: 100%;
      height: 150px;
    }
    svg.loaded {
      width: 92%;
      height: 160px;
    }
    .axis {
      stroke: var(--orvo_sys_color_divider);
    }
    .area {
      opacity: 0.15;
    }
    text {
      fill: var(--orvo_sys_color_text_midEmphasis_onLight);
      font-size: 10px;
    }
  `,
})
export class HistoricalLineComponent {
  private readonly language = activeLanguage();

  readonly graphData = input<readonly HistorySeries[]>([]);
  /** Names the two ends of the axis. */
  readonly showXAxisLabel = input(false, { transform: booleanAttribute });
  /** Where the axis of days or numbers begins and ends; without them, with the data. */
  readonly xScaleMin = input<number | Date>();
  /**
   * Like its counterpart, it has no effect on an axis of texts.
   */
  readonly xScaleMax = input<number | Date>();
  /**
   * Without it the scale starts at 0, or at the lowest value if that is negative.
   */
  readonly yScaleMin = input<number>();
  /**
   * Without it the scale ends at the highest value but not below 1, so a series of zeros lies on
   * the base line.
   */
  readonly yScaleMax = input<number>();
  readonly dataState = input<string>();

  protected readonly isLoaded = computed(() => this.dataState() === 'success');
  protected readonly width = signal(FIRST_WIDTH);
  protected readonly height = computed(() => (this.isLoaded() ? HEIGHT : FIRST_HEIGHT));
  protected readonly bottom = computed(() => this.height() - AXIS);

  private readonly places = computed(() => this.graphData().flatMap(({ series }) => series.map(({ name }) => name)));
  /**
   * Distinct texts in the order of their first appearance: a text that occurs in two series gets
   * one place for both.
   */
  private readonly texts = computed(() => [...new Set(this.places().map(String))]);
  /**
   * A single text among the names is enough to switch the whole axis to even distances.
   */
  private readonly isEven = computed(() => this.places().some((place) => typeof place === 'string'));
  /**
   * Sorts a copy, since the points of several series are merged here and need not be in order.
   * Without data the ends may be undefined, so callers ask for them only when there are points.
   */
  private readonly ends = computed((): readonly [Place, Place] => {
    const places = this.places();
    if (this.isEven()) return [this.texts()[0], this.texts().at(-1)!];
    const inOrder = [...places].sort((a, b) => Number(a) - Number(b));
    return [this.xScaleMin() ?? inOrder[0], this.xScaleMax() ?? inOrder.at(-1)!];
  });

  /**
   * Points are joined in the order given, not sorted. An empty series yields empty strings for
   * line and area.
   */
  protected readonly lines = computed(() => {
    const values = this.graphData().flatMap(({ series }) => series.map(({ value }) => value));
    const [low, high] = [this.yScaleMin() ?? Math.min(0, ...values), this.yScaleMax() ?? Math.max(1, ...values)];
    const bottom = this.bottom();
    // Turns a value into a height, where 0 is the top. With limits 0 and 10 and the base line at
    // 140, the value 10 lands at 12 and 5 at 76. The fallback of 1 avoids a division by zero when
    // both limits are equal.
    const y = (value: number) => bottom - ((value - low) / (high - low || 1)) * (bottom - EDGE);
    return this.graphData().map(({ series }, index) => {
      const path = series.map(({ name, value }) => `${this.xOf(name)},${y(value)}`).join('L');
      const [first, last] = [series[0], series.at(-1)];
      // Follows the line, drops to the base line under the last point and returns along it to the
      // first.
      const area = first && last ? `M${path}L${this.xOf(last.name)},${bottom}L${this.xOf(first.name)},${bottom}Z` : '';
      return { path: path && `M${path}`, area, color: index === 0 ? LINE_COLOR : chartColor(index) };
    });
  });
  /** The ends say enough: more would run into one another on a phone. */
  protected readonly ticks = computed(() => {
    // Without this the undefined ends would be printed as text.
    if (this.places().length === 0) return [];
    const [first, last] = this.ends().map((place) =>
      place instanceof Date ? formatDate(place, this.language()) : String(place),
    );
    // Compares the finished texts, so two ends that read the same give one text in the middle.
    if (first === last) return [{ text: first, x: this.width() / 2, anchor: 'middle' }];
    return [
      { text: first, x: EDGE, anchor: 'start' },
      { text: last, x: this.width() - EDGE, anchor: 'end' },
    ];
  });

  constructor() {
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    // Where the platform has no ResizeObserver, the width stays at 300.
    if (typeof ResizeObserver === 'undefined') return;
    const observer = new ResizeObserver(() => {
      this.width.set(host.querySelector('svg')?.getBoundingClientRect().width || FIRST_WIDTH);
    });
    // Observing reports once at the start, which sets the first real width. The host also changes
    // its height when the loaded style applies, so the wider drawing is measured again.
    observer.observe(host);
    inject(DestroyRef).onDestroy(() => observer.disconnect());
  }

  /**
   * Maps a name to a horizontal position between the two edges. At width 300 the second of three
   * texts has index 1 of 0 to 2 and stands at 12 + 1/2 * 276 = 150. Equal ends would divide by
   * zero, so a lone place goes to the middle.
   */
  private xOf(place: Place): number {
    const read = (at: Place) => (this.isEven() ? this.texts().indexOf(String(at)) : Number(at));
    const [from, to] = this.ends().map(read);
    if (from === to) return this.width() / 2;
    return EDGE + ((read(place) - from) / (to - from)) * (this.width() - 2 * EDGE);
  }
}
