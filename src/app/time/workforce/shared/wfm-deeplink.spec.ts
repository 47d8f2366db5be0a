/*
 * Checks when links are opened and with which parameters. The service is real, while navigation is
 * replaced by spies. Readiness has two sources here: actions$ stands for the action that early
 * links wait for, and a dispatch to the store sets the state that later links read.
 */
import { TestBed } from '@angular/core/testing';
import { provideMockActions } from '@ngrx/effects/testing';
import { Action, Store, provideState, provideStore } from '@ngrx/store';
import { Subject } from 'rxjs';
import { expect, test, vi } from 'vitest';
import { AppIsReady, AppNavigationReady } from '../../../core/app-state';
import { LoggerService } from '../../../core/logging/logger.service';
import { NavigationService } from '../../../core/navigation/navigation.service';
import { navigationFeature } from '../../../core/navigation/navigation.state';
import { WfmDeeplinkService } from './wfm-deeplink.service';

const GATEWAY = 'https://gateway.example';

function linksForTest() {
  // Separate from the store: what is emitted here reaches the service but changes no state, so
  // selectReady stays false after AppIsReady.
  const actions$ = new Subject<Action>();
  const [forward, setRootPage] = [vi.fn(), vi.fn()];
  // fromOutside runs its callback straight away, so the spies can be checked without waiting.
  TestBed.configureTestingModule({
    providers: [
      provideStore(),
      provideState(navigationFeature),
      provideMockActions(actions$),
      { provide: NavigationService, useValue: { forward, setRootPage, fromOutside: (open: () => void) => open() } },
      { provide: LoggerService, useValue: { info: () => undefined } },
    ],
  });
  return { actions$, forward, setRootPage, links: TestBed.inject(WfmDeeplinkService) };
}

test('links that come before the app is ready are opened once, in their order; later ones at once', () => {
  const { actions$, forward, setRootPage, links } = linksForTest();
  links.handleScheduleDeeplink();
  // Holds two values that must not arrive: a company without an employee, and an empty startDate.
  links.handleTimesheetsDeeplink('timeProduct=WFM&pxaEmployeeCoId=C1&personaId=7&startDate=');
  expect(forward).not.toHaveBeenCalled();
  actions$.next(AppIsReady());
  // The second AppIsReady would open both links again if the service didn't stop after the first.
  actions$.next(AppIsReady());
  expect(forward).toHaveBeenCalledExactlyOnceWith('EmployeeSchedulePage');
  // a company without an employee names nobody
  const queryParams = { personaId: '7', timeProduct: 'WFM' };
  expect(setRootPage).toHaveBeenCalledExactlyOnceWith('EmployeeTimesheetsPage', { queryParams });

  // Goes to the real store, so that the next link finds the app ready and opens without any
  // further action.
  TestBed.inject<Store>(Store).dispatch(AppNavigationReady());
  links.handleTimesheetsDeeplink('timeProduct=WFM&pxaEmployeeId=5&pxaEmployeeCoId=C1');
  // The spy has already been called for the early link, hence only the last call is compared.
  expect(setRootPage.mock.lastCall?.[1]).toEqual({ queryParams: { pxaEmployeeId: '5|C1', timeProduct: 'WFM' } });
});

// Each row holds the query, the expected basePage and the end of the address. Without a company
// the second row falls back to the employee's page and to /9. In the third, the company is read as
// "../../pay" and encoded again into one segment.
test.each([
  ['personaUuid=u&toaEmployeeId=5&toaEmployeeCoId=C1&requestId=9', 'TeamTimeOff', '/C1/9'],
  ['personaUuid=u&toaEmployeeId=5&requestId=9', 'EmployeeTimeOff', '/9'],
  // an id can't lead anywhere else
  ['toaEmployeeCoId=..%2F..%2Fpay&requestId=9', 'EmployeeTimeOff', '/..%2F..%2Fpay/9'],
])('a request for time off: %s', (query, basePage, end) => {
  const { forward, links } = linksForTest();
  TestBed.inject<Store>(Store).dispatch(AppNavigationReady());
  links.handleTimeOffDeeplink(`timeType=WFM&${query}`, GATEWAY);
  // The same link without timeType must open nothing; the exactly-once check below covers this
  // call too.
  links.handleTimeOffDeeplink(query, GATEWAY);
  const selfHref = encodeURIComponent(`${GATEWAY}/api/v1/inbox/items/wfm/timeOff${end}`);
  expect(forward).toHaveBeenCalledExactlyOnceWith('InboxDetailsPage', { queryParams: { selfHref, basePage } });
});
