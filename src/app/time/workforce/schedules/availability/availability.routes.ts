import { Routes } from '@angular/router';
import { provideEffects } from '@ngrx/effects';
import { pageRoutes } from '../../../../core/pages/app-area';
import { provideWorkforceSchedules } from '../workforce-schedules.providers';
import { AvailabilityVisitEffects } from './availability-visit.effects';
import { AVAILABILITY_PAGES } from './availability.pages';

export const AVAILABILITY_ROUTES: Routes = [
  {
    path: '',
    providers: [provideWorkforceSchedules(), provideEffects(AvailabilityVisitEffects)],
    children: pageRoutes(AVAILABILITY_PAGES, {
      WfmAvailabilityPage: () => import('./availability.page').then((module) => module.WfmAvailabilityPage),
    }),
  },
];
