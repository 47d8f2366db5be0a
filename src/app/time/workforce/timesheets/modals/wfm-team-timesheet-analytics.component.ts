import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { Store } from '@ngrx/store';
import { ListSpinnerComponent } from '../../../../ui-kit/list/list-spinner.component';
import { SheetComponent } from '../../../../ui-kit/sheet/sheet.component';
import { getWfmTeamTimesheet } from '../core/team-timesheets.state';
import { MinutesOfChoice } from '../core/timesheet.records';
import { Share, choiceName } from '../domain/timesheet-charts';
import { WfmAnalyticsSlidesComponent } from './wfm-analytics-slides.component';

const toShare = ({ choice, minutes }: MinutesOfChoice): Share => ({
  name: choice.description ?? choice.code,
  value: minutes,
});

/** The same charts of a manager's team. */
@Component({
  selector: 'wfm-team-timesheet-analytics',
  imports: [ListSpinnerComponent, SheetComponent, TranslocoPipe, WfmAnalyticsSlidesComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page' },
  template: `
    @if (timesheet(); as team) {
      <wfm-analytics-slides
        [dateRange]="{ start: team.startDate, end: team.endDate }"
        [minutes]="team.minutes"
        [timeCodes]="timeCodes()"
        [payTypes]="payTypes()"
        [laborMetrics]="laborMetrics()"
      />
    } @else {
      <pxa-sheet [sheetTitle]="'wfm.ta.page.employee.timesheet.summary.view.list.summary' | transloco">
        <pxa-list-spinner />
      </pxa-sheet>
    }
  `,
})
export class WfmTeamTimesheetAnalyticsComponent {
  private readonly store = inject(Store);
  protected readonly timesheet = this.store.selectSignal(getWfmTeamTimesheet);

  protected readonly timeCodes = computed(() => (this.timesheet()?.timeCodes ?? []).map(toShare));
  protected readonly payTypes = computed(() => (this.timesheet()?.payTypes ?? []).map(toShare));
  protected readonly laborMetrics = computed(() =>
    (this.timesheet()?.laborMetrics ?? []).map(({ laborMetric: { code, nameKey }, choices }) => ({
      code,
      nameKey,
      shares: choices.map(({ choice, minutes }) => ({ name: choiceName(choice), value: minutes })),
    })),
  );
}
