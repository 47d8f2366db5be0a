import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { OrvoBadge } from '../../../../ds/orvo-badge';
import { TimePipe } from '../../../ui-kit/pipes/date.pipes';
import { DAY_STATUS_KEYS } from './day-status';
import { ShiftItem } from './schedule-day.selectors';

/** One shift of a team: who works, from when to when. It stands in a row, which the page gives its action. */
@Component({
  selector: 'wfm-schedule-shift-display',
  imports: [OrvoBadge, TimePipe, TranslocoPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <span class="who" [class.open]="!shift().eeid">
      {{ shift().eeid ? shift().name : ('wfm.sched.page.schedule.shift.unassigned' | transloco) }}
      @if (shift().inCharge) {
        <orvo-badge color="info" [value]="'wfm.sched.page.schedule.shift.inCharge' | transloco" />
      }
    </span>
    <span class="when">
      {{ shift().startTime | pxaTime }} – {{ shift().endTime | pxaTime }}
      @if (shift().startDay !== 'CURRENT') {
        <span class="day">{{ dayKeys[shift().startDay] | transloco }}</span>
      } @else if (shift().endDay !== 'CURRENT') {
        <span class="day">{{ 'wfm.sched.page.schedule.shift.untilNextDay' | transloco }}</span>
      }
    </span>
    @if (shift().note; as note) {
      <span class="note">{{ note }}</span>
    }
  `,
  styles: `
    :host {
      display: flex;
      flex-wrap: wrap;
      align-items: baseline;
      justify-content: space-between;
      column-gap: var(--orvo_sys_space_l);
    }
    .who {
      flex: 1 1 auto;
    }
    .open {
      color: var(--orvo_sys_color_warning_text);
    }
    .when,
    .note {
      color: var(--orvo_sys_color_text_midEmphasis_onLight);
      font: var(--orvo_sys_type_small);
      font-variant-numeric: tabular-nums;
    }
    .day {
      display: block;
      text-align: end;
    }
    .note {
      flex: 0 0 100%;
    }
  `,
})
export class WfmScheduleShiftDisplayComponent {
  readonly shift = input.required<ShiftItem>();
  protected readonly dayKeys = DAY_STATUS_KEYS;
}
