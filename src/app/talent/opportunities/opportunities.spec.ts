import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideEffects } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { expect, test } from 'vitest';
import { provideSlices } from '../../core/app-state/feature-slices';
import { gatewayForTests } from '../../core/http/gateway.fixtures';
import { navigationFeature } from '../../core/navigation/navigation.state';
import { provideState } from '@ngrx/store';
import {
  OPPORTUNITIES_FEATURE,
  OPPORTUNITIES_REDUCERS,
  OpportunitiesEffects,
  getOpportunitiesHasMore,
  getOpportunitiesTotal,
  opportunitiesActions,
} from './opportunities.state';

const jobs = (from: number, count: number) => Array.from({ length: count }, (_, at) => ({ id: `J${from + at}` }));

test('each page starts where the last one ended, is asked for once, and a reload begins anew', () => {
  TestBed.configureTestingModule({
    providers: [
      ...gatewayForTests().providers,
      provideState(navigationFeature),
      provideSlices(OPPORTUNITIES_FEATURE, OPPORTUNITIES_REDUCERS),
      provideEffects(OpportunitiesEffects),
    ],
  });
  const store = TestBed.inject<Store>(Store);
  const answer = (skip: string, items: readonly object[]) => {
    const request = TestBed.inject(HttpTestingController).expectOne(({ url }) => url.endsWith('opportunities/search'));
    expect(request.request.body).toMatchObject({ top: '30', skip });
    request.flush([...items]);
  };
  const held = () => [store.selectSignal(getOpportunitiesTotal)(), store.selectSignal(getOpportunitiesHasMore)()];
  store.dispatch(opportunitiesActions.loadOpportunities());
  store.dispatch(opportunitiesActions.loadOpportunities());
  answer('0', jobs(0, 30));
  expect(held()).toEqual([30, true]);
  store.dispatch(opportunitiesActions.loadOpportunities());
  answer('30', jobs(30, 12));
  expect(held()).toEqual([42, false]);
  store.dispatch(opportunitiesActions.reloadOpportunities());
  answer('0', jobs(0, 5));
  expect(held()).toEqual([5, false]);
});
