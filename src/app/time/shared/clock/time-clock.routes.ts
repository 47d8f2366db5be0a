import { Routes } from '@angular/router';
import { provideEffects } from '@ngrx/effects';
import { provideSlices } from '../../../core/app-state';
import { pageRoutes } from '../../../core/pages/app-area';
import { provideLocation } from '../../../ui-kit/location/provide-location';
import { SelmoTimeClockEffects } from '../../selmo/clock/selmo-time-clock.effects';
import { SelmoEmployeesEffects, SelmoUserContextEffects } from '../../selmo/context/selmo-context.effects';
import { selmoReducer } from '../../selmo/selmo.reducer';
import { TavroTimeClockEffects } from '../../tavro/clock/tavro-time-clock.effects';
import { TavroSettingsEffects } from '../../tavro/shared/tavro-settings.effects';
import { tavroReducer } from '../../tavro/shared/tavro.state';
import { WfmTimeClockEffects } from '../../workforce/clock/wfm-time-clock.effects';
import { provideWorkforce } from '../../workforce/shared/wfm.providers';
import { TIME_FEATURE } from '../time.state';
import { ClockLocationEffects } from './clock-location.effects';
import { TIME_CLOCK_PAGES } from './time-clock.pages';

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
      TimeClockPage: () => import('./time-clock.page').then((module) => module.TimeClockPage),
      TimeClockPunchDetailPage: () =>
        import('../../tavro/clock/time-clock-punch-detail.page').then((module) => module.TimeClockPunchDetailPage),
      TimeClockRecentActivityPage: () =>
        import('../../tavro/clock/time-clock-recent-activity.page').then(
          (module) => module.TimeClockRecentActivityPage,
        ),
    }),
  },
];
