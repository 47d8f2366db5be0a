import { ChangeDetectionStrategy, Component, computed, inject, input, linkedSignal, signal } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { IonCard } from '@ionic/angular/ion-card';
import { IonContent } from '@ionic/angular/ion-content';
import { TranslocoPipe } from '@jsverse/transloco';
import { Store } from '@ngrx/store';
import { ShownTexts } from '../../../../core/text/shown-texts';
import { AppBarComponent } from '../../../../ui-kit/app-bar/app-bar.component';
import { DonutChartComponent } from '../../../../ui-kit/charts/donut-chart.component';
import { StackedHorizontalBarComponent } from '../../../../ui-kit/charts/stacked-horizontal-bar.component';
import { DateRangeToolbarComponent } from '../../../../ui-kit/display/date-range-toolbar.component';
import { ListPlaceholderComponent } from '../../../../ui-kit/list/list-placeholder.component';
import { oneOf } from '../../../../ui-kit/selector/fixed-options';
import { SelectComponent } from '../../../../ui-kit/selector/select.component';
import { SlideDotsComponent } from '../../../../ui-kit/swipe/slide-dots.component';
import { SwipeTrackDirective } from '../../../../ui-kit/swipe/swipe-track.directive';
import { WfmComponentsHelper } from '../components/wfm-components-helper';
import { TimesheetMinutes } from '../core/timesheet.records';
import { getDurationDisplayOption } from '../core/timesheet.selectors';
import { LaborMetricChart, Share, chartData } from '../domain/timesheet-charts';
import { TimesheetsApiService } from '../timesheets-api.service';

const LABOR_METRIC = 'wfm.ta.page.employee.timesheet.laborMetric';
const SLIDES = [
  'wfm.ta.page.employee.timesheet.summary.timeCodes',
  'wfm.ta.page.employee.timesheet.summary.payTypes',
  'wfm.ta.page.employee.timesheet.summary.laborMetrics',
] as const;

/** Where the time of a period went, on three slides. */
@Component({
  selector: 'wfm-analytics-slides',
  imports: [
    AppBarComponent,
    DateRangeToolbarComponent,
    DonutChartComponent,
    FormsModule,
    IonCard,
    IonContent,
    ListPlaceholderComponent,
    SelectComponent,
    SlideDotsComponent,
    StackedHorizontalBarComponent,
    SwipeTrackDirective,
    TranslocoPipe,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-app-bar [pageTitle]="title() | transloco">
      <p>{{ 'wfm.ta.page.employee.timesheet.summary.total.hours' | transloco }} {{ getTotalHours() }}</p>
      <pxa-date-range-toolbar
        ngProjectAs="ion-toolbar"
        [dateRange]="dateRange()"
        [showPreviousArrow]="false"
        [showNextArrow]="false"
      />
    </pxa-app-bar>
    <ion-content>
      <div fitsPanel [(pxaSwipeTrack)]="slide">
        <section [attr.inert]="slide() === 0 ? null : ''">
          @if (timeCodeData().length) {
            <ion-card>
              <pxa-donut-chart
                legend
                tooltipDisabled
                [active]="isSlideActive().has(0)"
                [results]="timeCodeData()"
                [subLabelFormatting]="toHours"
              />
            </ion-card>
          } @else {
            <pxa-list-placeholder kind="empty">{{ noData | transloco }}</pxa-list-placeholder>
          }
        </section>
        <section [attr.inert]="slide() === 1 ? null : ''">
          @if (payTypeData().length) {
            <ion-card class="bars">
              <pxa-charts-stacked-horizontal-bar [chartTitle]="slides[1] | transloco" [groups]="payTypeData()" />
            </ion-card>
          } @else {
            <pxa-list-placeholder kind="empty">{{ noData | transloco }}</pxa-list-placeholder>
          }
        </section>
        <section [attr.inert]="slide() === 2 ? null : ''">
          @if (hasLaborMetrics()) {
            <ion-card>
              <pxa-select
                [label]="laborMetric | transloco"
                [placeholder]="'wfm.ta.controls.form.action.select' | transloco"
                [config]="laborMetricConfig()"
                [(ngModel)]="selectedLaborMetric"
              />
              @if (laborMetricData().length) {
                <pxa-donut-chart
                  legend
                  tooltipDisabled
                  [active]="isSlideActive().has(2)"
                  [results]="laborMetricData()"
                  [subLabelFormatting]="toHours"
                />
              }
            </ion-card>
          }
          @if (!laborMetricData().length) {
            <pxa-list-placeholder kind="empty">{{ noData | transloco }}</pxa-list-placeholder>
          }
        </section>
      </div>
      <pxa-slide-dots [count]="slides.length" [names]="slideNames()" [(selected)]="slide" />
    </ion-content>
  `,
  styles: `
    :host {
      display: contents;
    }
    ion-card {
      padding-block: var(--orvo_sys_space_l);
    }
    .bars {
      padding-inline: var(--orvo_sys_space_l);
    }
    pxa-select {
      margin: 0 var(--orvo_sys_space_l) var(--orvo_sys_space_l);
    }
  `,
})
export class WfmAnalyticsSlidesComponent {
  private readonly store = inject(Store);
  private readonly texts = inject(ShownTexts);
  private readonly api = inject(TimesheetsApiService);
  private readonly components = inject(WfmComponentsHelper);

  readonly dateRange = input<{ readonly start: string; readonly end: string } | null>();
  readonly minutes = input<TimesheetMinutes | null>();
  readonly timeCodes = input.required<readonly Share[]>();
  readonly payTypes = input.required<readonly Share[]>();
  readonly laborMetrics = input.required<readonly LaborMetricChart[]>();

  protected readonly slides = SLIDES;
  protected readonly laborMetric = LABOR_METRIC;
  protected readonly noData = 'wfm.ta.page.employee.timesheet.summary.noDataAvailable';

  protected readonly slide = signal(0);
  protected readonly title = computed(() => SLIDES[this.slide()] ?? SLIDES[0]);
  protected readonly slideNames = computed(() => SLIDES.map((name) => this.texts.translate(name)));
  /** A legend fades in once. */
  protected readonly isSlideActive = linkedSignal<number, ReadonlySet<number>>({
    source: this.slide,
    computation: (slide, previous) => new Set([...(previous?.value ?? []), slide]),
  });

  private readonly durationDisplayOption = this.store.selectSignal(getDurationDisplayOption);
  protected readonly toHours = (minutes: number): string =>
    this.api.getHourMinutesForTotalMinutes(minutes, this.durationDisplayOption());
  protected readonly getTotalHours = computed(() => {
    const { paid = 0, unpaid = 0 } = this.minutes() ?? {};
    return this.toHours(paid + unpaid);
  });

  private readonly others = computed(() => this.texts.translate('wfm.ta.page.employee.timesheet.laborMetric.others'));
  protected readonly timeCodeData = computed(() => chartData(this.timeCodes(), this.others()));
  protected readonly payTypeData = computed(() => {
    const { paid = 0, unpaid = 0 } = this.minutes() ?? {};
    const whole = [
      { name: this.texts.translate('wfm.ta.page.employee.timesheet.paid'), value: paid },
      { name: this.texts.translate('wfm.ta.page.employee.timesheet.unpaid'), value: unpaid },
    ];
    return [whole, this.payTypes()]
      .map((shares) => chartData(shares, this.others()))
      .filter((shares) => shares.length > 0)
      .map((shares) => shares.map(({ name, value }) => ({ label: name, value, subLabel: this.toHours(value) })));
  });

  protected readonly hasLaborMetrics = computed(() =>
    this.laborMetrics().some(({ shares }) => shares.some(({ value }) => value > 0)),
  );
  /** Its code. The company's first one until the user chooses. */
  protected readonly selectedLaborMetric = linkedSignal<string | undefined, string | undefined>({
    source: () => this.laborMetrics()[0]?.code,
    computation: (first, previous) => previous?.value ?? first,
  });
  protected readonly laborMetricConfig = computed(() =>
    oneOf(
      LABOR_METRIC,
      this.laborMetrics().map(({ code, nameKey }) => ({
        value: code,
        label: { value: this.components.getTaLaborMetricTitle(code, nameKey) },
      })),
    ),
  );
  protected readonly laborMetricData = computed(() => {
    const chosen = this.laborMetrics().find(({ code }) => code === this.selectedLaborMetric());
    return chartData(chosen?.shares ?? [], this.others());
  });
}
