import { ChangeDetectionStrategy, Component, Signal, computed, inject, input } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { Store } from '@ngrx/store';
import { OrvoIcon } from '../../../../../ds/orvo-icon';
import { formatDate } from '../../../../core/dates/date-format';
import { activeLanguage } from '../../../../core/text/active-language';
import { RowComponent } from '../../../../ui-kit/rows/row.component';
import { RowsComponent } from '../../../../ui-kit/rows/rows.component';
import { SheetComponent } from '../../../../ui-kit/sheet/sheet.component';
import { TimeAttendanceFormat } from '../../shared/time-attendance-format';
import { WfmScheduleMetric } from '../schedules';
import { TeamScheduleFilters, getCurrentTeamScheduleStatus } from '../team-schedule.state';
import { scheduleStatusKey } from './schedule-status';
import { DayFigure, figureIn, isMissed } from './week-figures';

/** One figure of a team's week, and how it comes about day by day. */
@Component({
  selector: 'wfm-team-schedule-summary-week-view',
  imports: [OrvoIcon, RowComponent, RowsComponent, SheetComponent, TranslocoPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-sheet
      data-automation="wfm-team-schedule-week-view"
      [sheetTitle]="headerValue() | transloco"
      [subtitle]="(statusKey() | transloco) + ' · ' + dateRange()"
    >
      <div class="total">
        @if (totalValue$()(); as total) {
          <p data-automation="wfm-team-schedule-total-value">
            {{ headerValue() | transloco }} - {{ textOf(total) }}
            @if (isWarningIcon(total)) {
              <orvo-icon name="warning-sharp" [iconAriaLabel]="'wfm.sched.page.schedule.summary.missed' | transloco" />
            }
          </p>
        }
      </div>
      <ul pxaRows data-automation="wfm-team-schedule-week-view-list">
        @for (day of perDayValue$()(); track day.date) {
          <li>
            <div pxaRow data-automation="wfm-team-schedule-per-day-list">
              @if (isTargetHours()) {
                {{ textOf(day.value) }}
              } @else {
                <span [class.missed]="isWarningIcon(day.value)"
                  >{{ textOf(day.value) }}
                  @if (isWarningIcon(day.value)) {
                    <orvo-icon
                      name="warning-sharp"
                      [iconAriaLabel]="'wfm.sched.page.schedule.summary.missed' | transloco"
                    />
                  }
                </span>
              }
              <span rowValue>{{ dateOf(day) }}</span>
              @if (isTargetHours() && isWarningIcon(day.value)) {
                <span rowLine class="missed">{{ 'wfm.sched.domain.time.notEnoughHours' | transloco }}</span>
              }
            </div>
          </li>
        }
      </ul>
    </pxa-sheet>
  `,
  styles: `
    :host {
      display: contents;
    }
    p {
      margin: var(--orvo_sys_space_l) var(--orvo_sys_page_side) 0;
      font: var(--orvo_sys_type_heading);
    }
    ul {
      margin-bottom: var(--orvo_sys_space_l);
    }
    .missed {
      color: var(--orvo_sys_color_important);
    }
    orvo-icon {
      --orvo_sys_color_icon: var(--orvo_sys_color_important);
      font-size: 1rem;
    }
  `,
})
export class WfmTeamScheduleSummaryWeekViewComponent {
  private readonly language = activeLanguage();
  private readonly wfmTimeHelperService = inject(TimeAttendanceFormat);

  readonly summaryType = input.required<string>();
  readonly headerValue = input.required<string>();
  readonly totalValue$ = input.required<Signal<string | null>>();
  readonly perDayValue$ = input.required<Signal<readonly DayFigure[]>>();
  readonly startEndDates$ = input.required<Signal<TeamScheduleFilters>>();
  /** Otherwise more than that is too much. */
  readonly warningActualLessThanRequired = input(false);

  private readonly status = inject(Store).selectSignal(getCurrentTeamScheduleStatus);
  protected readonly statusKey = computed(() => scheduleStatusKey(this.status()));
  protected readonly dateRange = computed(() => {
    const { from, to } = this.startEndDates$()();
    return [from, to].map((day) => formatDate(day, this.language(), 'MMM d')).join(' - ');
  });

  protected isTargetHours(): boolean {
    return this.summaryType() === WfmScheduleMetric.TARGET_HOURS;
  }
  protected isWarningIcon(value: string | null): boolean {
    return isMissed(value, this.warningActualLessThanRequired());
  }
  protected textOf(value: string): string {
    return figureIn(this.language(), value);
  }
  protected dateOf({ date }: DayFigure): string {
    return this.wfmTimeHelperService.getDayDate(date);
  }
}
