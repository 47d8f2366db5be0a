/*
 * Checks the figures around a team's week: shifts, violations, costs, targets, the day in view,
 * the choice of teams and local notation. Most schedule tests share one Monday with an assigned
 * night shift, an hour lent elsewhere, an idle person and an open shift. Selectors are tested
 * through their projector, with the results of their inputs handed in directly, so no store is
 * needed.
 */
import { expect, test } from 'vitest';
import { CalendarDay } from '../../../../core/dates/time-kinds';
import { teamsByCompany } from '../schedule-company-select.modal';
import { PersonaRates, Schedule, ScheduleDay, ScheduleTeamConfiguration } from '../schedule.records';
import { computeScheduleCostEntriesByDay } from './schedule-cost';
import * as days from './schedule-day.selectors';
import { figureIn, isMissed } from './week-figures';
import { dayAtTop } from './wfm-team-schedule.component';

const MONDAY = '2026-05-04' as CalendarDay;
/**
 * In May this zone is seven hours behind UTC, which puts the end of a late shift on the next day
 * in both.
 */
const ZONE = 'America/Los_Angeles';
const team = { id: 'mine' };
/**
 * Times are given as day and clock time in UTC: '05T05:00' becomes 2026-05-05T05:00:00.000Z.
 * Whatever is in rest overrides the defaults, such as the team.
 */
const part = (id: string, from: string, to: string, rest: object = {}) => ({
  id,
  startTime: `2026-05-${from}:00.000Z`,
  endTime: `2026-05-${to}:00.000Z`,
  inCharge: false,
  lmMap: { JOB: { id: 1, code: 'PICK' } },
  scheduleTeam: team,
  ...rest,
});
const person = (name: string) => ({ id: `p-${name}`, employee: { eeId: `e-${name}`, preferredName: name } });
const elsewhere = { scheduleTeam: { id: 'other' } };
const broken = [{ id: 'v1' }];
/**
 * The 960 minutes are s1 and s2 at 480 each; the lent hour s0 is not in them. The cast allows
 * leaving out fields that these tests don't use.
 */
const monday = {
  id: 'd1',
  date: MONDAY,
  totalMins: 960,
  personaSchedules: [
    {
      persona: person('Ann'),
      days: [
        {
          id: 'ann1',
          // 22:00 to 06:00 there, and an hour lent to another team before
          parts: [part('s0', '04T15:00', '04T16:00', elsewhere), part('s1', '05T05:00', '05T13:00', { note: '' })],
          complianceViolations: [{ id: 'v1', complianceRule: { id: 'rest' } }],
        },
      ],
    },
    { persona: person('Bo'), days: [{ id: 'bo1', parts: [] }] },
    { persona: null, days: [{ id: 'open', parts: [part('s2', '04T16:00', '05T00:00')] }] },
  ],
} as unknown as ScheduleDay;
/**
 * A deep copy, so that monday keeps shifts without violations for the zero counts below.
 */
const withBroken = structuredClone(monday) as unknown as {
  personaSchedules: { days: { parts: { complianceViolations?: unknown }[] }[] }[];
};
// The index picks s1, the second part of the first person.
withBroken.personaSchedules[0].days[0].parts[1].complianceViolations = broken;

/**
 * Both share an id and differ in errorType alone, so a filter by id only would return two.
 */
const rules = [
  { id: 'rest', errorType: 'ERROR' },
  { id: 'rest', errorType: 'WARNING' },
];
/**
 * Two entries for the same weekday show that the first one, 5, is taken.
 */
const coverage = [
  { dayOfTheWeek: 1, required: 5 },
  { dayOfTheWeek: 1, required: 9 },
];
/** What a selector makes of the days, given the results of its inputs in their order. */
const project = <R>(selector: { readonly projector: (...inputs: never[]) => R }, ...inputs: unknown[]): R =>
  (selector.projector as (...all: unknown[]) => R)(...inputs);

test('a day is about the shifts of the team on show', () => {
  const id = { id: 'd1' };
  const shifts = project(days.createGetCurrentScheduleDayShiftsById(id), [monday], team, ZONE);
  expect(shifts).toMatchObject([
    { id: 's1', name: 'Ann', eeid: 'e-Ann', startTime: '22:00', endTime: '06:00', endDay: 'NEXT', note: '' },
    { id: 's2', name: 'Unassigned', startTime: '09:00', endTime: '17:00', endDay: 'CURRENT' },
  ]);
  // The property must be absent, not just undefined, for a shift that nobody has.
  expect(shifts?.[1]).not.toHaveProperty('eeid');
  // Open shifts count in the minutes: 480 + 480. The 60 minutes for the other team don't.
  expect(project(days.createGetCurrentScheduleDayShiftsTotalMinutes(id), [monday], team)).toBe(960);
  // The open shift brings nobody, so only Ann counts against the 5.
  expect(project(days.createGetCurrentScheduleDayCoverageLabelById(id), [monday], team, coverage)).toBe('1 / 5');
  expect(project(days.createGetCurrentScheduleDayUnscheduledEmployeesById(id), [monday])).toEqual([
    { eeid: 'e-Bo', preferredName: 'Bo' },
  ]);
  // An unknown day gives an empty list, while missing days give null.
  expect(project(days.createGetCurrentScheduleDayShiftsById({ id: 'gone' }), [monday], team, ZONE)).toEqual([]);
  expect(project(days.createGetCurrentScheduleDayShiftsById(id), null, team, ZONE)).toBeNull();
});

test('a violation of a shift counts for the rules of the kind that is asked for', () => {
  const errorType = 'ERROR';
  const ofShift = (shiftId: string) =>
    project(
      days.createGetCurrentScheduleDayComplianceViolationsByShiftId({ dayId: 'd1', shiftId, errorType }),
      [withBroken],
      rules,
    );
  expect(ofShift('s1')).toEqual([rules[0]]);
  // This shift is found although it belongs to the other team, but it has no violations of its
  // own.
  expect(ofShift('s0')).toEqual([]);
  const ofShifts = days.createGetScheduleShiftViolationCountByErrorType({ errorType });
  const ofDays = days.createGetScheduleDayViolationCountByErrorType({ errorType });
  // One count reads the violation on the shift, the other the one on the person's day, so each
  // gives 1.
  expect([project(ofShifts, [withBroken], rules), project(ofDays, [withBroken], rules)]).toEqual([1, 1]);
  // Ann's day has a violation in monday as well, yet the count for shifts stays 0.
  expect([project(ofShifts, [monday], rules), project(ofDays, null, rules)]).toEqual([0, 0]);
});

test('what a shift costs comes from the rate of its day, its person and its job', () => {
  const rate = (value: number, validFrom: string, code?: string, validTo: string | null = null) => ({
    value,
    validFrom,
    validTo,
    code,
  });
  const rates = {
    personaRates: [
      {
        personaUuid: 'p-Ann',
        // they meet on that day, which is the first of one and the last of another
        hourlyPayRates: [rate(15, '2026-01-01', '', MONDAY), rate(20, MONDAY), rate(99, '2026-05-05')],
        jobRates: [rate(50, '2026-01-01', 'DRIVE'), rate(30, '2026-01-01', 'PICK')],
      },
    ],
  } as unknown as PersonaRates;
  const schedules = { entities: [{ scheduleDays: [monday] }] as unknown as Schedule[] };
  // The default only has to be a list that isn't empty, since an empty one turns the costs off.
  const cost = (scheduleCostType: ScheduleTeamConfiguration['scheduleCostType'], scheduleCostDays = [1]) =>
    computeScheduleCostEntriesByDay(rates, { scheduleCostType, scheduleCostDays }, schedules, team);
  // Of the three hourly rates, 15 ends on Monday, 20 begins then and 99 begins a day later, so 20
  // holds. The lent hour and the open shift make no entry.
  expect(cost('HOURLY_PAY_RATE')).toEqual({
    [MONDAY]: [{ tempPID: 'p-Ann', tempTD: 8, templmMap: expect.anything() as object, tempPayRate: 20 }],
  });
  // The rate for DRIVE comes first in the list, but the shift has the job PICK.
  expect(cost('JOB_RATE')?.[MONDAY]).toMatchObject([{ tempPayRate: 30 }]);
  expect(cost('JOB_RATE', [])).toBeNull();
});

// Measured from below, a first figure under the second is a miss; otherwise one above it is. Equal
// figures are on target. The row with $1,200 and $950 needs numbers, since as text 1,200 would
// sort first. The last three rows, 35m beside a bare 40, a single number and null, expect no miss.
test.each([
  ['$500 / $450', false, true],
  ['$450 / $500', false, false],
  ['$1,200 / $950', false, true],
  ['3 / 5', true, true],
  ['5 / 3', true, false],
  ['35h 30m / 40h', true, true],
  ['40h 0m / 40h', true, false],
  ['33h 30m / 33h 30m', true, false],
  ['33h 0m / 33h 30m', true, true],
  ['35m / 40', true, false],
  ['12', true, false],
  [null, true, false],
])('%s, measured from below: %s, is off target: %s', (value, isFromBelow, expected) => {
  expect(isMissed(value, isFromBelow)).toBe(expected);
});

test('the day at the top of the list is the last one that begins there or above', () => {
  const tops = [200, 500, 900];
  // Above the first top there is no day yet. A top that is reached exactly counts, so 200 gives
  // index 0, and 899 is still one short of the third.
  expect([100, 200, 899, 5000].map((scrolled) => dayAtTop(tops, scrolled))).toEqual([null, 0, 1, 2]);
  expect(dayAtTop([], 10)).toBeNull();
});

test('teams stand with their companies, and an employee of several can see them together', () => {
  // The id and coId differ in case, so the match has to go by coId, which the teams carry as coid.
  const companies = ['a', 'b', 'c'].map((id) => ({ id, coId: id.toUpperCase(), name: id }));
  const teamOf = (id: string, coid: string, personaId?: string) => ({ id, name: id, coid, personaId }) as never;
  // With null for the personas no combined row is added, even for two teams, and company c drops
  // out for want of teams.
  const managed = teamsByCompany(companies, [teamOf('1', 'B'), teamOf('2', 'A'), teamOf('3', 'B')], null, () => 'All');
  expect(managed.map(({ id, teams }) => [id, teams.map((one) => one.id)])).toEqual([
    ['a', ['2']],
    ['b', ['1', '3']],
  ]);
  const personas = [{ id: 'p', componentCompany: { id: 'b', coId: 'B' } }];
  // The persona of team 2 is not among those given, so that team and its company disappear.
  const own = [teamOf('1', 'B', 'p'), teamOf('2', 'A', 'unknown'), teamOf('3', 'B', 'p')];
  expect(teamsByCompany(companies, own, personas, ({ name }) => `All (${name})`)).toMatchObject([
    { id: 'b', teams: [{ id: '1' }, { id: '3' }, { id: 'ALL', name: 'All (b)' }] },
  ]);
});

test('a figure is written as people do where they live', () => {
  const written = ['$4,585 / $5,200', '35h 30m / 40h', '4 / 12'].map((figure) => figureIn('fr-CA', figure));
  // French notation puts no-break spaces between the digits and before the sign; they are made
  // plain here so the texts can be compared. Durations and counts pass unchanged.
  expect(written.map((text) => text.replace(/\s/g, ' '))).toEqual(['4 585 $ / 5 200 $', '35h 30m / 40h', '4 / 12']);
});
