/*
 * Follows scripted answers with a `Poller` on a fake clock, and checks when it asks again and what
 * makes it stop. The router is a bare object with an address and a stream of events, so a test can
 * leave the page without real navigation. `follow` returns the spy that counts the reads and a log
 * of what the subscriber got.
 */
import { TestBed } from '@angular/core/testing';
import { NavigationEnd, Router } from '@angular/router';
import { Observable, Subject, of, throwError } from 'rxjs';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { AuthDataService } from '../session/session';
import { FakeSession } from '../session/session.fixtures';
import { Poll, PollLimitError, Poller } from './poll';

let router: { url: string; events: Subject<unknown> };
let session: FakeSession;

beforeEach(() => {
  vi.useFakeTimers();
  router = { url: '/bss-hub/import', events: new Subject() };
  session = new FakeSession();
  TestBed.configureTestingModule({
    providers: [
      { provide: Router, useValue: router },
      { provide: AuthDataService, useValue: session },
    ],
  });
});
afterEach(() => vi.useRealTimers());

function follow(answers: readonly (() => Observable<string>)[], options: Partial<Poll<string>> = {}) {
  const log: unknown[] = [];
  // The running call is already counted, so the first one takes index 0. Once the script is used
  // up, its last answer is repeated.
  const read = vi.fn(() => answers[Math.min(read.mock.calls.length, answers.length) - 1]());
  TestBed.inject(Poller)
    .follow({ read, until: (state) => state === 'done', ...options })
    .subscribe({ next: (state) => log.push(state), complete: () => log.push('end'), error: (e) => log.push(e) });
  return { read, log };
}
const atWork = () => of('at work');
const open = (url: string): void => {
  // The address has to change before the event, because the `Poller` compares `router.url` when
  // the event arrives.
  router.url = url;
  router.events.next(new NavigationEnd(1, url, url));
};

test('asks again ten seconds after each answer, a failed one too, until the work is done', () => {
  const slow = new Subject<string>();
  const { read, log } = follow([() => slow, () => throwError(() => new Error('500')), () => of('done')]);
  // The first read stays open for 30 seconds and no second one starts beside it. Its answer ends
  // at 30 seconds, so the next reads come at 40, which fails, and at 50, which gives "done".
  vi.advanceTimersByTime(30_000);
  expect(read).toHaveBeenCalledTimes(1);
  slow.next('at work');
  slow.complete();
  vi.advanceTimersByTime(9_999);
  expect(read).toHaveBeenCalledTimes(1);
  vi.advanceTimersByTime(10_001);
  expect(log).toEqual(['at work', 'done', 'end']);
  vi.advanceTimersByTime(60_000);
  expect(read).toHaveBeenCalledTimes(3);
});

test.each([
  ['goes on beside a detail and with another query', () => open('/bss-hub/import?tab=2(split:bss-hub/jobs)'), 3],
  ['ends when its page is left', () => open('/home'), 1],
  ['ends with the session', () => session.signedOut.next(), 1],
])('%s', (_, act, reads) => {
  const { read } = follow([atWork]);
  act();
  // Reads at 0, 10 and 20 seconds make three; if the act ends the polling, the one at 0 remains.
  vi.advanceTimersByTime(20_000);
  expect(read).toHaveBeenCalledTimes(reads);
});

test('says that the work has not ended in time', () => {
  // Reads come at 0, 1,000 and 2,000 ms. After the third, 2,000 is no longer below the limit, so
  // the error follows at once.
  const { log } = follow([atWork], { pause: 1_000, limit: 2_000 });
  vi.advanceTimersByTime(60_000);
  expect(log).toEqual(['at work', 'at work', 'at work', expect.any(PollLimitError)]);
});
