import { provideEffects } from '@ngrx/effects';
import { provideWorkforce } from '../shared/wfm.providers';
import { WfmAvailabilityEffects } from './availability.effects';
import { WfmScheduleEffects } from './employee-schedule.effects';
import { provideDateBar } from './schedule-date-bar.service';
import { WfmScheduleLoadsEffects } from './schedule-loads.effects';
import { wfmScheduleReducer } from './schedule.reducer';
import { WfmShiftRequestEffects } from './shift-request.effects';
import { WfmTeamScheduleEffects } from './team-schedule.effects';

/** For every page that shows schedules of the workforce product. */
export const provideWorkforceSchedules = () => [
  provideWorkforce({ schedule: wfmScheduleReducer }),
  provideDateBar(),
  provideEffects(
    WfmScheduleLoadsEffects,
    WfmScheduleEffects,
    WfmTeamScheduleEffects,
    WfmShiftRequestEffects,
    WfmAvailabilityEffects,
  ),
];
