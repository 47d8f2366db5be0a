import { TestBed } from '@angular/core/testing';
import { TranslocoService } from '@jsverse/transloco';
import { NEVER } from 'rxjs';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { LoggerService } from '../../core/logging/logger.service';
import { ShownTexts } from '../../core/text/shown-texts';
import { ActionItemDueState } from '../action-items/action-item.model';
import { dueStateOf } from '../action-items/due-states';
import { TimeDisplayService } from './time-display.service';

const error = vi.fn();
let language: string;
const local = (text: string) => new Date(text).toISOString();
beforeEach(() => {
  language = 'en-US';
  vi.useFakeTimers({ now: new Date('2024-05-10T12:00:00') });
  const translate = (key: string, params?: { n: number }) => key.split('.').at(-1)! + (params ? `(${params.n})` : '');
  TestBed.configureTestingModule({
    providers: [
      { provide: ShownTexts, useValue: { translate } },
      { provide: TranslocoService, useValue: { langChanges$: NEVER, getActiveLang: () => language } },
      { provide: LoggerService, useValue: { error } },
    ],
  });
});
afterEach(() => void vi.useRealTimers());

test.each([
  ['2024-05-10T11:01', 'today'],
  ['2024-05-10T11:00', 'hour(1)'],
  ['2024-05-10T09:30', 'hours(2)'],
  ['2024-05-03T13:00', 'days(6)'],
  ['2024-05-03T12:00', 'week(1)'],
  ['2024-04-26T12:00', 'weeks(2)'],
  ['2024-04-10T12:00', 'month(1)'],
  ['2023-05-10T12:00', 'year(1)'],
  ['2024-05-10T23:59', 'today'],
  ['2024-05-11T00:00', 'tomorrow'],
  ['2024-05-12T08:00', 'on 05/12/2024'],
])('an event of %s is told as %s', (at, text) => {
  expect(TestBed.inject(TimeDisplayService).getEventTimeDiff(local(at))).toBe(text);
});

test('in French the day comes where French readers look for it', () => {
  language = 'fr-CA';
  expect(TestBed.inject(TimeDisplayService).getEventTimeDiff(local('2024-06-04T08:00'))).toBe('on 2024-06-04');
});

test('the last day of a short month completes the month', () => {
  vi.setSystemTime(new Date('2024-02-29T12:00:00'));
  expect(TestBed.inject(TimeDisplayService).getEventTimeDiff(local('2024-01-31T12:00'))).toBe('month(1)');
});

test.each([
  ['2024-05-11T09:00', 'Plans', 'Plans tomorrow'],
  ['2024-05-10T08:00', '', 'upcomingMeeting today'],
  ['2024-05-09T23:30', null, 'lastMet day(1)'],
  ['2024-06-01T09:00', '', 'upcomingMeeting on 06/01/2024'],
])('a check-in of %s called "%s": %s', (at, title, text) => {
  const checkIn = { title, schedule: { startAt: local(at) } };
  expect(TestBed.inject(TimeDisplayService).getCheckInTimeDiff(checkIn)).toBe(text);
});

test('a check-in without a day has no text, and is reported', () => {
  expect(TestBed.inject(TimeDisplayService).getCheckInTimeDiff({ title: 'Plans' })).toBeUndefined();
  expect(error).toHaveBeenCalledOnce();
});

test.each([
  ['2024-05-09T23:59:59.999', '', 'OVERDUE'],
  ['2024-05-10T23:59:59.999', '', 'DUE_TODAY'],
  ['2024-05-11T23:59:59.999', '', 'DUE_SOON'],
  [null, null, 'DUE_SOON'],
  ['2024-05-09T23:59:59.999', '2024-05-09T10:00:00Z', 'COMPLETED'],
])('an item due %s and done "%s" is %s', (due, completedAt, state) => {
  const item = { id: '1', title: '', assignee: '', subject: '', dueDate: due && local(due), completedAt };
  expect(dueStateOf(item)).toBe(ActionItemDueState[state as ActionItemDueState]);
});
