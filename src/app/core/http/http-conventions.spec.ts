/*
 * Pins down the small rules that the HTTP layer is built on: how addresses and queries are put
 * together, when a failed request is sent again, and which failures carry a readable problem
 * report. The functions are called directly, without Angular's injector. Only the retry cases need
 * a clock, which is faked around each of them and moved by `run`.
 */
import { HttpErrorResponse, HttpHeaders } from '@angular/common/http';
import { defer, throwError } from 'rxjs';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { toProblemDetails } from './problem-details';
import { toQueryString } from './query-string';
import { RetryOptions, mayHaveArrived, retryWithBackoff } from './retry-with-backoff';
import { urlJoin } from './url-join';

describe('urlJoin', () => {
  // One slash joins two pieces, whether both sides bring one, one side does or neither, and a
  // query in the last piece stays as it is.
  it.each([
    [['https://g/m', '/api/v1/codes?codeTables=A,B'], 'https://g/m/api/v1/codes?codeTables=A,B'],
    [['https://g/m/', 'api/v1/employees/7/profile'], 'https://g/m/api/v1/employees/7/profile'],
    [['https://g', '/base/', '/7/employment?coid=C'], 'https://g/base/7/employment?coid=C'],
    [['https://g', 'v2', 'activation'], 'https://g/v2/activation'],
  ])('%s', ([base, ...parts], url) => expect(urlJoin(base, ...parts)).toBe(url));
});

it('writes a query string', () => {
  expect(toQueryString({})).toBe('');
  expect(toQueryString({ 'a b': 'x&y', n: 2 })).toBe('?a%20b=x%26y&n=2');
});

describe('retryWithBackoff', () => {
  beforeEach(() => void vi.useFakeTimers());
  afterEach(() => void vi.useRealTimers());

  const run = (options: RetryOptions) => {
    const sends: number[] = [];
    const start = Date.now();
    // `push` returns the new length of the list, so each send fails with its own number: error 4
    // is that of the fourth send. `defer` makes each subscription count as a new send.
    const request = defer(() => throwError(() => sends.push(Date.now() - start)));
    const seen = { sends, caught: 0, retried: 0, ended: undefined as unknown };
    // The options come last, so a case can replace the counters, too.
    const counted = { onCatch: () => seen.caught++, onRetry: () => seen.retried++, ...options };
    request.pipe(retryWithBackoff(counted)).subscribe({ error: (error: unknown) => (seen.ended = error) });
    vi.advanceTimersByTime(60_000);
    return seen;
  };

  it('sends four times with growing waits and ends with the last error', () => {
    // The waits are 1, 2 and 3 seconds, which puts the sends at 0, 1, 3 and 6 seconds. The fourth
    // failure is caught but not retried, hence 4 against 3.
    expect(run({})).toEqual({ sends: [0, 1_000, 3_000, 6_000], caught: 4, retried: 3, ended: 4 });
  });
  it('can wait evenly', () => {
    expect(run({ scaleInterval: false, interval: 500 }).sends).toEqual([0, 500, 1_000, 1_500]);
  });
  it('stops at once where a repeat makes no sense', () => {
    expect(run({ retryIf: () => false })).toEqual({ sends: [0], caught: 1, retried: 0, ended: 1 });
  });
});

it('knows which failures leave open whether a write was carried out', () => {
  // Status 0 means that no answer was read, and Angular also reports a 200 as an error when its
  // body can't be parsed. In both cases the write may have been done.
  const statuses = [0, 200, 400, 409, 500, 502, 503, 504];
  const open = statuses.filter((status) => mayHaveArrived(new HttpErrorResponse({ status })));
  expect(open).toEqual([0, 200, 502, 504]);
  expect(mayHaveArrived(new Error('time-out'))).toBe(true);
});

describe('toProblemDetails', () => {
  const body = { type: '/error.x', title: 'X', errors: [{ field: 'a' }] };
  const failure = (contentType: string, error: unknown) =>
    toProblemDetails(
      new HttpErrorResponse({ status: 400, error, headers: new HttpHeaders({ 'Content-Type': contentType }) }),
    );

  it('reads what the server says', () => {
    // The content type is matched whatever its case and parameters. `toEqual` passes over keys
    // that are undefined, so the absent `detail` and `instance` don't matter here.
    expect(failure('Application/Problem+JSON; charset=utf-8', body)).toEqual({
      ...body,
      isProblemDetail: true,
      status: 400,
    });
  });
  it.each([
    ['another content type', failure('application/json', body)],
    ['no title', failure('application/problem+json', { type: 'x' })],
    ['no body', failure('application/problem+json', null)],
    ['no HTTP error', toProblemDetails(new Error('x'))],
    ['nothing', toProblemDetails(null)],
  ])('gives null for %s', (_, result) => expect(result).toBeNull());
});
