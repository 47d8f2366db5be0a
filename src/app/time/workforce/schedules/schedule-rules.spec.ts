import { TestBed } from '@angular/core/testing';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { Weekday } from '../../../core/dates/calendar-day';
import { WfmAvailabilityOverlapService } from './availability-overlap.service';
import { WfmScheduleDateHelper, dayWithin, daysOf, moveWeeks } from './schedule-dates';
import { latestShiftRequestStatuses, shiftRequestTypeFromText } from './shift-request-helpers';

const local = (text: string): number => new Date(text).getTime();

describe('a week of a schedule', () => {
  const week = (weekday: Weekday, reference: string) => {
    const { start, end } = new WfmScheduleDateHelper().getWeekRange(weekday, local(reference));
    return [start, end];
  };

  it.each([
    ['begins on the day itself', 1, '2024-03-04T10:00', '2024-03-04T10:00', '2024-03-10T10:00'],
    ['begins before it', 1, '2024-03-05T10:00', '2024-03-04T10:00', '2024-03-10T10:00'],
    ['begins on a Sunday', 7, '2024-03-09T10:00', '2024-03-03T10:00', '2024-03-09T10:00'],
  ] as const)('%s', (_, weekday, reference, start, end) => {
    expect(week(weekday, reference)).toEqual([local(start), local(end)]);
  });

  it.each([
    ['of today, as long as it holds it', '2024-03-03', '2024-03-05', ['2024-03-04', '2024-03-10']],
    ['in which most of it lies', '2024-03-03', '2024-03-20', ['2024-03-04', '2024-03-10']],
  ])('becomes the week %s, when the next team begins its weeks on another day', (_, sunday, today, expected) => {
    vi.useFakeTimers({ toFake: ['Date'], now: new Date(`${today}T10:00`) });
    const old = { from: local(`${sunday}T10:00`), to: local('2024-03-09T10:00') };
    const { start: from, end: to } = new WfmScheduleDateHelper().getWeekRange(1, dayWithin(old));
    const again = new WfmScheduleDateHelper().getWeekRange(7, dayWithin({ from, to }));
    vi.useRealTimers();
    expect(Object.values(daysOf({ from, to }))).toEqual(expected);
    expect(daysOf({ from: again.start, to: again.end }).startDate).toBe(sunday);
  });

  it('keeps its days when the clocks are changed in between', () => {
    // just after midnight, over the changes of New York and Sydney
    for (const day of ['2024-03-04', '2024-10-28', '2024-04-01', '2024-09-30']) {
      const [from = 0, to = 0] = week(1, `${day}T00:30`);
      const next = moveWeeks({ from, to }, 1);
      expect(moveWeeks(next, -1)).toEqual({ from, to });
      const days = [from, next.from].map((one) => daysOf({ from: one, to: one }).startDate);
      expect(Date.parse(days[1]) - Date.parse(days[0])).toBe(7 * 86_400_000);
    }
  });
});

describe('requests to change a shift', () => {
  const record = (id: string, day: number, status = 'APPROVED') => ({
    request: { id },
    status,
    timestamp: `2024-03-0${day}T09:00:00.000Z`,
  });

  it('show the newest record of each, and all that are pending', () => {
    const [b, old, recent, pending] = [record('B', 1), record('A', 2), record('A', 3), record('A', 1, 'PENDING')];
    expect(latestShiftRequestStatuses([b, old, recent])).toEqual([recent, b]);
    expect(latestShiftRequestStatuses([pending, b, recent])).toEqual([recent, pending, b]);
    expect(latestShiftRequestStatuses([])).toBeNull();
  });
  it('are fill-ins unless the server names another kind', () => {
    const types = ['UNASSIGNED_SHIFT', 'SHIFT_SWAP', 'whatever', null].map(shiftRequestTypeFromText);
    expect(types).toEqual(['GIVE_TO_UNASSIGNED', 'SWAP', 'FILL_IN', 'FILL_IN']);
  });
});

describe('a new period of availability', () => {
  let overlap: WfmAvailabilityOverlapService;
  beforeEach(() => (overlap = TestBed.inject(WfmAvailabilityOverlapService)));

  /** "+08:00-17:00" is preferred, "-" unavailable; "*" was saved before, and the server may name an offset. */
  const toPeriod = (text: string) => ({
    startTime: `2024-03-04T${text.slice(1, 6)}:00${text.endsWith('*') ? 'Z' : ''}`,
    endTime: `2024-03-04T${text.slice(7, 12)}:00${text.endsWith('*') ? 'Z' : ''}`,
    preferred: text.startsWith('+'),
    ...(text.endsWith('*') ? { id: '1' } : {}),
  });
  const toText = ({ startTime, endTime, preferred, id }: ReturnType<typeof toPeriod> & { id?: string }) =>
    `${preferred ? '+' : '-'}${startTime.slice(11, 16)}-${endTime.slice(11, 16)}${id ? '*' : ''}`;

  it.each([
    ['goes into one that covers it', '+08:00-17:00*', '+09:00-12:00', ['+08:00-17:00*']],
    ['divides one', '+08:00-17:00*', '-09:00-12:00', ['-09:00-12:00', '+08:00-09:00', '+12:00-17:00']],
    ['joins one that it touches', '+08:00-12:00*', '+12:00-18:00', ['+08:00-18:00']],
    ['leaves another kind beside it', '+08:00-12:00*', '-12:00-18:00', ['-12:00-18:00', '+08:00-12:00']],
    ['reaches to midnight', '-21:00-23:00*', '+20:00-00:00', ['+20:00-00:00']],
    ['replaces one of the same hours', '+08:00-17:00*', '-08:00-17:00', ['-08:00-17:00']],
    ['cuts one', '+08:00-17:00*', '-08:00-12:00', ['-08:00-12:00', '+12:00-17:00']],
    [
      'that is there already takes nothing away',
      '+09:00-12:00* +12:00-15:00*',
      '+12:00-15:00',
      ['+09:00-12:00*', '+12:00-15:00*'],
    ],
    [
      'joins all that it touches',
      '+09:00-12:00* +13:00-15:00* -15:00-16:00*',
      '+12:00-15:30',
      ['+09:00-15:30', '-15:30-16:00'],
    ],
    ['leaves others alone', '+08:00-10:00*', '+12:00-14:00', ['+08:00-10:00*', '+12:00-14:00']],
  ])('%s', (_, known, added, result) => {
    const period = toPeriod(added);
    const before = known.split(' ').map(toPeriod);
    const periods = overlap.adjustOverlappingAvailabilityPeriods([...before, period], period);
    expect(periods.map((one) => toText(one))).toEqual(result);
  });
});
