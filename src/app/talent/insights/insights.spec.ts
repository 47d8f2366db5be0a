import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { beforeEach, expect, test, vi } from 'vitest';
import { gatewayForTests } from '../../core/http/gateway.fixtures';
import { provideReads } from '../../core/lists/remote-reads';
import { InsightBucket, InsightIndicator, InsightScope, InsightsEmployeeRecord } from './insights.model';
import { INSIGHTS_FEATURE, PeopleInsightsApiService } from './people-insights-api.service';

const people = (from: number, to: number) =>
  Array.from({ length: to - from }, (_, at) => ({ eeid: String(from + at) }) as InsightsEmployeeRecord);
const bucket: InsightBucket = {
  category: { type: 'payMiddle' },
  item: { employeeCursor: 10, totalEmployees: 12 },
  employees: people(0, 10),
};
const indicator = InsightIndicator.PayMedian;
let data: PeopleInsightsApiService;
let http: HttpTestingController;

beforeEach(() => {
  TestBed.configureTestingModule({ providers: [...gatewayForTests().providers, provideReads(INSIGHTS_FEATURE)] });
  data = TestBed.inject(PeopleInsightsApiService);
  http = TestBed.inject(HttpTestingController);
});

test('the direct reports’ figures never stand for the whole team', () => {
  for (const scope of [InsightScope.Team, InsightScope.TeamDirectOnly])
    data.load('indicator', '7|C1', scope, indicator);
  http.expectOne(({ urlWithParams }) => urlWithParams.includes('isDirect=true')).flush({ buckets: [bucket] });
  expect(data.of('indicator', '7|C1', InsightScope.Team, indicator).value).toBeNull();
  expect(data.of('indicator', '7|C1', InsightScope.TeamDirectOnly, indicator).value).not.toBeNull();
});

test('a request that fails isn’t repeated: the page says so at once', () => {
  data.load('team', '7|C1');
  http.expectOne(({ url }) => url.endsWith('/7')).flush(null, { status: 500, statusText: 'Error' });
  expect(data.of('team', '7|C1')).toMatchObject({ loading: false, error: { status: 500 } });
});

test('a bucket that holds 10 of its 12 people asks for the last two, and lists nobody twice', () => {
  const ids = ['7|C1', InsightScope.Team, indicator] as const;
  data.put('indicator', [...ids], { indicatorId: indicator, buckets: [bucket] });
  data.getMoreEmployees(...ids, bucket).subscribe((more) => data.keepMore(ids, bucket, more));
  const request = http.expectOne(({ url }) => url.endsWith('/7/insights/payMedian/employees'));
  expect(request.request.body).toMatchObject({
    bucketCode: 'PAY2',
    currentIndex: 10,
    recordsCount: 2,
    companyId: 'C1',
  });
  request.flush(people(9, 12));
  const [now] = data.of('indicator', ...ids).value!.buckets;
  expect(now.employees.map(({ eeid }) => eeid)).toEqual(people(0, 12).map(({ eeid }) => eeid));
});

test('more people that don’t come are a failure', () => {
  const failed = vi.fn();
  data.getMoreEmployees('7|C1', InsightScope.Team, indicator, bucket).subscribe({ error: failed });
  http.expectOne(({ url }) => url.endsWith('/employees')).flush(null);
  expect(failed).toHaveBeenCalledOnce();
});
