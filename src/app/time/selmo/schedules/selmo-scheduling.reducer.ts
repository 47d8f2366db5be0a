import { combineReducers } from '@ngrx/store';
import { selmoDaySchedulesReducer, selmoEmployeeSchedulesReducer } from './selmo-schedule.state';
import { selmoFilterLookupsReducer, selmoShiftSwapReducer } from './selmo-shift-swap.state';

/** `time.selmo.scheduling` */
export const selmoSchedulingReducer = combineReducers({
  employeeSchedules: selmoEmployeeSchedulesReducer,
  daySchedules: selmoDaySchedulesReducer,
  filterLookups: selmoFilterLookupsReducer,
  shiftSwapSchedules: selmoShiftSwapReducer,
});
