import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { Observable, TimeoutError, of } from 'rxjs';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { gatewayPath } from './gateway-address';
import { GatewayRequest } from './gateway-request';
import { GATEWAY, answerRepeatedly, gatewayForTests } from './gateway.fixtures';

describe('GatewayRequest', () => {
  let peers: ReturnType<typeof gatewayForTests>;
  let gateway: GatewayRequest;
  let server: HttpTestingController;

  beforeEach(() => {
    vi.useFakeTimers();
    peers = gatewayForTests();
    TestBed.configureTestingModule({ providers: peers.providers });
    gateway = TestBed.inject(GatewayRequest);
    server = TestBed.inject(HttpTestingController);
  });
  afterEach(() => void vi.useRealTimers());

  const watch = <T>(request: Observable<T>) => {
    const seen = { values: [] as T[], error: undefined as unknown, ended: false };
    const subscription = request.subscribe({
      next: (value) => seen.values.push(value),
      error: (error: unknown) => (seen.error = error),
      complete: () => (seen.ended = true),
    });
    return Object.assign(seen, { leave: () => subscription.unsubscribe() });
  };
  const sent = () => server.match(() => true);

  it('waits for the gateway, then gives the body once', () => {
    peers.gatewayUrl.next('');
    const answer = watch(gateway.get(gatewayPath`api/v1/pay`, { params: { page: 2, coid: undefined } }));
    expect(sent()).toEqual([]);
    peers.gatewayUrl.next(GATEWAY);
    server.expectOne(`${GATEWAY}/api/v1/pay?page=2`).flush({ net: 1 });
    expect(answer).toMatchObject({ values: [{ net: 1 }], ended: true });
  });

  it('asks another address without the user’s token', () => {
    const answer = watch(gateway.get(gatewayPath`unified/v1/authz`, { baseUrl: '/services' }));
    const request = server.expectOne('/services/unified/v1/authz');
    expect(request.request.headers.has('Authorization')).toBe(false);
    request.flush([]);
    expect(answer.values).toEqual([[]]);
  });

  it.each([
    ['C1|7', 'C1%7C7'],
    ['../admin', '..%2Fadmin'],
    ['7?x=1#y', '7%3Fx%3D1%23y'],
    ['EE-7_a.b', 'EE-7_a.b'],
  ])('keeps the id %s in one segment of the path', (id, segment) => {
    watch(gateway.get(gatewayPath`api/${id}/profile`));
    expect(sent()[0]?.request.url).toBe(`${GATEWAY}/api/${segment}/profile`);
  });

  it.each(['', '.', '..'])('refuses the id "%s"', (id) => {
    const answer = watch(gateway.get(gatewayPath`api/employees/${id}`, { caller: 'X.y' }));
    vi.advanceTimersByTime(10_000);
    expect(sent()).toEqual([]);
    expect(answer.error).toBeInstanceOf(Error);
  });

  const failAll = (status: number) =>
    answerRepeatedly(sent, (request) =>
      request.flush(
        { type: '/error.busy', title: 'Busy' },
        { status, statusText: 'no', headers: { 'Content-Type': 'application/problem+json' } },
      ),
    );

  it('repeats a read, logs under the name of its caller and fails with the problem details', () => {
    const answer = watch(gateway.get(gatewayPath`api/pay`, { caller: 'PayService.get', logContext: { id: 7 } }));
    expect(failAll(500)).toBe(4);
    const retry = 'info PayService.get: Retrying request.';
    expect(peers.logger.lines()).toEqual([retry, retry, retry, 'warn PayService.get() failed.']);
    expect(peers.logger.records[3]?.options?.context).toEqual({ id: 7, gatewayUrl: GATEWAY });
    expect(answer.error).toMatchObject({ type: '/error.busy', status: 500 });
  });

  it('gives each repetition a time-out of its own, and a hanging write none', () => {
    const read = watch(gateway.get(gatewayPath`api/pay`, { caller: 'PayService.get' }));
    const write = watch(gateway.post(gatewayPath`api/punches`, {}, { caller: 'X.punch', repeatWhenRefused: true }));
    vi.advanceTimersByTime(60_000);
    expect([read.error, write.error]).toEqual([undefined, expect.any(TimeoutError)]);
    vi.advanceTimersByTime(3 * 60_000 + 6_000);
    expect(read.error).toBeInstanceOf(TimeoutError);
    expect(sent().map(({ request }) => request.method)).toEqual(['GET', 'POST', 'GET', 'GET', 'GET']);
  });

  it.each([403, 404])('takes the status %i for an answer that another try wouldn’t change', (status) => {
    const answer = watch(gateway.get(gatewayPath`api/pay`, { caller: 'PayService.get' }));
    expect(failAll(status)).toBe(1);
    expect(answer.error).toMatchObject({ status });
  });

  it('asks a lost question again soon, and waits for a slow server in the end', () => {
    const answer = watch(gateway.get(gatewayPath`api/pay`, { caller: 'PayService.get', askAgainAfter: 20_000 }));
    vi.advanceTimersByTime(3 * 20_000 + 6_000 + 50_000);
    const open = sent().filter(({ cancelled }) => !cancelled);
    expect(open).toHaveLength(1);
    open[0]?.flush({ net: 1 });
    expect(answer.values).toEqual([{ net: 1 }]);
  });

  it.each([
    ['a write', {}, 500, 1],
    ['a refused write where its caller wants it repeated', { repeatWhenRefused: true }, 500, 4],
    ['a write that may have been carried out', { repeatWhenRefused: true }, 504, 1],
  ])('sends %s as often as is safe', (_, options, status, times) => {
    const answer = watch(gateway.post(gatewayPath`api/punches`, { in: true }, { caller: 'X.punch', ...options }));
    expect(failAll(status)).toBe(times);
    expect(answer.error).toMatchObject({ status });
  });

  it('drops a read when the user signs out, and lets a write run to its end', () => {
    const read = watch(gateway.get(gatewayPath`api/pay`));
    const write = watch(gateway.post(gatewayPath`api/punches`, {}));
    const [get, post] = sent();
    peers.session.signedOut.next();
    expect([get?.cancelled, post?.cancelled]).toEqual([true, false]);
    post?.flush({});
    expect([read, write]).toMatchObject([
      { values: [], ended: true },
      { values: [], ended: true },
    ]);
  });

  it('carries a write through when its page has left, without repeating it', () => {
    const page = watch(gateway.post(gatewayPath`api/punches`, {}, { caller: 'X.punch', repeatWhenRefused: true }));
    const [post] = sent();
    page.leave();
    expect(post?.cancelled).toBe(false);
    post?.flush({}, { status: 500, statusText: 'no' });
    vi.advanceTimersByTime(10_000);
    expect(sent()).toEqual([]);
  });

  it('does not send what still waited for a token when the user signed out', () => {
    peers.session.usableToken = new Observable<string>((waiting) => {
      const timer = setTimeout(() => waiting.next('of the next user'), 1_000);
      return () => clearTimeout(timer);
    });
    watch(gateway.post(gatewayPath`api/punches`, {}));
    peers.session.signedOut.next();
    peers.session.usableToken = of('of the next user');
    vi.advanceTimersByTime(2_000);
    expect(sent()).toEqual([]);
  });

  it.each([
    ['for its token goes out once more, with the renewed one', null, 2],
    ['for the age of the sign-in stays refused', '/error.mobile-gateway.expired-last-login-error', 1],
  ])('a write that is refused %s', (_, type, times) => {
    const answer = watch(gateway.post(gatewayPath`api/v1/punch`, {}));
    const options = { status: 401, statusText: 'no', headers: { 'Content-Type': 'application/problem+json' } };
    const tokens: (string | null)[] = [];
    for (let request = sent()[0]; request; request = sent()[0]) {
      tokens.push(request.request.headers.get('Authorization'));
      peers.session.usableToken = of('token-2');
      request.flush(type && { type, title: 'No' }, options);
    }
    expect(tokens).toEqual(['Bearer token-1', 'Bearer token-2'].slice(0, times));
    expect(answer.error).toBeDefined();
    // that asks the user for a new sign-in
    expect(peers.session.oldSignIns).toBe(type ? 1 : 0);
  });

  it('does not send a write again for the next user, when its refusal comes after the sign-out', () => {
    watch(gateway.post(gatewayPath`api/v1/punch`, {}));
    const [punch] = sent();
    peers.session.signedOut.next();
    peers.session.usableToken = of('of the next user');
    punch?.flush(null, { status: 401, statusText: 'no' });
    expect(sent()).toEqual([]);
  });

  it('gives a service with a header of its own the bare token there, and renews it all the same', () => {
    const baseUrl = 'https://desk.example';
    const answer = watch(gateway.post(gatewayPath`api/requests`, {}, { baseUrl, tokenHeader: 'Desk-Authorization' }));
    const told = sent();
    peers.session.usableToken = of('token-2');
    told[0]?.flush(null, { status: 401, statusText: 'no' });
    const [again] = sent();
    again?.flush({ id: 1 });
    const headers = [told[0], again].map((one) => one?.request.headers);
    expect(headers.map((one) => one?.get('Desk-Authorization'))).toEqual(['token-1', 'token-2']);
    expect(headers.some((one) => one?.has('Authorization'))).toBe(false);
    expect([answer.values, peers.session.refusals]).toEqual([[{ id: 1 }], 1]);
  });
});
