import { combineReducers } from '@ngrx/store';
import { tavroTimeClockReducer } from './clock/tavro-time-clock.state';
import { tavroTimeOffReducer } from './off/tavro-time-off.state';
import { tavroSettingsReducer } from './shared/tavro-settings.state';
import { teamTimeOffReducer } from './team/tavro-team.state';
import { tavroTimesheetsReducer } from './timesheets/tavro-timesheets.reducer';

/** All topics of the product together: in the app each brings its own. */
export const tavroReducer = combineReducers({
  timeClock: tavroTimeClockReducer,
  settings: tavroSettingsReducer,
  timeOff: tavroTimeOffReducer,
  teamTimeOff: teamTimeOffReducer,
  timesheets: tavroTimesheetsReducer,
});
