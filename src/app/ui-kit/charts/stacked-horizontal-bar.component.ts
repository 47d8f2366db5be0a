import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { chartColor } from './chart-colors';
import { LegendRowComponent } from './legend-row.component';

export interface BarItem {
  readonly label: string;
  readonly value: number;
  readonly subLabel: string;
}

const WIDTH = 100;

/** Groups of amounts, each group one bar and its legend. */
@Component({
  selector: 'pxa-charts-stacked-horizontal-bar',
  imports: [LegendRowComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @for (bar of bars(); track $index) {
      <svg viewBox="0 0 100 6" preserveAspectRatio="none" [attr.role]="chartTitle() ? 'img' : null">
        @if (chartTitle(); as text) {
          <title>{{ text }}</title>
        }
        @if (description(); as text) {
          <desc>{{ text }}</desc>
        }
        @for (part of bar; track $index) {
          <rect y="0" height="6" [attr.x]="part.x" [attr.width]="part.width" [attr.fill]="part.color" />
        }
      </svg>
      <div class="legend">
        @for (part of bar; track $index) {
          <pxa-legend-row [color]="part.color" [label]="part.label" [subLabel]="part.subLabel" />
        }
      </div>
    }
  `,
  styles: `
    svg {
      display: block;
      width: 100%;
      height: 1.5rem;
      border-radius: var(--orvo_sys_radius_s);
    }
    .legend {
      display: grid;
      grid-template-columns: repeat(auto-fill, minmax(10rem, 1fr));
      gap: var(--orvo_sys_space_s);
      margin-block: var(--orvo_sys_space_m) var(--orvo_sys_space_l);
    }
  `,
})
export class StackedHorizontalBarComponent {
  readonly groups = input<readonly (readonly BarItem[])[]>([]);
  readonly chartTitle = input<string>();
  readonly description = input<string>();

  protected readonly bars = computed(() =>
    this.groups().map((items) => {
      const total = items.reduce((sum, { value }) => sum + Math.max(0, value), 0);
      let x = 0;
      return items.map((item, index) => {
        const width = total > 0 ? (Math.max(0, item.value) / total) * WIDTH : 0;
        const part = { ...item, x, width, color: chartColor(index) };
        x += width;
        return part;
      });
    }),
  );
}
