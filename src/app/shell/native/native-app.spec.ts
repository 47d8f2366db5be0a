import { TestBed } from '@angular/core/testing';
import { provideEffects } from '@ngrx/effects';
import { Store, provideState, provideStore } from '@ngrx/store';
import { BehaviorSubject, of } from 'rxjs';
import { expect, it, vi } from 'vitest';
import { CompSettingsService } from '../../auth/company-settings/comp-settings.service';
import {
  AppIsReady,
  AppNetworkStatusChange,
  AppPlatformReady,
  RatingPromptChoice,
  appShellActions as shell,
  rootReducers,
} from '../../core/app-state';
import { AppStoreService } from '../../core/browser/app-store.service';
import { NavigationService } from '../../core/navigation/navigation.service';
import { AlertsService } from '../../core/overlays/alerts.service';
import { AuthDataService } from '../../core/session/session';
import { DeviceInformation, StatusBar } from '../../platform';
import { ResponsiveService } from '../../ui-kit/responsive/responsive.service';
import { isRatingDue } from './app-rate.effects';
import { HostNoticeEffects, hostNoticeFeature } from './host-notice.effects';
import { StatusBarEffects } from './status-bar.effects';

it('the status bar can be read on whatever stands beneath it', async () => {
  const content = vi.fn((_: string) => Promise.resolve());
  const background = vi.fn((_: string) => Promise.resolve());
  TestBed.configureTestingModule({
    providers: [
      provideStore(rootReducers),
      provideEffects(StatusBarEffects),
      { provide: StatusBar, useValue: { content, background } },
      {
        provide: DeviceInformation,
        useValue: { details: () => Promise.resolve({ platform: 'android', isTablet: false }) },
      },
      { provide: ResponsiveService, useValue: { breakpoint: new BehaviorSubject('xs'), isAtLeast: () => false } },
      { provide: AuthDataService, useValue: { getIsIdentityBrowserOpened: () => new BehaviorSubject(false) } },
    ],
  });
  const store = TestBed.inject(Store);
  const shown: string[] = [];
  for (const action of [
    AppPlatformReady({ payload: 'native' }),
    AppIsReady(),
    shell.pageWithToolbarEntered(),
    shell.modalDetected({ isLightColored: true }),
    shell.menuOpened(),
    shell.menuClosed(),
    AppNetworkStatusChange({ online: false }),
    AppNetworkStatusChange({ online: true }),
    shell.modalsClosed(),
    shell.pageWithoutToolbarEntered(),
  ]) {
    store.dispatch(action);
    await new Promise((resolve) => setTimeout(resolve));
    shown.push(content.mock.lastCall?.[0] ?? '');
  }
  expect(shown).toEqual(['', 'dark', 'light', 'dark', 'light', 'dark', 'light', 'dark', 'light', 'dark']);
  expect(background.mock.lastCall).toEqual(['#F5F5F5']);
});

const DAY = 24 * 3600 * 1000;
it.each([
  [null, 0, true],
  [RatingPromptChoice.REMIND_ME_LATER, 29, false],
  [RatingPromptChoice.REMIND_ME_LATER, 30, true],
  [RatingPromptChoice.NO_THANKS, 999, false],
  [RatingPromptChoice.RATE_NOW, 999, false],
])('after the answer %s and %i days the app may ask for a rating: %s', (lastPromptChoice, days, expected) => {
  const lastPromptTime = lastPromptChoice === null ? null : 1;
  expect(isRatingDue({ lastPromptTime, lastPromptChoice }, 1 + days * DAY)).toBe(expected);
});

it.each([
  ['a company that has the app there', true, true, 1],
  ['a company without it', false, true, 0],
  ['nobody', true, false, 0],
])('the host application is made known to %s, and only once', async (_, quillonMobileAppEnabled, isLoggedIn, times) => {
  const askWhich = vi.fn(() => Promise.resolve('confirm'));
  const launchAppMarket = vi.fn();
  TestBed.configureTestingModule({
    providers: [
      provideStore(rootReducers),
      provideState(hostNoticeFeature),
      provideEffects(HostNoticeEffects),
      { provide: AlertsService, useValue: { askWhich } },
      { provide: AppStoreService, useValue: { launchAppMarket } },
      { provide: AuthDataService, useValue: { getIsLoggedIn: () => of(isLoggedIn) } },
      { provide: CompSettingsService, useValue: { getCompSettings: () => of({ quillonMobileAppEnabled }) } },
      { provide: NavigationService, useValue: { onPagePushed: () => of('HomePage') } },
    ],
  });
  const store = TestBed.inject(Store);
  for (let starts = 0; starts < 2; starts++) {
    store.dispatch(AppIsReady());
    await new Promise((resolve) => setTimeout(resolve));
  }
  expect(askWhich).toHaveBeenCalledTimes(times);
  expect(launchAppMarket).toHaveBeenCalledTimes(times);
});
