import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { chartColor } from './chart-colors';

export interface HistorySeries {
  readonly name: string;
  readonly series: readonly { readonly name: string | Date; readonly value: number }[];
}

const [WIDTH, HEIGHT, EDGE, AXIS] = [300, 160, 12, 20];
const LINE_COLOR = '#0072B2';

/** Values over time, with a dot at each. */
@Component({
  selector: 'pxa-historical-line',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <svg [attr.viewBox]="'0 0 ' + width + ' ' + height" [class.loaded]="dataState() === 'success'" aria-hidden="true">
      <defs>
        @for (line of lines(); track line.name; let index = $index) {
          <marker [id]="'dot' + index" viewBox="0 0 10 10" refX="5" refY="5" markerWidth="5" markerHeight="5">
            <circle cx="5" cy="5" r="4" fill="white" stroke-width="2" [attr.stroke]="line.color" />
          </marker>
        }
      </defs>
      @for (line of lines(); track line.name; let index = $index) {
        <path class="area" [attr.d]="line.area" [attr.fill]="line.color" />
        <path
          fill="none"
          stroke-width="2"
          [attr.d]="line.path"
          [attr.stroke]="line.color"
          [attr.marker-start]="'url(#dot' + index + ')'"
          [attr.marker-mid]="'url(#dot' + index + ')'"
          [attr.marker-end]="'url(#dot' + index + ')'"
        />
      }
      @for (tick of ticks(); track $index) {
        <text [attr.x]="tick.x" [attr.y]="height - 4" [attr.text-anchor]="tick.anchor">{{ tick.text }}</text>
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
      height: 150px;
    }
    svg.loaded {
      width: 92%;
      height: 160px;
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
  readonly graphData = input<readonly HistorySeries[]>([]);
  readonly showXAxisLabel = input(false);
  readonly xScaleMin = input<number>();
  readonly xScaleMax = input<number>();
  readonly yScaleMin = input<number>();
  readonly yScaleMax = input<number>();
  readonly dataState = input<string>();

  protected readonly width = WIDTH;
  protected readonly height = HEIGHT;

  private readonly names = computed(() => [
    ...new Set(this.graphData().flatMap(({ series }) => series.map(({ name }) => String(name)))),
  ]);

  protected readonly lines = computed(() => {
    const values = this.graphData().flatMap(({ series }) => series.map(({ value }) => value));
    const [low, high] = [this.yScaleMin() ?? Math.min(0, ...values), this.yScaleMax() ?? Math.max(1, ...values)];
    const bottom = HEIGHT - AXIS;
    const y = (value: number) => bottom - ((value - low) / (high - low || 1)) * (bottom - EDGE);
    return this.graphData().map(({ name, series }, index) => {
      const points = series.map((point) => `${this.xOf(String(point.name))},${y(point.value)}`);
      const path = points.length > 0 ? `M${points.join('L')}` : '';
      const [first, last] = [series[0], series.at(-1)];
      const area =
        first && last
          ? `${path}L${this.xOf(String(last.name))},${bottom}L${this.xOf(String(first.name))},${bottom}Z`
          : '';
      return { name, path, area, color: index === 0 ? LINE_COLOR : chartColor(index) };
    });
  });
  /** The ends say enough: more would run into one another on a phone. */
  protected readonly ticks = computed(() => {
    const names = this.names();
    if (names.length < 2) return names.map((text) => ({ text, x: WIDTH / 2, anchor: 'middle' }));
    return [
      { text: names[0], x: EDGE, anchor: 'start' },
      { text: names[names.length - 1], x: WIDTH - EDGE, anchor: 'end' },
    ];
  });

  private xOf(name: string): number {
    const names = this.names();
    if (names.length < 2) return WIDTH / 2;
    return EDGE + (names.indexOf(name) / (names.length - 1)) * (WIDTH - 2 * EDGE);
  }
}
