import { Routes } from '@angular/router';
import { provideEffects } from '@ngrx/effects';
import { provideState } from '@ngrx/store';
import { provideSlices } from '../../../core/app-state';
import { pageRoutes } from '../../../core/pages/app-area';
import { TIME_FEATURE } from '../../shared/time.state';
import { SelmoEmployeesEffects, SelmoUserContextEffects } from '../context/selmo-context.effects';
import { selmoReducer } from '../selmo.reducer';
import { SelmoMyStaffEffects } from './selmo-my-staff.effects';
import { selmoMyStaffFeature } from './selmo-my-staff.state';
import { SELMO_STAFF_PAGES } from './selmo-staff.pages';

export const SELMO_STAFF_ROUTES: Routes = [
  {
    path: '',
    providers: [
      provideSlices(TIME_FEATURE, { selmo: selmoReducer }),
      provideState(selmoMyStaffFeature),
      provideEffects(SelmoUserContextEffects, SelmoEmployeesEffects, SelmoMyStaffEffects),
    ],
    children: pageRoutes(SELMO_STAFF_PAGES, {
      SelmoMyStaffPage: () => import('./selmo-my-staff.page').then((module) => module.SelmoMyStaffPage),
    }),
  },
];
