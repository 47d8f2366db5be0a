/*
 * Runs the real effects, reducers and service against a test HTTP backend, and reads the results
 * through the selectors. A test starts a load by showing the page or dispatching the action,
 * answers the open requests by hand in an order of its choosing, and then looks at the store.
 * Answers are delivered synchronously, so nothing has to be awaited.
 */
import { HttpTestingController, TestRequest } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideEffects } from '@ngrx/effects';
import { Store, provideState } from '@ngrx/store';
import { of } from 'rxjs';
import { beforeEach, expect, test } from 'vitest';
import { AppNavigationReady } from '../../core/app-state';
import { FeatureFlagsService } from '../../core/flags/feature-flags.service';
import { gatewayForTests } from '../../core/http/gateway.fixtures';
import { pageShown } from '../../core/navigation/navigation.fixtures';
import { navigationFeature } from '../../core/navigation/navigation.state';
import { provideKeysAsTexts } from '../../core/text/text.fixtures';
import { InsightsEffects } from './insights.effects';
import {
  INSIGHTS_FEATURE,
  LoadPlatformUsage,
  insightsReducers,
  selectPageUsage,
  selectPlatformUsage,
} from './insights.state';
import { pageIdAnalyticsMappingDataDev as pages } from './tracked-pages';

let store: Store;
/**
 * A match takes the requests out of the queue, so a second call returns just those sent since the
 * first. The loops below end because of this.
 */
const sent = (scope: string) =>
  TestBed.inject(HttpTestingController).match(({ params }) => params.get('scope') === scope);
const now = <T>(selector: (state: object) => T): T => store.selectSignal(selector as never)() as T;

beforeEach(() => {
  // The flag service answers true to whatever is asked, so the service picks the development list,
  // the one imported here as pages.
  TestBed.configureTestingModule({
    providers: [
      ...gatewayForTests().providers,
      provideKeysAsTexts(),
      provideState(navigationFeature),
      provideState(INSIGHTS_FEATURE, insightsReducers),
      provideEffects(InsightsEffects),
      { provide: FeatureFlagsService, useValue: { isOn: () => of(true) } },
    ],
  });
  store = TestBed.inject(Store);
  store.dispatch(AppNavigationReady());
});

const fail = (request: TestRequest) => request.flush(null, { status: 500, statusText: 'Down' });

test('asks for a few pages at a time, and goes on without the count of one that fails', () => {
  store.dispatch(pageShown('InsightsPage'));
  const asked = sent('page');
  // The service's limit: four of the six pages are under way, and the others wait for a free
  // place.
  expect(asked).toHaveLength(4);
  // Page 1 is answered before page 0, and the rows below come in that order: the store keeps the
  // order of arrival. The empty results of page 0 turn into a count of 0.
  asked[1].flush({ results: [{ pageId: pages[1].id, count: 7 }] });
  asked[0].flush({ results: [] });
  // By now there are answers, so this failure costs one row and doesn't end the load.
  fail(asked[2]);
  // Three places have become free, so the first round finds the two remaining pages and the next
  // finds none.
  for (let next = sent('page'); next.length > 0; next = sent('page')) {
    asked.push(...next);
    next.forEach((request) => request.flush({ results: [] }));
  }
  expect(asked.map(({ request }) => request.params.get('pageId'))).toEqual(pages.map(({ id }) => id));
  expect(now(selectPageUsage.items).slice(0, 2)).toEqual([
    { pageId: pages[1].id, count: 7 },
    { pageId: pages[0].id, count: 0 },
  ]);
});

test('says at once when no count can be had', () => {
  store.dispatch(pageShown('InsightsPage'));
  const [first, second] = sent('page');
  fail(first);
  // With no answer yet, the first failure ends the whole load, which cancels the requests still
  // open.
  expect(second.cancelled).toBe(true);
  expect(now(selectPageUsage.error)).toBeTruthy();
});

test('says so when no answer holds a count', () => {
  store.dispatch(pageShown('InsightsPage'));
  // A null body is dropped without counting as an answer. The stream then completes empty, and
  // that is turned into an error.
  for (let next = sent('page'); next.length > 0; next = sent('page')) next.forEach((request) => request.flush(null));
  expect(now(selectPageUsage.error)).toBeTruthy();
});

test('finds each platform’s count in whichever record has it', () => {
  store.dispatch(LoadPlatformUsage());
  const [month, year] = sent('platform');
  // Each platform is looked up in both records of its period, so the order within an answer
  // doesn't matter. The year has no iOS count in either record, which stays undefined here and
  // doesn't become 0.
  month.flush({ results: [{ ios: 5 }, { android: 12 }] });
  year.flush({ results: [{ android: 30 }, {}] });
  expect(now(selectPlatformUsage)).toEqual({
    android: { last30Days: 12, last365Days: 30 },
    ios: { last30Days: 5, last365Days: undefined },
  });
});
