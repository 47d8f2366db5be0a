import { TestBed } from '@angular/core/testing';
import { beforeEach, afterEach, expect, test, vi } from 'vitest';
import { CalendarDay } from '../../../../core/dates/time-kinds';
import { provideKeysAsTexts } from '../../../../core/text/text.fixtures';
import { TimesheetChange } from '../core/timesheet.records';
import { LABOR_METRIC_VALUE_KEYS, displayLaborMetricChoice } from '../../shared/domain/labor-metrics';
import { TimesheetsApiService } from '../timesheets-api.service';
import { TimesheetChangeTexts } from './change-texts';

const timeZone = 'America/Los_Angeles';
const day = (text: string) => text as CalendarDay;
const plain = (text: unknown) => (typeof text === 'string' ? text.replace(/\u202f/g, ' ') : text);
let texts: TimesheetChangeTexts;

beforeEach(() => {
  vi.useFakeTimers({ toFake: ['Date'], now: new Date('2024-03-08T12:00:00') });
  TestBed.configureTestingModule({
    providers: [
      provideKeysAsTexts(),
      TimesheetChangeTexts,
      {
        provide: TimesheetsApiService,
        useValue: {
          laborMetricDisplayFilter: displayLaborMetricChoice,
          getHourMinutesForTotalMinutes: (minutes: number) => `${minutes}m`,
          getPunchType: (type: string) => type,
          getTaLaborMetricTitle: (code: string) => code,
          isValidPunch: (name: string) => name === 'domain.punch.type.checkIn',
          getLaborMetricValueType: (type: keyof typeof LABOR_METRIC_VALUE_KEYS) => LABOR_METRIC_VALUE_KEYS[type],
        },
      },
    ],
  });
  texts = TestBed.inject(TimesheetChangeTexts);
});
afterEach(() => void vi.useRealTimers());

const metric = (name: string, type: keyof typeof LABOR_METRIC_VALUE_KEYS) => ({
  code: name,
  nameKey: `custom.${name}`,
  valueTypeNameKey: LABOR_METRIC_VALUE_KEYS[type],
});
const context = {
  timesheetConfig: { payTypeDisplayType: 'CODE' },
  allLaborMetrics: [metric('shift', 'CHOICE'), metric('tools', 'MULTI_CHOICE'), metric('lot', 'INT')],
};
const entry = (currentEdit: Partial<TimesheetChange['currentEdit']>): TimesheetChange => ({
  type: 'UPDATED',
  date: day('2024-03-07'),
  timeZone,
  // told as the device's clock has it
  currentEdit: {
    createdTimestamp: new Date('2024-03-07T21:05:07').toISOString(),
    createdBy: 'Maya Lindqvist',
    ...currentEdit,
  },
  changes: [],
});

test('a day is called by its distance from today', () => {
  const headers = ['2024-03-08', '2024-03-07', '2024-03-02'].map((date) => texts.getHeaderDate(day(date)));
  expect(headers).toEqual([expect.stringMatching('today'), expect.stringMatching('yesterday'), 'Mar 2nd']);
});

const [startTime, endTime] = ['2024-03-07T16:00:00Z', '2024-03-08T00:30:00Z'];
const timeCode = { id: 1, code: 'REG' };
test.each<[string, Partial<TimesheetChange['currentEdit']>, string]>([
  ['a punch', { punch: { type: 'CHECK_IN' }, timestamp: startTime }, '8:00 am, CHECK_IN'],
  ['a punch without a time', { punch: { type: 'CHECK_IN' } }, ''],
  ['hours', { startTime, endTime, timeCode, duration: 510 }, '8:00 am - 4:30 pm, REG'],
  ['a start without a time code', { startTime }, '8:00 am - , '],
  ['a duration', { duration: 90, timeCode }, '90m, REG'],
  ['an amount', { currency: 20, timeCode }, ''],
])('the entry of %s', (_, edit, expected) => {
  expect(plain(texts.getTimeEntryDetail(entry(edit), context))).toBe(expected);
});

const nights = { id: 1, code: 'N2', description: 'Nights' };
test.each([
  ['domain.time.duration', 90, '90m'],
  ['domain.time.duration', 0, '--'],
  ['domain.shift.startTime', startTime, '8:00 am'],
  ['domain.punch.type.checkIn', null, '--'],
  ['custom.shift', nights, 'Nights - N2'],
  ['custom.tools', [nights], 'N2 - Nights'],
  ['custom.lot', 0, '0'],
  ['custom.lot', '', '--'],
])('%s of %j is shown as %s', (fieldName, current, expected) => {
  const details = texts.getDetails({ fieldName, current }, entry({}), context);
  const valueOf = (name: string) => plain(details.find((row) => row.fieldName.endsWith(name))?.value);
  expect([valueOf('.newValue'), valueOf('.originalValue')]).toEqual([expected, '--']);
  expect([valueOf('.day'), valueOf('.updatedOn')]).toEqual(['Mar 07', '03/07/2024, 09:05:07pm']);
});

test.each([
  ['domain.time.duration', 'wfm.ta.domain.time.duration'],
  ['custom.lot', 'lot'],
  // its labor metric hasn't come
  ['custom.crew', 'crew'],
])('%s is called %s', (fieldName, name) => {
  const change = { fieldName, current: null };
  const [, , , row] = texts.getDetails(change, entry({ duration: 90 }), context);
  expect([texts.getFieldName(change, context), row?.value]).toEqual([name, name]);
});
