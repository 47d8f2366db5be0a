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
import { PieLabelComponent } from './pie-label.component';

const LABEL_HEIGHT = 34;

/** A ring of named amounts. Hidden from assistive technology: whoever places it describes it in words. */
@Component({
  selector: 'pxa-pie-chart',
  imports: [PieLabelComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { 'aria-hidden': 'true' },
  template: `
    <svg [attr.width]="size()[0]" [attr.height]="size()[1]" [attr.viewBox]="viewBox()">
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
    }
    svg {
      display: block;
    }
  `,
})
export class PieChartComponent {
  readonly results = input<readonly ChartItem[]>([]);
  readonly labels = input(false);
  readonly arcWidth = input(0.5);
  readonly tooltipDisabled = input(false);
  readonly view = input<readonly [number, number]>();
  readonly subLabelFormatting = input<(value: number) => string>((value) => String(value));

  private readonly room = signal<readonly [number, number]>([0, 0]);
  protected readonly size = computed(() => this.view() ?? this.room());
  protected readonly viewBox = computed(() => {
    const [width, height] = this.size();
    return `${-width / 2} ${-height / 2} ${width} ${height}`;
  });
  /** Labels need room beside the ring for a dozen letters, and above and below it for a line. */
  protected readonly radius = computed(() => {
    const [width, height] = this.size();
    return this.labels() ? Math.max(0, Math.min(width * 0.21, height * 0.36)) : Math.min(width, height) / 2;
  });
  protected readonly slices = computed(() => slicesOf(this.results(), this.radius(), this.arcWidth()));
  protected readonly positions = computed(() => labelPositions(this.slices(), this.radius(), LABEL_HEIGHT));
  protected readonly colorOf = chartColor;

  constructor() {
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    if (typeof ResizeObserver === 'undefined') return;
    const observer = new ResizeObserver(() => this.room.set([host.clientWidth, host.clientHeight]));
    observer.observe(host);
    inject(DestroyRef).onDestroy(() => observer.disconnect());
  }
}
