import { combineReducers } from '@ngrx/store';
import { selmoTimeClockReducer } from './clock/selmo-time-clock.state';
import { selmoContextReducers } from './context/selmo-context.state';
import { selmoTimeOffReducer } from './off/selmo-time-off.state';
import { selmoTeamTimeOffReducer } from './team/selmo-team-time-off.state';
import { selmoSchedulingReducer } from './schedules/selmo-scheduling.reducer';
import { selmoTeamReducers } from './shared/selmo-managed-teams';
import { selmoTimesheetsReducer } from './timesheets/selmo-timesheets.reducer';

/** All topics of the product together: in the app each brings its own. */
export const selmoReducer = combineReducers({
  ...selmoContextReducers,
  timeClock: selmoTimeClockReducer,
  timeOff: selmoTimeOffReducer,
  teamTimeOff: selmoTeamTimeOffReducer,
  ...selmoTeamReducers,
  scheduling: selmoSchedulingReducer,
  timesheets: selmoTimesheetsReducer,
});
