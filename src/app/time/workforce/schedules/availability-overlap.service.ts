import { Injectable } from '@angular/core';
import { minutesInto, parseClock } from '../../../core/dates/clock-time';
import { clockTimeAt, parseInstant } from '../../../core/dates/instant';

const END_OF_DAY = 24 * 60;

interface Period {
  readonly id?: string;
  startTime: string;
  endTime: string;
  readonly preferred: boolean;
}

/** The periods of a day never overlap: a new one takes up, cuts or divides those that it meets. */
@Injectable({ providedIn: 'root' })
export class WfmAvailabilityOverlapService {
  /** Midnight ends a day as well as it begins one. */
  minutesOfDay(time: string, isEnd: boolean): number {
    const instant = parseInstant(time);
    const clock = instant ? clockTimeAt(instant) : parseClock(time);
    const minutes = clock ? Math.floor(minutesInto(clock)) : 0;
    return isEnd && minutes === 0 ? END_OF_DAY : minutes;
  }

  /** `added` is one of the periods, and may grow. */
  adjustOverlappingAvailabilityPeriods<P extends Period>(periods: readonly P[], added: P): Period[] {
    const start = this.minutesOfDay(added.startTime, false);
    const end = this.minutesOfDay(added.endTime, true);
    const gone = new Set<Period>();
    const pieces: Period[] = [];
    const keepPiece = (startTime: string, endTime: string, preferred: boolean) =>
      pieces.push({ startTime, endTime, preferred });

    for (const period of periods) {
      if (period === added) continue;
      const { preferred } = period;
      const [from, to] = [this.minutesOfDay(period.startTime, false), this.minutesOfDay(period.endTime, true)];
      const isSame = preferred === added.preferred;
      const reachesStart = from <= start && to >= start && to <= end;
      const reachesEnd = from >= start && from <= end && to >= end;

      if (isSame && from <= start && to >= end) {
        gone.add(added);
        continue;
      }
      if (!isSame && from < start && to > end) {
        keepPiece(period.startTime, added.startTime, preferred);
        keepPiece(added.endTime, period.endTime, preferred);
      } else if (from >= start && to <= end) {
        // nothing of it is left
      } else if (reachesStart) {
        if (isSame) added.startTime = period.startTime;
        else keepPiece(period.startTime, added.startTime, preferred);
      } else if (reachesEnd) {
        if (isSame) added.endTime = period.endTime;
        else keepPiece(added.endTime, period.endTime, preferred);
      } else {
        continue;
      }
      gone.add(period);
    }
    return [...periods.filter((period) => !gone.has(period)), ...pieces];
  }
}
