import { provideEffects } from '@ngrx/effects';
import { provideSlices } from '../../../core/app-state';
import { TimePageViews } from '../../shared/products/time-pages';
import { TIME_FEATURE } from '../../shared/time.state';
import { SelmoEmployeesEffects, SelmoUserContextEffects } from '../context/selmo-context.effects';
import { selmoReducer } from '../selmo.reducer';
import { SelmoEmployeeScheduleHeaderComponent } from './selmo-employee-schedule-header.component';
import { SelmoEmployeeScheduleComponent } from './selmo-employee-schedule.component';
import { SelmoScheduleEffects } from './selmo-schedule.effects';
import { SelmoShiftSwapEffects } from './selmo-shift-swap.effects';
import { SelmoTeamScheduleHeaderComponent } from './selmo-team-schedule-header.component';
import { SelmoTeamScheduleComponent } from './selmo-team-schedule.component';

export const SELMO_SCHEDULE_PROVIDERS = [
  provideSlices(TIME_FEATURE, { selmo: selmoReducer }),
  provideEffects(SelmoUserContextEffects, SelmoEmployeesEffects, SelmoScheduleEffects, SelmoShiftSwapEffects),
];

export const selmoSchedule: TimePageViews = {
  providers: SELMO_SCHEDULE_PROVIDERS,
  header: SelmoEmployeeScheduleHeaderComponent,
  body: SelmoEmployeeScheduleComponent,
};
export const selmoTeamSchedule: TimePageViews = {
  providers: SELMO_SCHEDULE_PROVIDERS,
  header: SelmoTeamScheduleHeaderComponent,
  body: SelmoTeamScheduleComponent,
};
