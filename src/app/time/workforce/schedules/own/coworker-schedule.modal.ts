import { ChangeDetectionStrategy, Component, computed, inject, input, linkedSignal, resource } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { firstValueFrom } from 'rxjs';
import { addDays } from '../../../../core/dates/calendar-day';
import { CalendarDay } from '../../../../core/dates/time-kinds';
import { OverlayOpener } from '../../../../core/overlays/overlay-opener.service';
import { ShownTexts } from '../../../../core/text/shown-texts';
import { OrvoIcon } from '../../../../../ds/orvo-icon';
import { DateRangeToolbarComponent } from '../../../../ui-kit/display/date-range-toolbar.component';
import { ListPlaceholderComponent } from '../../../../ui-kit/list/list-placeholder.component';
import { ListSpinnerComponent } from '../../../../ui-kit/list/list-spinner.component';
import { RowComponent } from '../../../../ui-kit/rows/row.component';
import { RowsComponent } from '../../../../ui-kit/rows/rows.component';
import { SectionHeadingComponent } from '../../../../ui-kit/section/section-heading.component';
import { SheetComponent } from '../../../../ui-kit/sheet/sheet.component';
import { provideWfmComponents } from '../../shared/labor-metrics/labor-metric-choices.facade';
import { TimeAttendanceFormat } from '../../shared/time-attendance-format';
import { ScheduleDayPart } from '../schedule.records';
import { WfmScheduleEmployeeService } from '../schedule.services';
import { SchedulePersonAvatarComponent } from '../team/schedule-person-avatar.component';

/** Who works on which day of the week, and who doesn't. */
@Component({
  selector: 'wfm-coworker-schedule',
  imports: [
    DateRangeToolbarComponent,
    ListPlaceholderComponent,
    ListSpinnerComponent,
    OrvoIcon,
    RowComponent,
    RowsComponent,
    SchedulePersonAvatarComponent,
    SectionHeadingComponent,
    SheetComponent,
    TranslocoPipe,
  ],
  // a modal stands outside its page
  providers: [provideWfmComponents()],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-sheet [sheetTitle]="title()">
      <pxa-date-range-toolbar
        [date]="getDateText(selectedDay())"
        [disablePreviousArrow]="isCoworkerScheduleLoading() || selectedDay() <= start()"
        [disableNextArrow]="isCoworkerScheduleLoading() || selectedDay() >= end()"
        (moveBack)="prevDay()"
        (moveForward)="nextDay()"
      />
      @if (isCoworkerScheduleLoading()) {
        <pxa-list-spinner />
      } @else if (schedule.error(); as error) {
        <pxa-list-placeholder showRetry [error]="error" (retry)="schedule.reload()" />
      } @else {
        @if (getCoworkerShiftOnDay().length) {
          <ul pxaRows>
            @for (entry of getCoworkerShiftOnDay(); track entry.shift.id) {
              <li>
                <button
                  pxaRow
                  type="button"
                  data-automation="coworker-shift"
                  (click)="viewShift(entry.shift, entry.employee.preferredName)"
                >
                  <wfm-schedule-person-avatar
                    rowIcon
                    class="face"
                    [eeId]="entry.employee.eeId"
                    [name]="entry.employee.preferredName"
                  />
                  {{ entry.employee.preferredName }}
                  <span rowValue class="marks">
                    @if (entry.shift.note) {
                      <orvo-icon
                        name="chatbox-sharp"
                        role="img"
                        [attr.aria-label]="'wfm.sched.page.schedule.shift.hasNote' | transloco"
                      />
                    }
                    @if (entry.shift.inCharge) {
                      <orvo-icon
                        name="key"
                        role="img"
                        [attr.aria-label]="'wfm.sched.page.schedule.shift.inCharge' | transloco"
                      />
                    }
                  </span>
                  <span rowLine>{{ getTimeText(entry.shift) }}</span>
                </button>
              </li>
            }
          </ul>
        }
        <pxa-section-heading [label]="'wfm.sched.page.schedule.filters.scheduleStates.unscheduled' | transloco" />
        <ul pxaRows class="last">
          @for (employee of getCoworkerWithNoShiftOnDay(); track employee.eeId) {
            <li>
              <div pxaRow>
                <wfm-schedule-person-avatar
                  rowIcon
                  class="face"
                  [eeId]="employee.eeId"
                  [name]="employee.preferredName"
                />
                {{ employee.preferredName }}
              </div>
            </li>
          } @empty {
            <li>
              <div pxaRow>{{ 'wfm.sched.controls.table.empty' | transloco }}</div>
            </li>
          }
        </ul>
      }
    </pxa-sheet>
  `,
  styles: `
    :host {
      display: contents;
    }
    .face {
      width: auto;
    }
    .marks {
      display: inline-flex;
      align-self: center;
      gap: var(--orvo_sys_space_s);
      font-size: 1.25rem;
    }
    .last {
      margin-bottom: var(--orvo_sys_space_l);
    }
  `,
})
export class WfmCoworkerScheduleModal {
  private readonly texts = inject(ShownTexts);
  private readonly overlays = inject(OverlayOpener);
  private readonly format = inject(TimeAttendanceFormat);
  private readonly schedules = inject(WfmScheduleEmployeeService);

  readonly start = input.required<CalendarDay>();
  readonly end = input.required<CalendarDay>();
  readonly teamName = input('');
  readonly scheduleTeamId = input.required<string>();
  readonly timezone = input.required<string>();
  /** The day that is shown first. */
  readonly initialDate = input<CalendarDay>();

  protected readonly selectedDay = linkedSignal(() => {
    const [day, start, end] = [this.initialDate(), this.start(), this.end()];
    return day && day >= start && day <= end ? day : start;
  });
  /** Gone with the modal: coworkers' shifts are nobody's to keep. */
  protected readonly schedule = resource({
    params: () => ({ teamId: this.scheduleTeamId(), days: { startDate: this.start(), endDate: this.end() } }),
    loader: ({ params: { teamId, days } }) => firstValueFrom(this.schedules.getCoworkerSchedule(teamId, days)),
  });
  protected readonly isCoworkerScheduleLoading = this.schedule.isLoading;
  protected readonly title = computed(() => {
    const title = this.texts.translate('wfm.sched.page.schedule.title.coWorkerSchedule');
    return `${title} (${this.teamName()})`;
  });

  private readonly coworkers = computed(() => {
    const days = this.schedule.hasValue() ? this.schedule.value().days : [];
    return days.find(({ date }) => date === this.selectedDay())?.coworkers ?? [];
  });
  protected readonly getCoworkerShiftOnDay = computed(() =>
    this.coworkers().flatMap(({ employee, parts }) => parts.map((shift) => ({ employee, shift }))),
  );
  protected readonly getCoworkerWithNoShiftOnDay = computed(() =>
    this.coworkers().flatMap(({ employee, parts }) => (parts.length > 0 ? [] : [employee])),
  );

  protected prevDay(): void {
    this.selectedDay.update((day) => addDays(day, -1));
  }
  protected nextDay(): void {
    this.selectedDay.update((day) => addDays(day, 1));
  }
  protected getDateText(day: CalendarDay): string {
    return this.format.getDayDate(day);
  }
  protected getTimeText({ startTime, endTime }: ScheduleDayPart): string {
    return this.format.formatTime(startTime, endTime, this.timezone());
  }
  protected viewShift(shift: ScheduleDayPart, preferredName: string): void {
    const componentProps = { shift, shiftDate: this.selectedDay(), preferredName };
    void this.overlays.openModal(async () => {
      const { WfmViewShiftOnlyModal } = await import('../wfm-view-shift-only.modal');
      return { component: WfmViewShiftOnlyModal, componentProps };
    });
  }
}
