/*
 * Draws a pie chart and, on request, a legend from the same list of items. The given results pass
 * through one linked signal that filters them and remembers the last list. Slices and legend rows
 * both read that signal, so an index means the same item and the same colour in both. The amounts
 * in the drawing and in the legend go through the same formatting function.
 */
import { ChangeDetectionStrategy, Component, booleanAttribute, computed, input, linkedSignal } from '@angular/core';
import { chartColor } from './chart-colors';
import { LegendRowComponent } from './legend-row.component';
import { PieChartComponent } from './pie-chart.component';
import { ChartItem } from './pie-geometry';

/** A donut of named amounts, with labels around it and a legend below where asked for. */
@Component({
  selector: 'pxa-donut-chart',
  imports: [LegendRowComponent, PieChartComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <div class="drawing">
      @if (items().length > 0) {
        <pxa-pie-chart
          [results]="items()"
          [labels]="labels()"
          [tooltipDisabled]="tooltipDisabled()"
          [view]="view()"
          [subLabelFormatting]="subLabelFormatting()"
        />
      }
    </div>
    @if (legend()) {
      <div class="legend" [class.active]="active()">
        @for (item of items(); track $index) {
          <pxa-legend-row [color]="colorOf($index)" [label]="item.name" [subLabel]="subLabelFormatting()(item.value)" />
        }
      </div>
    }
  `,
  styles: `
    :host {
      display: block;
    }
    .drawing {
      height: 35vh;
      /* a phone on its side has no 35 % to give */
      min-height: 12rem;
    }
    .legend {
      padding-inline: var(--orvo_sys_space_l);
      opacity: 0;
    }
    .legend.active {
      opacity: 1;
      transition: opacity 0.3s 0.5s;
    }
    @media (prefers-reduced-motion: reduce) {
      .legend.active {
        transition: none;
      }
    }
  `,
})
export class DonutChartComponent {
  readonly results = input<readonly ChartItem[] | null>();
  /** Drops the items that have nothing to draw. */
  readonly sanitizeValues = input(true, { transform: booleanAttribute });
  readonly labels = input(false, { transform: booleanAttribute });
  readonly legend = input(false, { transform: booleanAttribute });
  /**
   * Only fades the legend in; its rows are in the DOM before that, and the ring doesn't depend on
   * it.
   */
  readonly active = input(true, { transform: booleanAttribute });
  readonly tooltipDisabled = input(false, { transform: booleanAttribute });
  /**
   * Width and height handed to the pie chart; without them that chart measures its own room.
   */
  readonly view = input<readonly [number, number]>();
  readonly subLabelFormatting = input<(value: number) => string>((value) => String(value));

  /**
   * Bundles both inputs into one source, so a change of either runs the computation below again.
   */
  private readonly given = computed(() => ({ results: this.results(), positiveOnly: this.sanitizeValues() }));
  /** An empty list changes nothing: pages that can run out of data show a placeholder instead of the donut. */
  protected readonly items = linkedSignal<
    { results?: readonly ChartItem[] | null; positiveOnly: boolean },
    readonly ChartItem[]
  >({
    source: this.given,
    // Results of 10, 0 and -5 become just the 10, or stay three items with positiveOnly off. An
    // empty or missing list returns the previous items, or an empty list on the first run. A list
    // with nothing but zeros isn't empty: it is filtered down to no items, and the ring
    // disappears.
    computation: ({ results, positiveOnly }, previous) => {
      if (!results?.length) return previous?.value ?? [];
      return positiveOnly ? results.filter((item) => item.value > 0) : results;
    },
  });
  protected readonly colorOf = chartColor;
}
