import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { Store } from '@ngrx/store';
import { formatDate } from '../../../core/dates/date-format';
import { CalendarDay } from '../../../core/dates/time-kinds';
import { activeLanguage } from '../../../core/text/active-language';
import { ShownTexts } from '../../../core/text/shown-texts';
import { ListPlaceholderComponent } from '../../../ui-kit/list/list-placeholder.component';
import { RowComponent } from '../../../ui-kit/rows/row.component';
import { RowsComponent } from '../../../ui-kit/rows/rows.component';
import { SectionHeadingComponent } from '../../../ui-kit/section/section-heading.component';
import { SheetComponent } from '../../../ui-kit/sheet/sheet.component';
import { TimeAttendanceFormat } from '../shared/time-attendance-format';
import {
  getCurrentScheduleTeamTimezone,
  getEmployeeLaborMetricSettings,
  getEmployeeScheduleTeamConfiguration,
} from './employee-schedule.state';
import { ScheduleDayPart } from './schedule.records';
import { ShiftLaborMetric, getShiftLaborMetrics } from './shift-labor-metrics';

/** A coworker's shift, to be read only. */
@Component({
  selector: 'wfm-view-shift-only',
  imports: [
    ListPlaceholderComponent,
    RowComponent,
    RowsComponent,
    SectionHeadingComponent,
    SheetComponent,
    TranslocoPipe,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-sheet [sheetTitle]="preferredName() + ' - ' + formatShiftDate(shiftDate())">
      <ul pxaRows>
        @if (timezone() && displayType()) {
          <li>
            <div pxaRow data-automation="shift-time">
              {{ time() }}
              <span rowLine
                >{{ 'wfm.sched.domain.dataImport.startTime' | transloco }} -
                {{ 'wfm.sched.domain.dataImport.endTime' | transloco }}</span
              >
            </div>
          </li>
        }
        @for (entry of laborMetrics(); track entry.key) {
          <li>
            <div pxaRow data-automation="labor-metric-details">
              {{ displayType() ? getLaborMetricSublabel(entry) : '' }}
              <span rowLine>{{ titleOf(entry) | transloco }}</span>
            </div>
          </li>
        }
        <li>
          <div pxaRow>
            {{ getShiftInCharge(shift()?.inCharge) | transloco }}
            <span rowLine>{{ 'wfm.sched.page.schedule.shift.inCharge' | transloco }}</span>
          </div>
        </li>
      </ul>
      <pxa-section-heading [label]="'mobile.common.notes' | transloco" />
      <ul pxaRows class="last">
        <li>
          @if (shift()?.note; as note) {
            <div pxaRow data-automation="has-note">{{ note }}</div>
          } @else {
            <pxa-list-placeholder kind="empty">{{ getEmptyListLabel() }}</pxa-list-placeholder>
          }
        </li>
      </ul>
    </pxa-sheet>
  `,
  styles: `
    :host {
      display: contents;
    }
    .last {
      margin-bottom: var(--orvo_sys_space_l);
    }
  `,
})
export class WfmViewShiftOnlyModal {
  private readonly store = inject(Store);
  private readonly texts = inject(ShownTexts);
  private readonly language = activeLanguage();
  private readonly wfmTimeHelperService = inject(TimeAttendanceFormat);

  readonly shift = input<Pick<ScheduleDayPart, 'startTime' | 'endTime' | 'inCharge' | 'note' | 'lmMap'>>();
  readonly shiftDate = input.required<CalendarDay>();
  readonly preferredName = input('');

  private readonly configuration = this.store.selectSignal(getEmployeeScheduleTeamConfiguration);
  private readonly settings = this.store.selectSignal(getEmployeeLaborMetricSettings);
  protected readonly timezone = this.store.selectSignal(getCurrentScheduleTeamTimezone);
  protected readonly displayType = computed(() => this.configuration()?.laborMetricDisplay);
  protected readonly laborMetrics = computed(() => {
    const settings = this.settings();
    return settings ? getShiftLaborMetrics(this.shift()?.lmMap, settings) : [];
  });
  protected readonly time = computed(() => {
    const [shift, zone] = [this.shift(), this.timezone()];
    return shift && zone ? this.getTimeText(shift.startTime, shift.endTime, this.shiftDate(), zone) : '';
  });

  protected getTimeText(start: string, end: string, day: string, timeZone: string): string {
    return this.wfmTimeHelperService.formatTimeBasedOffCurrentDate(start, end, day, timeZone);
  }
  protected getLaborMetricSublabel(entry: ShiftLaborMetric): string {
    return this.wfmTimeHelperService.laborMetricDisplayFilter(entry, this.displayType());
  }
  protected titleOf({ key }: ShiftLaborMetric): string {
    return this.wfmTimeHelperService.getSchedLaborMetricTitle(key);
  }
  protected getShiftInCharge(isInCharge: boolean | undefined): string {
    return isInCharge ? 'wfm.sched.domain.boolean.yes' : 'wfm.sched.domain.boolean.no';
  }
  protected getEmptyListLabel(): string {
    return this.texts.translate('wfm.sched.controls.table.empty');
  }
  protected formatShiftDate(day: CalendarDay): string {
    return formatDate(day, this.language(), 'MMM d');
  }
}
