import { provideEffects } from '@ngrx/effects';
import { TimePageViews } from '../../shared/products/time-pages';
import { provideSelmo } from '../selmo.providers';
import { selmoRefusal } from '../shared/selmo-error-detection.component';
import { selmoTeamReducers } from '../shared/selmo-managed-teams';
import { SelmoEmployeeScheduleHeaderComponent } from './selmo-employee-schedule-header.component';
import { SelmoEmployeeScheduleComponent } from './selmo-employee-schedule.component';
import { SelmoScheduleEffects } from './selmo-schedule.effects';
import { selmoSchedulingReducer } from './selmo-scheduling.reducer';
import { SelmoShiftSwapEffects } from './selmo-shift-swap.effects';
import { SelmoTeamScheduleHeaderComponent } from './selmo-team-schedule-header.component';
import { SelmoTeamScheduleComponent } from './selmo-team-schedule.component';

export const SELMO_SCHEDULE_PROVIDERS = [
  provideSelmo({ ...selmoTeamReducers, scheduling: selmoSchedulingReducer }),
  provideEffects(SelmoScheduleEffects, SelmoShiftSwapEffects),
];

export const selmoSchedule: TimePageViews = {
  providers: SELMO_SCHEDULE_PROVIDERS,
  header: SelmoEmployeeScheduleHeaderComponent,
  body: SelmoEmployeeScheduleComponent,
  refusal: selmoRefusal,
};
export const selmoTeamSchedule: TimePageViews = {
  providers: SELMO_SCHEDULE_PROVIDERS,
  header: SelmoTeamScheduleHeaderComponent,
  body: SelmoTeamScheduleComponent,
  refusal: selmoRefusal,
};
