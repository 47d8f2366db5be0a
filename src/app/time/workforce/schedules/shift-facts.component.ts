import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { Store } from '@ngrx/store';
import { CalendarDay } from '../../../core/dates/time-kinds';
import { ListPlaceholderComponent } from '../../../ui-kit/list/list-placeholder.component';
import { RowComponent } from '../../../ui-kit/rows/row.component';
import { RowsComponent } from '../../../ui-kit/rows/rows.component';
import { SectionHeadingComponent } from '../../../ui-kit/section/section-heading.component';
import { TimeAttendanceFormat } from '../shared/time-attendance-format';
import { getCurrentScheduleTeamTimezone, getEmployeeLaborMetricSettings } from './employee-schedule.state';
import { ScheduleDayPart } from './schedule.records';
import { ShiftLaborMetric, getShiftLaborMetrics } from './shift-labor-metrics';

/** What an employee reads of a shift, their own or a coworker's. */
@Component({
  selector: 'wfm-shift-facts',
  imports: [ListPlaceholderComponent, RowComponent, RowsComponent, SectionHeadingComponent, TranslocoPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ul pxaRows>
      @if (time(); as text) {
        <li>
          <div pxaRow data-automation="shift-time">
            {{ text }}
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
          <pxa-list-placeholder kind="empty">{{ 'wfm.sched.controls.table.empty' | transloco }}</pxa-list-placeholder>
        }
      </li>
    </ul>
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
export class ShiftFactsComponent {
  private readonly store = inject(Store);
  private readonly format = inject(TimeAttendanceFormat);

  readonly shift = input<Pick<ScheduleDayPart, 'startTime' | 'endTime' | 'inCharge' | 'note' | 'lmMap'>>();
  /** Times of the day before or after it are marked. */
  readonly day = input<CalendarDay>();
  /** How the team tells labor metrics. */
  readonly displayType = input<string | null>();

  private readonly settings = this.store.selectSignal(getEmployeeLaborMetricSettings);
  private readonly timezone = this.store.selectSignal(getCurrentScheduleTeamTimezone);
  /** Also where the settings haven't come: what a shift is booked to stands in the shift. */
  protected readonly laborMetrics = computed(() => getShiftLaborMetrics(this.shift()?.lmMap, this.settings() ?? []));
  protected readonly time = computed(() => {
    const [shift, day, zone] = [this.shift(), this.day(), this.timezone()];
    return shift && day && zone && this.displayType()
      ? this.getTimeText(shift.startTime, shift.endTime, day, zone)
      : '';
  });

  private getTimeText(start: string, end: string, day: string, timeZone: string): string {
    return this.format.formatTimeBasedOffCurrentDate(start, end, day, timeZone);
  }
  protected getLaborMetricSublabel(entry: ShiftLaborMetric): string {
    return this.format.laborMetricDisplayFilter(entry, this.displayType());
  }
  protected titleOf({ key }: ShiftLaborMetric): string {
    return this.format.getSchedLaborMetricTitle(key);
  }
  protected getShiftInCharge(isInCharge: boolean | undefined): string {
    return isInCharge ? 'wfm.sched.domain.boolean.yes' : 'wfm.sched.domain.boolean.no';
  }
}
