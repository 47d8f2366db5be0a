import { HttpTestingController } from '@angular/common/http/testing';
import { inject } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { gatewayPath } from '../http/gateway-address';
import { GatewayRequest } from '../http/gateway-request';
import { gatewayForTests } from '../http/gateway.fixtures';
import { beforeEach, expect, test } from 'vitest';
import { RemoteReads, provideReads } from './remote-reads';

const table = {
  structure: (id: string) => inject(GatewayRequest).get<{ title: string }>(gatewayPath`structures/${id}`),
};
let reads: RemoteReads<typeof table>;
let http: HttpTestingController;

beforeEach(() => {
  const gateway = gatewayForTests();
  TestBed.configureTestingModule({
    providers: [...gateway.providers, provideReads('area'), provideReads('other')],
  });
  reads = TestBed.runInInjectionContext(() => new RemoteReads('area', table));
  http = TestBed.inject(HttpTestingController);
});

test('each id has a value of its own, which is asked for once a day or on demand', () => {
  reads.want('structure', 'A');
  reads.want('structure', 'A');
  reads.want('structure', 'B');
  http.expectOne(({ url }) => url.endsWith('structures/A')).flush({ title: 'a' });
  http.expectOne(({ url }) => url.endsWith('structures/B')).flush(null, { status: 500, statusText: 'No' });
  const [a, b] = [reads.of('structure', 'A'), reads.of('structure', 'B')];
  expect([a.value, b.value, !!a.error, !!b.error]).toEqual([{ title: 'a' }, null, false, true]);
  reads.want('structure', 'A');
  http.expectNone(({ url }) => url.endsWith('structures/A'));
  reads.load('structure', 'A');
  http.expectOne(({ url }) => url.endsWith('structures/A'));
});

test('the newest request for a thing counts', () => {
  reads.load('structure', 'A');
  const first = http.expectOne(() => true);
  reads.load('structure', 'A');
  expect(first.cancelled).toBe(true);
  http.expectOne(({ url }) => url.endsWith('structures/A')).flush({ title: 'new' });
  expect(reads.of('structure', 'A')).toMatchObject({ value: { title: 'new' }, loading: false });
});

test('an answer without contents is a failure: a page would wait for ever', () => {
  reads.load('structure', 'A');
  http.expectOne(() => true).flush(null);
  const { value, loading, error } = reads.of('structure', 'A');
  expect([value, loading, !!error]).toEqual([null, false, true]);
});
