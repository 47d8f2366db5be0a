import { Routes } from '@angular/router';
import { pageRoutes } from '../../../core/pages/app-area';
import { provideLocation } from '../../../ui-kit/location/provide-location';
import { TAVRO_CLOCK_PAGES } from '../../shared/clock/time-clock.pages';
import { TAVRO_CLOCK_PROVIDERS } from './tavro-clock.product';

export const TAVRO_CLOCK_ROUTES: Routes = [
  {
    path: '',
    providers: [provideLocation(), TAVRO_CLOCK_PROVIDERS],
    children: pageRoutes(TAVRO_CLOCK_PAGES, {
      TimeClockPunchDetailPage: () =>
        import('./time-clock-punch-detail.page').then((module) => module.TimeClockPunchDetailPage),
      TimeClockRecentActivityPage: () =>
        import('./time-clock-recent-activity.page').then((module) => module.TimeClockRecentActivityPage),
    }),
  },
];
