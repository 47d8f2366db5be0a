/*
 * Sends requests through the whole chain of interceptors and checks what reaches the server, what
 * the caller sees and whom the layer tells. `ask` sends a GET and returns its outcome together
 * with the request the testing backend received; the test answers that request or moves the clock.
 * Session, analytics and logger are the objects from `gatewayForTests`, made anew for each case,
 * and store actions end up in `dispatched`.
 */
import { HttpClient, HttpContext } from '@angular/common/http';
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { Action, Store } from '@ngrx/store';
import { NEVER, of } from 'rxjs';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { AppShowMinAppDialog } from '../../app-state/app.actions';
import { sessionActions } from '../../session/session.actions';
import { GATEWAY, gatewayForTests } from '../gateway.fixtures';
import { GOES_WITHOUT_TOKEN } from './gateway-token.interceptor';
import { OpenRequestsInterceptor } from './open-requests.interceptor';

describe('the way of every request', () => {
  let peers: ReturnType<typeof gatewayForTests>;
  let http: HttpClient;
  let server: HttpTestingController;
  let dispatched: Action[];

  beforeEach(() => {
    // The clock is faked before anything is sent, so the time limits of the requests run on it.
    vi.useFakeTimers();
    peers = gatewayForTests();
    TestBed.configureTestingModule({ providers: peers.providers });
    http = TestBed.inject(HttpClient);
    server = TestBed.inject(HttpTestingController);
    dispatched = [];
    // Replaces the real dispatch: actions are noted in order and reach no reducer or effect.
    vi.spyOn(TestBed.inject(Store), 'dispatch').mockImplementation(((action: Action) => {
      dispatched.push(action);
    }) as never);
  });
  afterEach(() => void vi.useRealTimers());

  // The outcome goes on changing in the returned object, since `Object.assign` gives back `seen`
  // itself. "nothing" stands for a stream that completed without a value.
  const ask = (url: string, headers: Record<string, string> = {}) => {
    const seen = { outcome: 'waiting' };
    http.get(url, { headers }).subscribe({
      next: () => (seen.outcome = 'value'),
      error: () => (seen.outcome = 'error'),
      complete: () => (seen.outcome = seen.outcome === 'waiting' ? 'nothing' : seen.outcome),
    });
    // `match` also takes the requests out of the controller, so the next `ask` finds its own at
    // index 0. It is undefined if nothing has been sent by now, which is why callers write
    // `request?.`.
    return Object.assign(seen, { request: server.match(() => true)[0] });
  };

  describe('the token', () => {
    // Null stands for a request without the header, and also for one that was not sent at all.
    const tokenSentTo = (url: string) => ask(url).request?.request.headers.get('Authorization') ?? null;

    it.each([
      [`${GATEWAY}/api/v1/pay`, 'Bearer token-1'],
      [`${GATEWAY}/api/v1/featureflags`, 'Bearer token-1'],
      [`${GATEWAY}/api/v1/featureflags/pre-login`, null],
      ['https://gateway.example/mobile-spy/api', null],
      ['https://gateway.example/mobile/../other', null],
      ['https://gateway.example.evil.example/mobile/api', null],
      ['http://gateway.example/mobile/api', null],
      ['https://evil.example/?to=https://gateway.example/mobile/api', null],
      ['assets/config/app.config.json', null],
    ])('%s gets %s', (url, header) => expect(tokenSentTo(url)).toBe(header));

    it('is read for each send, and only while somebody is signed in', () => {
      // Replacing the token between two sends shows that none is kept from before. Once
      // `isLoggedIn` is false, the request still goes out, but bare.
      peers.session.usableToken = of('renewed');
      expect(tokenSentTo(`${GATEWAY}/api`)).toBe('Bearer renewed');
      peers.session.isLoggedIn.next(false);
      expect(tokenSentTo(`${GATEWAY}/api`)).toBeNull();
    });
    it('is not waited for by the request that brings a new one', () => {
      // With a token that never comes, a request that waited for it would not reach the server,
      // and `expectOne` would fail.
      peers.session.usableToken = NEVER;
      const context = new HttpContext().set(GOES_WITHOUT_TOKEN, true);
      http.post(`${GATEWAY}/identity/token`, '', { context }).subscribe();
      expect(server.expectOne(`${GATEWAY}/identity/token`).request.headers.has('Authorization')).toBe(false);
    });
    it('goes nowhere before a gateway is known', () => {
      peers.gatewayUrl.next('');
      expect(tokenSentTo('/api/v1/pay')).toBeNull();
    });
  });

  it.each([
    [{}, 59_999, 60_000],
    [{ timeout: '5000' }, 4_999, 5_000],
    [{ timeout: 'soon' }, 59_999, 60_000],
  ])('with the headers %s it waits %s ms', (headers, patient, tooLong) => {
    // The second step is the last millisecond, for example 59,999 and then 1. "soon" becomes NaN,
    // which is not above 0, so the default of 60,000 holds.
    const answer = ask(`${GATEWAY}/api`, headers);
    vi.advanceTimersByTime(patient);
    expect(answer.outcome).toBe('waiting');
    vi.advanceTimersByTime(tooLong - patient);
    // The time-out unsubscribes, which cancels the request at the backend, and its error has no
    // HTTP status, so analytics counts it once.
    expect([answer.outcome, answer.request?.cancelled, peers.analytics.errors]).toEqual(['error', true, 1]);
  });

  it('is open until it has its answer, has failed, or was given up', () => {
    const open = TestBed.inject(OpenRequestsInterceptor).areThere;
    const [answered, failed] = [ask(`${GATEWAY}/api/a`), ask(`${GATEWAY}/api/b`)];
    // The third request is not taken from the controller, since it gets no answer: unsubscribing
    // is what ends it.
    const givenUp = http.get(`${GATEWAY}/api/c`).subscribe();
    const ends = [
      () => answered.request?.flush({}),
      () => failed.request?.error(new ProgressEvent('error')),
      () => givenUp.unsubscribe(),
    ];
    // The ends run in order and bring the count from 3 to 2, 1 and 0, so `areThere` turns false
    // after the last one only.
    const seen = ends.map((end) => {
      const before = open();
      end();
      return [before, open()];
    });
    expect(seen).toEqual([
      [true, true],
      [true, true],
      [true, false],
    ]);
  });

  it('waits for ever when told so', () => {
    const answer = ask(`${GATEWAY}/api`, { timeout: 'none' });
    // Ten times the default limit passes before the answer comes.
    vi.advanceTimersByTime(600_000);
    answer.request?.flush({});
    expect(answer.outcome).toBe('value');
  });

  it('reads flags past every cache', () => {
    const url = `${GATEWAY}/api/v1/featureflags`;
    expect(ask(url).request?.request.headers.get('Cache-Control')).toBe('no-cache');
    // The address is the same, but the method is not GET, so the headers stay away.
    http.post(url, {}).subscribe();
    expect(server.expectOne(url).request.headers.has('Cache-Control')).toBe(false);
  });

  it('signs out when the gateway no longer supports this version, without a value or an error', () => {
    const answer = ask(`${GATEWAY}/api`);
    answer.request?.flush(null, { status: 426, statusText: 'Upgrade Required' });
    // The interceptor swaps the 426 for an empty stream, so the caller's `complete` runs, but
    // neither `next` nor `error`.
    expect(answer.outcome).toBe('nothing');
    expect(peers.session.logouts).toBe(1);
    expect(dispatched).toEqual([AppShowMinAppDialog()]);
    expect(peers.logger.lines()).toEqual(['warn HttpResponseError 426 (APP VERSION NOT SUPPORTED)']);
  });

  it.each([
    ['a listed path', `${GATEWAY}/api/v2/pay`, 401, { refusals: 1, errors: 0 }],
    ['another path of the gateway', `${GATEWAY}/graphql`, 401, { refusals: 0, errors: 1 }],
    ['another service', `https://x.example/?${GATEWAY}/api/v2/pay`, 401, { refusals: 0, errors: 1 }],
    ['a look-alike host', 'https://gatewayXexample/mobile/api/v2/pay', 401, { refusals: 0, errors: 1 }],
    ['a listed path', `${GATEWAY}/api/v1/pay`, 503, { refusals: 0, errors: 1 }],
    ['a listed path', `${GATEWAY}/api/v1/pay`, 404, { refusals: 0, errors: 0 }],
  ])('reports from %s (%s) the status %i', (_, url, status, expected) => {
    const answer = ask(url);
    answer.request?.flush(null, { status, statusText: 'no' });
    expect(answer.outcome).toBe('error');
    // Both counts are compared, so a failure told to the wrong listener, or to both, shows up. The
    // 404 is the case that neither hears of.
    expect({ refusals: peers.session.refusals, errors: peers.analytics.errors }).toEqual(expected);
    expect(dispatched).toEqual([]);
  });

  it('counts a cut connection once', () => {
    // A `ProgressEvent` arrives as an HTTP error with status 0, which counts as a failure of the
    // peer and not as a refusal.
    ask(`${GATEWAY}/api/v1/pay`).request?.error(new ProgressEvent('error'));
    expect([peers.analytics.errors, peers.session.refusals]).toEqual([1, 0]);
  });

  it('reports a refused session call', () => {
    ask(`${GATEWAY}/api/v1/session`).request?.flush(null, { status: 401, statusText: 'no' });
    expect(dispatched).toEqual([sessionActions.rejected()]);
  });
});
