import { TimePageViews } from '../../../shared/products/time-pages';
import { provideWorkforceSchedules } from '../workforce-schedules.providers';
import { ScheduledPeople } from './scheduled-people.service';
import { TeamScheduleModals } from './team-schedule-modals.service';
import { TeamScheduleReload } from './team-schedule-reload.service';
import { WfmTeamScheduleHeaderComponent } from './wfm-team-schedule-header.component';
import { WfmTeamScheduleComponent } from './wfm-team-schedule.component';

export const provideTeamSchedule = () => [
  provideWorkforceSchedules(),
  ScheduledPeople,
  TeamScheduleModals,
  TeamScheduleReload,
];

export const workforceTeamSchedule: TimePageViews = {
  providers: provideTeamSchedule(),
  header: WfmTeamScheduleHeaderComponent,
  body: WfmTeamScheduleComponent,
};
