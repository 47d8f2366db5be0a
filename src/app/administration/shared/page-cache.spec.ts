import { TestBed } from '@angular/core/testing';
import { provideEffects } from '@ngrx/effects';
import { Injectable } from '@angular/core';
import { Store, createFeatureSelector, provideState, provideStore } from '@ngrx/store';
import { Subject } from 'rxjs';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { PagedAnswer, PagedQuery, PaginatedDataCache, pageCache, pageRows, readsPages, totalOf } from './page-cache';

interface Query extends PagedQuery {
  readonly search: string;
}
const jobs = pageCache<Query, string>('Jobs');
const select = createFeatureSelector<PaginatedDataCache<Query, string>>('jobs');
const asked = vi.fn<(query: Query) => Subject<PagedAnswer<string>>>();

@Injectable()
class JobsEffects {
  readonly read$ = readsPages(jobs, select, asked);
}

const query = (pageNumber: number, search = ''): Query => ({ pageNumber, perPageCount: 2, search });
const all = ['a', 'b', 'c', 'd', 'e'];
const answerOf = ({ pageNumber, search }: Query) => {
  const found = all.filter((job) => job.includes(search));
  return { data: found.slice((pageNumber - 1) * 2, pageNumber * 2), count: found.length };
};
let open: { query: Query; answer: Subject<PagedAnswer<string>> }[];
const answer = () => {
  for (const one of open.splice(0)) one.answer.next(answerOf(one.query));
};
const show = (...to: Parameters<typeof query>) => TestBed.inject(Store).dispatch(jobs.show({ payload: query(...to) }));
const seen = () => {
  const cache = TestBed.inject(Store).selectSignal(select)();
  return [pageRows(cache)?.join('') ?? null, totalOf(cache), cache.loading];
};

beforeEach(() => {
  vi.useFakeTimers();
  open = [];
  asked.mockReset().mockImplementation((one) => {
    const subject = new Subject<PagedAnswer<string>>();
    open.push({ query: one, answer: subject });
    return subject;
  });
  TestBed.configureTestingModule({
    providers: [provideStore(), provideState('jobs', jobs.reducer), provideEffects(JobsEffects)],
  });
});
afterEach(() => vi.useRealTimers());

test('a page that is there isn’t asked for again; after a search the whole list is back', () => {
  show(1);
  expect(seen()).toEqual([null, null, true]);
  answer();
  show(1, 'c');
  answer();
  expect(seen()).toEqual(['c', 1, false]);
  show(1);
  expect([seen(), asked.mock.calls.length]).toEqual([['ab', 5, false], 2]);
  show(2);
  answer();
  show(3);
  answer();
  expect([seen(), asked.mock.calls.length]).toEqual([['e', 5, false], 4]);
});

test('only the answer to what is on the screen shows', () => {
  show(1);
  const [late] = open;
  show(1, 'c');
  answer();
  late.answer.next({ data: ['x'], count: 1 });
  expect(seen()).toEqual(['c', 1, false]);
});

test('is asked for again after three minutes, and when something has changed', () => {
  show(1);
  answer();
  vi.advanceTimersByTime(180_000);
  show(1);
  expect([seen(), asked.mock.calls.length]).toEqual([['ab', 5, true], 2]);
  answer();
  TestBed.inject(Store).dispatch(jobs.invalidate());
  expect([seen(), asked.mock.calls.length]).toEqual([[null, null, true], 3]);
});

test('a failure ends the loading, and another try asks again', () => {
  show(1);
  open.splice(0)[0].answer.error(new Error('500'));
  expect(TestBed.inject(Store).selectSignal(select)()).toMatchObject({ loading: false, error: expect.any(Error) });
  show(1);
  answer();
  expect(seen()).toEqual(['ab', 5, false]);
});
