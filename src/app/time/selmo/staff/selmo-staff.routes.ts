import { Routes } from '@angular/router';
import { provideEffects } from '@ngrx/effects';
import { provideState } from '@ngrx/store';
import { pageRoutes } from '../../../core/pages/app-area';
import { provideSelmo } from '../selmo.providers';
import { SelmoMyStaffEffects } from './selmo-my-staff.effects';
import { selmoMyStaffFeature } from './selmo-my-staff.state';
import { SELMO_STAFF_PAGES } from './selmo-staff.pages';

export const SELMO_STAFF_ROUTES: Routes = [
  {
    path: '',
    providers: [provideSelmo({}), provideState(selmoMyStaffFeature), provideEffects(SelmoMyStaffEffects)],
    children: pageRoutes(SELMO_STAFF_PAGES, {
      SelmoMyStaffPage: () => import('./selmo-my-staff.page').then((module) => module.SelmoMyStaffPage),
    }),
  },
];
