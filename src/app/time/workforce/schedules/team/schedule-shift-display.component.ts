/*
 * Shows a finished ShiftItem as one row with a face, a name, the times and an optional note. The
 * presence of eeid decides between a person and an open shift: without it, a dashed circle and a
 * translated text replace avatar and name, so the English placeholder in name is not displayed.
 * The times are already those of the team's clocks, so the pipe is given no zone.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { OrvoBadge } from '../../../../../ds/orvo-badge';
import { TimePipe } from '../../../../ui-kit/pipes/date.pipes';
import { otherDayKey } from './day-status';
import { ShiftItem } from './schedule-day.selectors';
import { SchedulePersonAvatarComponent } from './schedule-person-avatar.component';

/** One shift of a team: who works, from when to when. It stands in a row, which the page gives its action. */
@Component({
  selector: 'wfm-schedule-shift-display',
  imports: [OrvoBadge, SchedulePersonAvatarComponent, TimePipe, TranslocoPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (shift().eeid; as eeId) {
      <wfm-schedule-person-avatar [eeId]="eeId" [name]="shift().name" />
    } @else {
      <span class="nobody"></span>
    }
    <span class="texts">
      <span class="who" [class.open]="!shift().eeid">
        {{ shift().eeid ? shift().name : ('wfm.sched.page.schedule.shift.unassigned' | transloco) }}
        @if (shift().inCharge) {
          <orvo-badge color="info" [value]="'wfm.sched.page.schedule.shift.inCharge' | transloco" />
        }
      </span>
      <span class="when">
        {{ shift().startTime | pxaTime }} – {{ shift().endTime | pxaTime }}
        @if (otherDay(); as key) {
          · {{ key | transloco }}
        }
      </span>
      @if (shift().note; as note) {
        <span class="note">{{ note }}</span>
      }
    </span>
  `,
  styles: `
    :host {
      display: flex;
      align-items: center;
      gap: var(--orvo_sys_space_m);
    }
    .texts {
      display: flex;
      flex: 1;
      flex-direction: column;
      min-width: 0;
    }
    .nobody {
      flex: none;
      box-sizing: border-box;
      width: 2rem;
      height: 2rem;
      border: 2px dashed var(--orvo_sys_color_warning_text);
      border-radius: 50%;
    }
    .who {
      display: flex;
      flex-wrap: wrap;
      align-items: center;
      gap: var(--orvo_sys_space_s);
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
  `,
})
export class WfmScheduleShiftDisplayComponent {
  readonly shift = input.required<ShiftItem>();
  /**
   * Adds what the two clock times leave open. A shift from 22:00 to 06:00 with endDay NEXT gets
   * the key for running into the next day; a startDay other than CURRENT takes precedence and
   * names that day instead. Null, for a shift within its own day, hides the dot and the text.
   */
  protected readonly otherDay = computed(() => otherDayKey(this.shift()));
}
