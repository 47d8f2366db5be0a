import { Routes } from '@angular/router';
import { provideEffects } from '@ngrx/effects';
import { provideSlices } from '../core/app-state';
import { pageRoutes } from '../core/pages/app-area';
import { provideLocation } from '../ui-kit/location/provide-location';
import { ClockLocationEffects } from './clock/clock-location.effects';
import { SelmoTimeClockEffects } from './selmo/clock/selmo-time-clock.effects';
import { SelmoEmployeesEffects, SelmoUserContextEffects } from './selmo/context/selmo-context.effects';
import { selmoReducer } from './selmo/selmo.reducer';
import { TavroSettingsEffects } from './tavro/tavro-settings.effects';
import { TavroTimeClockEffects } from './tavro/tavro-time-clock.effects';
import { tavroReducer } from './tavro/tavro.state';
import { TIME_CLOCK_PAGES } from './time.pages';
import { TIME_FEATURE } from './time.state';
import { provideWorkforce } from './workforce/wfm.providers';
import { WfmTimeClockEffects } from './workforce-clock/wfm-time-clock.effects';

export const TIME_CLOCK_ROUTES: Routes = [
  {
    path: '',
    providers: [
      provideLocation(),
      provideSlices(TIME_FEATURE, { selmo: selmoReducer, tavro: tavroReducer }),
      provideWorkforce(),
      provideEffects(ClockLocationEffects, TavroTimeClockEffects, TavroSettingsEffects, WfmTimeClockEffects),
      provideEffects(SelmoUserContextEffects, SelmoEmployeesEffects, SelmoTimeClockEffects),
    ],
    children: pageRoutes(TIME_CLOCK_PAGES, {
      TimeClockPage: () => import('./clock/time-clock.page').then((module) => module.TimeClockPage),
      TimeClockPunchDetailPage: () =>
        import('./tavro/time-clock-punch-detail.page').then((module) => module.TimeClockPunchDetailPage),
      TimeClockRecentActivityPage: () =>
        import('./tavro/time-clock-recent-activity.page').then((module) => module.TimeClockRecentActivityPage),
    }),
  },
];
