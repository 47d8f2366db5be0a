import { named } from '../../shared/domain/named';

/** A shift may begin the evening before its day, and end in the morning after. */
export const WfmDayStatus = { ...named('PREVIOUS', 'CURRENT', 'NEXT') } as const;
export type WfmDayStatus = keyof typeof WfmDayStatus;
export const DAY_STATUSES: readonly WfmDayStatus[] = ['PREVIOUS', 'CURRENT', 'NEXT'];

export const DAY_STATUS_OFFSETS: Readonly<Record<WfmDayStatus, number>> = { PREVIOUS: -1, CURRENT: 0, NEXT: 1 };
export const DAY_STATUS_KEYS: Readonly<Record<WfmDayStatus, string>> = {
  PREVIOUS: 'wfm.sched.domain.dayStatus.previous',
  CURRENT: 'wfm.sched.domain.dayStatus.current',
  NEXT: 'wfm.sched.domain.dayStatus.next',
};

/** What the times of a shift don't tell by themselves. */
export const otherDayKey = ({ startDay, endDay }: Readonly<Record<'startDay' | 'endDay', WfmDayStatus>>) =>
  startDay !== 'CURRENT'
    ? DAY_STATUS_KEYS[startDay]
    : endDay === 'NEXT'
      ? 'wfm.sched.page.schedule.shift.untilNextDay'
      : null;
