import { TimePageViews } from '../../../shared/products/time-pages';
import { provideWorkforceSchedules } from '../workforce-schedules.providers';
import { WfmEmployeeScheduleHeaderComponent } from './employee-schedule-header.component';
import { WfmEmployeeScheduleComponent } from './employee-schedule.component';

export const workforceSchedule: TimePageViews = {
  providers: provideWorkforceSchedules(),
  header: WfmEmployeeScheduleHeaderComponent,
  body: WfmEmployeeScheduleComponent,
};
