/*
 * Checks clockFrom over one ordinary tick and one sleep of an hour.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { clockFrom } from './server-clock';

afterEach(() => vi.useRealTimers());

test('the server’s clock goes on while the phone sleeps and its timers don’t', () => {
  vi.useFakeTimers();
  const shown: string[] = [];
  const clock = clockFrom(new Date('2024-03-18T09:59:59Z'), 1000).subscribe((now) => shown.push(now.toISOString()));
  vi.advanceTimersByTime(1000);
  // Moves the time without firing timers, as a sleep does; only the event below brings the new
  // time out.
  vi.setSystemTime(Date.now() + 3_600_000);
  document.dispatchEvent(new Event('visibilitychange'));
  clock.unsubscribe();
  // 09:59:59 shows as 10:00:00 because clockFrom adds one tick.
  expect(shown.map((time) => time.slice(11, 19))).toEqual(['10:00:00', '10:00:01', '11:00:01']);
});
