import { signal } from '@angular/core';
import { expect, test } from 'vitest';
import { chosenDays } from './chosen-days';
import { SelmoDayStatus, SelmoRequestDay, SelmoTimeOffRequest } from './selmo-time-off.model';

const requestOf = (...statuses: SelmoDayStatus[]): SelmoTimeOffRequest => ({
  id: 1,
  days: statuses.map((status, at) => ({ id: at + 1, status }) as SelmoRequestDay),
});

test('what is read anew keeps the ticks of the days that nobody has decided', () => {
  const request = signal<SelmoTimeOffRequest | undefined>(requestOf('PENDING', 'PENDING', 'PENDING'));
  const days = chosenDays(request, ['PENDING', 'CANCEL_PENDING']);
  days.set(1, true);
  days.set(2, true);
  request.set(requestOf('PENDING', 'PENDING', 'PENDING'));
  expect(days.ids()).toEqual([1, 2]);
  // its employee wants the day back by now: that is another question
  request.set(requestOf('PENDING', 'CANCEL_PENDING', 'PENDING'));
  expect(days.ids()).toEqual([1]);
});
