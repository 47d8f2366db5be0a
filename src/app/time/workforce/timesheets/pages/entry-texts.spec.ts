import { TestBed } from '@angular/core/testing';
import { TranslocoService } from '@jsverse/transloco';
import { expect, test } from 'vitest';
import { provideKeysAsTexts } from '../../../../core/text/text.fixtures';
import { WfmComponentsHelper } from '../components/wfm-components-helper';
import { TimeAmount } from '../core/timesheet.records';
import { displayLaborMetricChoice, LaborMetricSetting } from '../../shared/domain/labor-metrics';
import { TimesheetsApiService } from '../timesheets-api.service';
import { TimesheetEntryTexts } from './entry-texts';

function texts(): TimesheetEntryTexts {
  TestBed.configureTestingModule({
    providers: [
      provideKeysAsTexts(),
      TimesheetEntryTexts,
      {
        provide: TimesheetsApiService,
        useValue: {
          laborMetricDisplayFilter: displayLaborMetricChoice,
          formatTime: (start: string, end: string, zone: string) => `${start}-${end} ${zone}`,
          getHourMinutesForTotalMinutes: (minutes: number) => `${minutes}m`,
          currencyFormat: (amount: number, format: string) => (format === 'US' ? `$ ${amount}` : null),
          getPunchType: (type: string) => type,
        },
      },
      { provide: WfmComponentsHelper, useValue: { getTaLaborMetricTitle: (code: string) => code } },
    ],
  });
  TestBed.inject(TranslocoService).setTranslation({ 'wfm.sched.domain.dayOfTheWeek.type.monday': 'Monday' }, 'en-US');
  return TestBed.inject(TimesheetEntryTexts);
}

const choice = (code: string) => ({ id: code, code, description: `the ${code}` });
const setting = (code: string, id: number, display = true): LaborMetricSetting => ({
  display,
  laborMetric: { id, code, valueTypeNameKey: 'domain.laborMetric.valueType.choice' },
});
const own = (id: string, value: unknown, type = 'choice') => ({
  value: value as string,
  laborMetric: { id, valueTypeNameKey: `domain.laborMetric.valueType.${type}` },
});
const metrics = [setting('JOB', 1), setting('MACHINE', 7), setting('LOT', 8, false)];
const both = { timeCodeDisplayType: 'CODE', laborMetricDisplayType: 'CODE_AND_NAME' };

test.each<[string, Partial<TimeAmount>, readonly LaborMetricSetting[], object, string]>([
  [
    'the company’s own metric first',
    { job: choice('J1'), customLmValues: [own('7', choice('M1'))] },
    metrics,
    both,
    'REG, MACHINE - the M1',
  ],
  ['a plain value', { customLmValues: [own('7', 12, 'decimal')] }, metrics, both, 'REG, MACHINE - 12'],
  [
    'a hidden one not at all',
    { job: choice('J1'), customLmValues: [own('8', 'L1', 'text')] },
    metrics,
    both,
    'REG, J1 - the J1',
  ],
  [
    'nor one without a value',
    { job: choice('J1'), customLmValues: [own('7', null)] },
    metrics,
    both,
    'REG, J1 - the J1',
  ],
  [
    'a reserved one, also when it is hidden',
    { payShift: choice('S1') },
    [metrics[1], setting('SHIFT', 3, false)],
    both,
    'REG, S1 - the S1',
  ],
  ['its code, when nobody says how', { job: choice('J1') }, metrics, { timeCodeDisplayType: 'CODE' }, 'REG, J1'],
  ['the time code alone', { job: choice('J1') }, [], both, 'REG'],
  ['nothing, when nobody says how time codes are shown', { job: choice('J1') }, metrics, {}, ''],
])('below an entry stands %s', (_, booked, ordered, group, expected) => {
  expect(texts().getEntrySubLabel({ timeCode: choice('REG'), ...booked }, ordered, group)).toBe(expected);
});

const [startTime, endTime] = ['2026-05-04T08:00:00Z', '2026-05-04T16:00:00Z'];
test.each([
  ['the day', { timeCode: 'REG' }, 'Monday 4th (REG)'],
  ['a punch', { punchType: 'CHECK_IN', time: startTime }, 'CHECK_IN (4:00 AM)'],
  ['hours', { startTime, endTime, timeCode: 'REG' }, `${startTime}-${endTime} America/New_York (REG)`],
  ['a duration', { duration: 90, timeCode: 'REG' }, '90m (REG)'],
  ['an amount', { currency: 20, currencyFormat: 'US', timeCode: 'BON' }, '$ 20 (BON)'],
  ['an amount in a currency of another server', { currency: 20, currencyFormat: 'EU', timeCode: 'BON' }, '20.00 (BON)'],
  ['a number', { numeric: 1200.5, numericUnit: 'km', timeCode: 'CAR' }, '1,200.5 km (CAR)'],
  ['half a time', { startTime, timeCode: 'REG' }, ''],
])('a note is attached to %s', (_, part, expected) => {
  const context = { currentDayDate: '2026-05-04', timeZone: 'America/New_York' };
  expect(
    texts()
      .getNotePart({ detail: { part } }, context)
      .replace(/\u202f/g, ' '),
  ).toBe(expected);
});
