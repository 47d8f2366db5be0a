/*
 * Sums up a shift in two short lines: when it is, and what it is for. The times come from the
 * given part if there is one, otherwise from the shift, and a full-day shift shows a fixed text in
 * their place. The second line is left out when there is nothing to say.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { ShownTexts } from '../../../../core/text/shown-texts';
import { SelmoTimeRangePipe } from '../../shared/selmo-time';
import { SelmoShift } from '../selmo-schedule.model';
import { hasMultipleDetails, isFullDay, isOffShift, offCode } from '../selmo-shift';
import { SwapTime } from './shift-part';

/** When a shift is, and what for; of an absence its code. */
@Component({
  selector: 'selmo-shift-summary',
  imports: [SelmoTimeRangePipe, TranslocoPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (isFullDay()) {
      <span class="time">{{ 'mobile.selmo.schedule.allDay' | transloco }}</span>
    } @else {
      <span class="time">{{ times() | selmoTimeRange }}</span>
    }
    @if (purpose(); as text) {
      <span>{{ text }}</span>
    }
  `,
  styles: `
    :host {
      display: grid;
      font: var(--orvo_sys_type_small);
      overflow-wrap: anywhere;
    }
    .time {
      color: var(--orvo_sys_color_text_highEmphasis_onLight);
      font-variant-numeric: tabular-nums;
      /* where both times have no room side by side, each keeps its own line */
      text-wrap: balance;
    }
  `,
})
export class SelmoShiftSummaryComponent {
  private readonly texts = inject(ShownTexts);
  readonly shift = input.required<SelmoShift>();
  /** Where only a part of it counts. */
  readonly part = input<SwapTime | null>();

  /**
   * Checked first in the template, so a full-day shift shows no times even if a part is given.
   */
  protected readonly isFullDay = computed(() => isFullDay(this.shift()));
  protected readonly times = computed(() => {
    const part = this.part();
    // A part is renamed to the field names that a shift has, so the pipe can take either.
    return part ? { startTime: part.start, endTime: part.end } : this.shift();
  });
  /**
   * The order decides: an absence shows its code even if it has details, and several details show
   * a general text instead of the first job. After that the first detail's job name wins over the
   * shift's own job.
   */
  protected readonly purpose = computed(() => {
    const shift = this.shift();
    if (isOffShift(shift)) return offCode(shift);
    if (hasMultipleDetails(shift)) return this.texts.translate('selmo.schedule.multiple_details');
    return shift.details?.[0]?.job?.locName ?? shift.job ?? '';
  });
}
