import { TimePageViews } from '../products/time-pages';
import { WfmEmployeeScheduleComponent } from '../workforce-schedules/own/employee-schedule.component';
import { WfmEmployeeScheduleHeaderComponent } from '../workforce-schedules/own/employee-schedule-header.component';
import { provideWorkforceSchedules } from '../workforce-schedules/workforce-schedules.providers';

export const workforceSchedule: TimePageViews = {
  providers: provideWorkforceSchedules(),
  header: WfmEmployeeScheduleHeaderComponent,
  body: WfmEmployeeScheduleComponent,
};
