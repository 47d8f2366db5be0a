import { ChangeDetectionStrategy, Component } from '@angular/core';
import { shownWeek } from '../timesheets/selmo-shown-week';
import { SelmoMyScheduleListComponent } from './selmo-my-schedule-list.component';
import { shownCoworkers } from './selmo-shown-schedule';
import { SelmoTeamScheduleListComponent } from './selmo-team-schedule-list.component';

/** The user's own week, or who of the coworkers works on a day. */
@Component({
  selector: 'selmo-employee-schedule',
  imports: [SelmoMyScheduleListComponent, SelmoTeamScheduleListComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (coworkers(); as list) {
      <selmo-team-schedule-list [list]="list" />
    } @else {
      <selmo-my-schedule-list [week]="week()" />
    }
  `,
})
export class SelmoEmployeeScheduleComponent {
  protected readonly week = shownWeek();
  protected readonly coworkers = shownCoworkers();
}
