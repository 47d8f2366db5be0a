/*
 * Feeds three charts with random sample data and lets a button set each of them moving. Every
 * chart has a signal its template binding reads; activating the chart starts an interval that
 * writes new values into that signal. The record of running timers doubles as the activation
 * state: it disables the button and turns the progress ring active. There is no way to stop a
 * chart other than leaving the page, when all timers are cleared.
 */
import { ChangeDetectionStrategy, Component, DestroyRef, inject, signal } from '@angular/core';
import { DonutChartComponent } from '../../../ui-kit/charts/donut-chart.component';
import { ChartItem } from '../../../ui-kit/charts/pie-geometry';
import { ProgressRingComponent } from '../../../ui-kit/charts/progress-ring.component';
import { BarItem, StackedHorizontalBarComponent } from '../../../ui-kit/charts/stacked-horizontal-bar.component';
import { formatAmount, parseDigits } from '../../../ui-kit/number-inputs/number-formats';
import { UiKitSharedModule } from '../../../ui-kit/ui-kit.module';
import { DocLayoutComponent, ExampleCardComponent } from '../doc-layout.component';

/**
 * In milliseconds, so a running chart changes every three seconds.
 */
const REFRESH_PERIOD = 3_000;
/**
 * Parsed once for all labels. The ! tells the compiler that this literal can be parsed, so a
 * changed text has to remain one that parseDigits accepts.
 */
const DIGITS = parseDigits('1.2-4')!;

/**
 * Upper limits, not values: a random factor from 0 up to but not including 1 is applied to below.
 * The subLabel is fixed text and does not follow the value drawn.
 */
const BARS = [
  [
    { label: 'Paid Hours', subLabel: '900 hours', below: 900 },
    { label: 'Unpaid Hours', subLabel: '400 hours', below: 400 },
    { label: 'Wasted Hours', subLabel: '250 hours', below: 250 },
  ],
  [
    { label: 'Paid Hours', subLabel: '30 hours', below: 30 },
    { label: 'Unpaid Hours', subLabel: '30 hours', below: 30 },
    { label: 'Test Hours', subLabel: '30 hours', below: 30 },
  ],
];
const SLICES = [
  { name: 'Taxes', below: 30_000 },
  { name: 'Net Pay', below: 100_000 },
  { name: 'Deductions', below: 15_000 },
];

/**
 * These names are the keys of the timer record and must be the same in the template's isActive
 * calls and in the handlers.
 */
type ChartName = 'horizontalBar' | 'donut' | 'progressRing';

@Component({
  selector: 'pxa-charts-demo-page',
  imports: [
    DocLayoutComponent,
    DonutChartComponent,
    ExampleCardComponent,
    ProgressRingComponent,
    StackedHorizontalBarComponent,
    UiKitSharedModule,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-doc-layout>
      <pxa-example-card heading="Stacked Horizontal Bar">
        <pxa-charts-stacked-horizontal-bar chartTitle="Hours" [groups]="horizontalBarData()" />
        <orvo-button [disabled]="isActive('horizontalBar')" (click)="handleActivateHorizontalBar()"
          >Activate</orvo-button
        >
      </pxa-example-card>
      <pxa-example-card heading="Donut">
        <pxa-donut-chart legend [results]="donutData()" [subLabelFormatting]="donutSubLabelFormatting" />
        <orvo-button [disabled]="isActive('donut')" (click)="handleActivateDonut()">Activate</orvo-button>
      </pxa-example-card>
      <pxa-example-card heading="Progress Ring">
        <p><pxa-charts-progress-ring [value]="progressRingData()" [active]="isActive('progressRing')" /></p>
        <orvo-button [disabled]="isActive('progressRing')" (click)="handleActivateProgressRing()">Activate</orvo-button>
      </pxa-example-card>
    </pxa-doc-layout>
  `,
})
export class ChartsDemoPage {
  /**
   * The initial data comes from methods that use module constants alone, so they can be called
   * here before the other fields exist.
   */
  protected readonly horizontalBarData = signal(this.createDataForHorizontalChart());
  protected readonly donutData = signal(this.createDataForDonutChart());
  protected readonly progressRingData = signal(100);
  /** Those that have been activated have a timer, and keep it. */
  private readonly timers = signal<Readonly<Partial<Record<ChartName, ReturnType<typeof setInterval>>>>>({});

  constructor() {
    // The timers are read when the page is destroyed, not when the callback is registered, at
    // which point there are none. Without this the intervals would go on writing to the signals of
    // a page that is gone.
    inject(DestroyRef).onDestroy(() => Object.values(this.timers()).forEach((timer) => clearInterval(timer)));
  }

  /**
   * The template passes the function itself to the chart, and a field keeps it the same function
   * from one check to the next.
   */
  protected readonly donutSubLabelFormatting = (value: number): string =>
    formatAmount(value, 'en-US', DIGITS, 'USD', 'symbol');

  protected isActive(chart: ChartName): boolean {
    return this.timers()[chart] !== undefined;
  }

  protected handleActivateHorizontalBar(): void {
    this.activate('horizontalBar', () => this.horizontalBarData.set(this.createDataForHorizontalChart()));
  }
  protected handleActivateDonut(): void {
    this.activate('donut', () => this.donutData.set(this.createDataForDonutChart()));
  }
  protected handleActivateProgressRing(): void {
    // Gives whole numbers from 0 to 120, so the ring is also shown values beyond 100: a random 0.9
    // becomes 108.
    this.activate('progressRing', () => this.progressRingData.set(Math.round(Math.random() * 120)));
  }

  private createDataForHorizontalChart(): readonly (readonly BarItem[])[] {
    return BARS.map((bar) =>
      bar.map(({ label, subLabel, below }) => ({ label, subLabel, value: Math.random() * below })),
    );
  }
  private createDataForDonutChart(): readonly ChartItem[] {
    return SLICES.map(({ name, below }) => ({ name, value: Math.random() * below }));
  }

  /**
   * The guard holds even if a disabled button still lets a click through: a second interval would
   * replace the handle of the first, which could then no longer be cleared. The first refresh
   * comes after one full period, not at once. The record is copied because a signal given back the
   * same object would not notify its readers.
   */
  private activate(chart: ChartName, refresh: () => void): void {
    if (!this.isActive(chart))
      this.timers.update((timers) => ({ ...timers, [chart]: setInterval(refresh, REFRESH_PERIOD) }));
  }
}
