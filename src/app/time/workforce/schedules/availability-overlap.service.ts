import { Injectable } from '@angular/core';
import { minutesInto, parseClock } from '../../../core/dates/clock-time';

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
  /** As written, which is how users read it. Midnight ends a day as well as it begins one. */
  minutesOfDay(time: string, isEnd: boolean): number {
    const clock = parseClock(time);
    const minutes = clock ? Math.floor(minutesInto(clock)) : 0;
    return isEnd && minutes === 0 ? END_OF_DAY : minutes;
  }

  /** `added` is one of the periods, and may grow: with those of its kind that it touches, it becomes one. */
  adjustOverlappingAvailabilityPeriods<P extends Period>(periods: readonly P[], added: P): Period[] {
    const others = periods.filter((period) => period !== added);
    const sameKind = others.filter(({ preferred }) => preferred === added.preferred);
    if (sameKind.some((period) => this.covers(period, added))) return others;

    const gone = new Set<Period>();
    for (let next = this.touching(sameKind, added, gone); next; next = this.touching(sameKind, added, gone)) {
      gone.add(next);
      if (this.startOf(next) < this.startOf(added)) added.startTime = next.startTime;
      if (this.endOf(next) > this.endOf(added)) added.endTime = next.endTime;
    }

    const pieces: Period[] = [];
    for (const period of others.filter(({ preferred }) => preferred !== added.preferred)) {
      if (this.startOf(period) > this.endOf(added) || this.endOf(period) < this.startOf(added)) continue;
      gone.add(period);
      const { startTime, endTime, preferred } = period;
      if (this.startOf(period) < this.startOf(added)) pieces.push({ startTime, endTime: added.startTime, preferred });
      if (this.endOf(period) > this.endOf(added)) pieces.push({ startTime: added.endTime, endTime, preferred });
    }
    return [...periods.filter((period) => !gone.has(period)), ...pieces];
  }

  private startOf({ startTime }: Period): number {
    return this.minutesOfDay(startTime, false);
  }
  private endOf({ endTime }: Period): number {
    return this.minutesOfDay(endTime, true);
  }
  private covers(one: Period, other: Period): boolean {
    return this.startOf(one) <= this.startOf(other) && this.endOf(one) >= this.endOf(other);
  }
  private touching(periods: readonly Period[], added: Period, gone: ReadonlySet<Period>): Period | undefined {
    return periods.find(
      (one) => !gone.has(one) && this.startOf(one) <= this.endOf(added) && this.endOf(one) >= this.startOf(added),
    );
  }
}
