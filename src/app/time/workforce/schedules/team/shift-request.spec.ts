import { expect, test } from 'vitest';
import { CalendarDay } from '../../../../core/dates/time-kinds';
import { ScheduleDay, ScheduleTeamMember } from '../schedule.records';
import { ShiftEntry, UNASSIGNED_MEMBER, endsBeforeStart, isDayPairWrong, toShiftRequest } from './shift-request';

const day = {
  id: 'd1',
  date: '2026-05-04' as CalendarDay,
  status: 'DRAFT',
  schedule: { id: 's' },
  scheduleTeam: { id: '42' },
  personaSchedules: [{ persona: { id: 'p1' }, days: [{ id: 'pd1' }, { id: 'pd2' }] }],
} as unknown as ScheduleDay;
const schedule = { startDate: day.date, endDate: '2026-05-10' as CalendarDay };
// as the pickers hold them: on whatever day they were opened, the hour as the team's clocks show it
const night: ShiftEntry = {
  startTime: '2026-04-01T22:00:00-04:00',
  startDay: 'CURRENT',
  endTime: '2026-04-01T06:00:00-04:00',
  endDay: 'NEXT',
  assignee: { id: 'm', persona: { id: 'p1' } } as ScheduleTeamMember,
  inCharge: true,
  note: '',
  laborMetrics: { JOB: { id: '17|42', code: 'PICK', description: 'Picker' }, LOCATION: null },
};
const around = { day, schedule, timezone: 'America/New_York' };

test('a shift past midnight is sent with the moments of the team’s place', () => {
  const { schedule: sent, scheduleDayParts } = toShiftRequest(night, around);
  expect(sent).toEqual({ id: 's', scheduleTeam: { id: '42' }, status: 'DRAFT', ...schedule });
  expect(scheduleDayParts).toEqual([
    {
      id: null,
      note: null,
      inCharge: true,
      startTime: '2026-05-05T02:00:00.000Z',
      endTime: '2026-05-05T10:00:00.000Z',
      scheduleDay: { id: 'd1' },
      scheduleTeam: { id: '42' },
      lmMap: { JOB: { id: '17', code: 'PICK', description: 'Picker' } },
      lastPersonaScheduleDay: { id: null },
      personaScheduleDay: { id: 'pd1' },
    },
  ]);
});

test('a shift that is changed keeps its ids, and what the form doesn’t ask for', () => {
  const project = { id: 5, code: 'P5', description: 'Fair' };
  const shift = { id: 'shift', lastPersonaScheduleDay: 'pd1', lmMap: { PROJECT: project, JOB: project } };
  const { scheduleDayParts } = toShiftRequest({ ...night, assignee: UNASSIGNED_MEMBER }, { ...around, shift });
  expect(scheduleDayParts).toMatchObject([
    {
      id: 'shift',
      lastPersonaScheduleDay: { id: 'pd1' },
      personaScheduleDay: { id: null },
      lmMap: { PROJECT: { code: 'P5' }, JOB: { code: 'PICK' } },
    },
  ]);
});

test.each([
  ['CURRENT', 'CURRENT', true, false],
  ['CURRENT', 'NEXT', false, false],
  ['PREVIOUS', 'CURRENT', false, false],
  ['NEXT', 'NEXT', true, false],
  ['PREVIOUS', 'NEXT', true, true],
  ['NEXT', 'CURRENT', true, true],
  ['NEXT', 'PREVIOUS', true, true],
  ['CURRENT', 'PREVIOUS', true, true],
] as const)('from 22:00 (%s) to 06:00 (%s): times wrong %s, days wrong %s', (startDay, endDay, times, days) => {
  const entry = { ...night, startDay, endDay };
  expect([endsBeforeStart(entry), isDayPairWrong(entry)]).toEqual([times, days]);
  expect(endsBeforeStart({ ...entry, endTime: entry.startTime })).toBe(false);
});
