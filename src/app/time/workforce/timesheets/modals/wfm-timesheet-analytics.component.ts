import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import * as select from '../core/timesheet.selectors';
import { addUp, getLaborMetricChartsData } from '../domain/timesheet-charts';
import { minutesOf } from '../pages/timesheet-summary-bar.component';
import { TimesheetsApiService } from '../timesheets-api.service';
import { WfmAnalyticsSlidesComponent } from './wfm-analytics-slides.component';

/** Charts of one employee's pay period. */
@Component({
  selector: 'wfm-timesheet-analytics',
  imports: [WfmAnalyticsSlidesComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page' },
  template: `
    <wfm-analytics-slides
      [dateRange]="dateRange()"
      [minutes]="minutes()"
      [timeCodes]="timeCodes()"
      [payTypes]="payTypes()"
      [laborMetrics]="laborMetrics()"
    />
  `,
})
export class WfmTimesheetAnalyticsComponent {
  private readonly store = inject(Store);
  private readonly api = inject(TimesheetsApiService);

  private readonly timesheet = this.store.selectSignal(select.getWfmCurrentEmployeeTimesheet);
  private readonly configGroup = this.store.selectSignal(select.getWfmEmployeeTimesheetConfigGroup);
  private readonly settings = this.store.selectSignal(select.getLaborMetricSettings);
  private readonly summaries = this.store.selectSignal(select.getWfmEmployeeTimesheetConfigGroupPayTypeSummaries);
  protected readonly minutes = this.store.selectSignal(select.getWfmCurrentEmployeeTimesheetSummaryMinutes);
  private readonly lines = computed(() => this.timesheet()?.days.flatMap(({ details }) => details) ?? []);

  protected readonly dateRange = computed(() => {
    const { startDate: start, endDate: end } = this.timesheet() ?? {};
    return start && end ? { start, end } : null;
  });
  protected readonly timeCodes = computed(() =>
    addUp(this.lines(), ({ timeCode }) =>
      timeCode ? this.api.laborMetricDisplayFilter(timeCode, this.configGroup()?.timeCodeDisplayType) : null,
    ),
  );
  protected readonly payTypes = computed(() =>
    (this.summaries() ?? []).map((summary) => ({ name: summary.name, value: minutesOf(this.lines(), summary) })),
  );
  protected readonly laborMetrics = computed(() =>
    getLaborMetricChartsData(
      this.lines(),
      this.settings().filter(({ display }) => display),
    ),
  );
}
