import { provideEffects } from '@ngrx/effects';
import { provideSlices } from '../../../core/app-state';
import { keptAs, testAreaLoads } from '../../../core/navigation/area-loads.fixtures';
import { pageShown } from '../../../core/navigation/navigation.fixtures';
import { CORE_ACCRUALS_PAGE } from '../../shared/off/time-off.pages';
import { TIME_FEATURE } from '../../shared/time.state';
import { coreTimeOffEffects } from './core-time-off.effects';
import * as core from './core-time-off.state';

const page = 'page=1&limit=30';

testAreaLoads([provideSlices(TIME_FEATURE, { core: core.coreTimeReducer }), provideEffects(coreTimeOffEffects)], {
  'what is left of each plan, with what waits': {
    ask: core.LoadCorePtoSummary({ payload: { noCache: false } }),
    isAskedAnew: true,
    path: '/pto/zq/summary',
    answer: { pendingRequests: 0, plans: [] },
    ...keptAs(core.selectCorePtoPlans),
  },
  plans: {
    ask: core.LoadCorePtoPlans(),
    isAskedAnew: true,
    path: '/pto/zq/balances',
    answer: [],
    ...keptAs(core.selectCorePtoPlans),
  },
  'what pays have brought': {
    ask: pageShown(CORE_ACCRUALS_PAGE),
    path: `/pto/zq/accruals?${page}`,
    answer: [{ payDate: '2024-01-01', hours: 5, planName: 'Vacation' }],
    value: (state) => core.getCoreTimeOffAccruals()(state).ids.length,
    error: (state) => core.getCoreTimeOffAccruals()(state).error,
  },
  requests: {
    ask: core.LoadCorePtoRequests({ payload: { page: 1 } }),
    isAskedAnew: true,
    path: `/pto/zq/requests?${page}`,
    answer: [{ startDate: '2024-01-01', endDate: '2024-01-01', planName: 'Vacation' }],
    value: (state) => core.coreRequestsOf()(state).ids.length,
    error: (state) => core.coreRequestsOf()(state).error,
  },
});
