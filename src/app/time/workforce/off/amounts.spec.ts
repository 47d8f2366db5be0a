import { TestBed } from '@angular/core/testing';
import { provideStore, provideState } from '@ngrx/store';
import { expect, test } from 'vitest';
import { CalendarDay } from '../../../core/dates/time-kinds';
import { provideKeysAsTexts } from '../../../core/text/text.fixtures';
import { AmountText, WfmTimeOffDurationDisplayPreferencePipe } from './amounts';
import { correctedHours, getTimeUnitValue, getValue, hoursAndMinutes, recordTypeOf } from './manual-amount';
import { accrualDurationFilter, correctedPart, partialDayOf } from './request-amounts';
import { codesOf } from './time-codes';
import { WfmBalanceTransaction, WfmPolicy } from './toa.model';
import { WfmBalanceTransactionType } from './time-off';

const policy = (unit: string, decimalPrecision: number | null = 2): WfmPolicy => ({
  id: 'p',
  name: 'Vacation',
  accrualUnit: unit,
  displayUnit: unit,
  decimalPrecision,
});

test.each([
  [7.5, 'HOURS', false, 'HOURS', '7.50 mobile.time.hours'],
  [-7.75, 'HOURS', false, 'HOURS_AND_MINUTES', '-7 h 45 m'],
  [-1, 'DAYS', true, 'HOURS_AND_MINUTES', '-1.00 mobile.time.day'],
  [1, 'DAYS', false, 'HOURS', '1.00 mobile.time.days'],
  [1234.5, 'DOLLARS', false, 'HOURS_AND_MINUTES', '$ 1,234.50'],
])('%s %s are told as the company wants them', (amount, unit, hasSingular, durationDisplayOption, text) => {
  const displayPreferences = { value: { displayPreferences: { durationDisplayOption } } };
  TestBed.configureTestingModule({
    providers: [
      provideStore(),
      provideKeysAsTexts(),
      provideState('time', (state: unknown = { wfm: { toa: { displayPreferences } } }) => state),
    ],
  });
  const duration = TestBed.runInInjectionContext(() => new WfmTimeOffDurationDisplayPreferencePipe());
  // texts stand for their keys here
  const shown = TestBed.inject(AmountText).of(amount, policy(unit), { hasSingular });
  expect(
    shown.endsWith('hoursMinutesFormat') ? duration.transform(amount, '{{numHours}} h {{numMinutes}} m') : shown,
  ).toBe(text);
});

test('part of a day is counted in written hours, also over midnight and where clocks are put forward', () => {
  const day = '2024-03-10' as CalendarDay;
  expect(partialDayOf(day, '01:30', '04:00')).toMatchObject({ value: 2.5 });
  expect(partialDayOf(day, '22:00', '02:00')).toEqual({
    value: 4,
    startDateTime: expect.stringMatching(/^2024-03-10T22:00/) as string,
    endDateTime: expect.stringMatching(/^2024-03-11T02:00/) as string,
  });
  expect(partialDayOf(day, '', '02:00')).toBeNull();
});

test('part of a day keeps its hours, without the break, until its times are changed', () => {
  const day = '2024-04-17' as CalendarDay;
  const written = { value: 8, startDateTime: `${day}T08:00:00-04:00`, endDateTime: `${day}T17:00:00-04:00` };
  const correct = (end: string) =>
    correctedPart(partialDayOf(day, '08:00', end), { startDate: day, partialDay: written });
  expect([correct('17:00'), correct('18:00')]).toEqual([written, expect.objectContaining({ value: 10 })]);
});

test.each([
  [1.5, 'HOURS', '1 h 30 m'],
  [0.25, 'HOURS', '15 m'],
  [39.9997, 'HOURS', '40 h'],
  [0, 'HOURS', '0 h'],
  [1, 'DAYS', '1 day'],
  [0.33333, 'DAYS', '0.333 days'],
  [null, 'DAYS', '0 days'],
])('the server’s duration of %s %s reads "%s"', (value, unit, text) => {
  expect(accrualDurationFilter(value, unit, (key) => key.split('.').at(-1) ?? '').trim()).toBe(text);
});

test('a reason for a balance has a name; those of other servers have none', () => {
  const { translationKey, ROLL_OVER, TERMINATION_PAYOUT } = WfmBalanceTransactionType;
  expect(translationKey(ROLL_OVER)).toBe(translationKey(TERMINATION_PAYOUT));
  expect([translationKey('toString'), translationKey('NEW')]).toEqual([undefined, undefined]);
});

test('an adjustment is sent with its sign, and comes back into its fields', () => {
  expect(getTimeUnitValue(null, 30, 7, 'SUBTRACTION')).toBe(-7.5);
  expect(getTimeUnitValue(2, null, null, 'ADDITION')).toBe(2);
  expect(Object.is(getTimeUnitValue(0, null, null, 'SUBTRACTION'), 0)).toBe(true);
  expect([hoursAndMinutes(-7.5), recordTypeOf(-7.5)]).toEqual([{ hours: 7, minutes: 30 }, 'SUBTRACTION']);
  // somebody else may have booked what is no whole minute
  expect([20, 21].map((minutes) => correctedHours(getTimeUnitValue(null, minutes, 1, 'ADDITION'), 1.33))).toEqual([
    1.33, 1.35,
  ]);
  const booked = (unit: string) => ({ value: -7.5, policy: policy(unit) }) as WfmBalanceTransaction;
  expect(['HOURS', 'DAYS', 'DOLLARS'].map((unit) => getValue(booked(unit), 'hours'))).toEqual([
    '7h 30m',
    '7.5 days',
    '$ 7.50',
  ]);
});

test('a policy offers the codes of the revision that covers all the days', () => {
  const code = (id: string) => ({ timeCode: { id, code: id, description: id }, usedForRequest: true });
  const revisions = [
    { startDate: '2020-01-01', endDate: '2024-03-31', policyRevisionTimeCodes: [code('old')] },
    { startDate: '2024-04-01', endDate: null, policyRevisionTimeCodes: [code('new')] },
  ];
  const offered = (start: string, end: string) =>
    codesOf([{ id: 'p', policyRevisionInfoDtos: revisions }], start, end)[0].timeCodes.map(
      ({ timeCode }) => timeCode.id,
    );
  expect(offered('2024-03-18', '2024-03-19')).toEqual(['old']);
  expect(offered('2024-04-01', '2024-04-02')).toEqual(['new']);
  expect(offered('2024-03-29', '2024-04-02')).toEqual([]);
});
