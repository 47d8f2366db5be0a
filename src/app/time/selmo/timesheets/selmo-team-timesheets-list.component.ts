import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { today } from '../../../core/dates/instant';
import { NavigationService } from '../../../core/navigation/navigation.service';
import { UiKitSharedModule } from '../../../ui-kit/ui-kit.module';
import { EMPLOYEE_TIMESHEETS_PAGE } from '../../shared/timesheets/timesheet-page-ids';
import { failureText } from '../shared/selmo-failure-text';
import { selectManagedTeams } from '../shared/selmo-managed-teams';
import { SelmoEmployeeAvatarComponent, SelmoEmployeeFullNameComponent } from '../shared/selmo-person';
import { SelmoTimesheetsTotalHoursWorkedPipe } from './selmo-duration.pipes';
import { SelmoTeamTimesheetActions } from './selmo-team-timesheets.actions';
import {
  selectCurrentTeamTimesheets,
  selectTeamTimesheetsFilters,
  selectTeamTimesheetsFound,
} from './selmo-team-timesheets.state';
import { SelmoTimesheetStatusComponent, weekStatusLine } from './selmo-timesheet-status';
import { SelmoEmployeeTimesheet, isValidTeamFilter } from './selmo-timesheet.model';

/** A team's weeks: how much each has worked, and what a manager has to look at. */
@Component({
  selector: 'selmo-team-timesheets-list',
  imports: [
    SelmoEmployeeAvatarComponent,
    SelmoEmployeeFullNameComponent,
    SelmoTimesheetStatusComponent,
    SelmoTimesheetsTotalHoursWorkedPipe,
    UiKitSharedModule,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-infinite-list
      lblEmptyToken="selmo.mob_no_records_found"
      [lblErrorToken]="errorMsg()"
      [items]="timesheets()"
      [loading]="loading()"
      [hasMore]="found().hasMore"
      [error]="error()"
      (loadMore)="load(found().page + 1)"
      (refreshData)="load(1)"
      (reload)="load(1)"
    >
      <ul pxaRows>
        @for (record of timesheets(); track record.id) {
          <li>
            <selmo-employee-avatar size="s" aria-hidden="true" [empName]="record.empName" />
            <button pxaRow type="button" (click)="gotoTimesheet(record)">
              <selmo-employee-full-name [empName]="record.empName" />
              @if (!hasAuthorizedFilter()) {
                ({{ record.empName }})
              }
              <span rowLine>{{
                hasAuthorizedFilter() ? record.empName : (record | selmoTimesheetsTotalHoursWorked)
              }}</span>
              @if (statusOf(record); as line) {
                <span rowLine><selmo-timesheet-status [line]="line" /></span>
              }
            </button>
          </li>
        }
      </ul>
    </pxa-infinite-list>
  `,
  styles: `
    li {
      display: flex;
      align-items: center;
      padding-inline-start: var(--orvo_sys_space_l);
    }
    [pxaRow] {
      flex: 1;
      min-width: 0;
      width: auto;
    }
  `,
})
export class SelmoTeamTimesheetsListComponent {
  private readonly store = inject(Store);
  private readonly navigation = inject(NavigationService);

  private readonly filters = this.store.selectSignal(selectTeamTimesheetsFilters);
  private readonly teamsError = this.store.selectSignal(selectManagedTeams.timesheets.error);
  private readonly teamsLoaded = this.store.selectSignal(selectManagedTeams.timesheets.loaded);
  protected readonly found = this.store.selectSignal(selectTeamTimesheetsFound);
  protected readonly timesheets = this.store.selectSignal(selectCurrentTeamTimesheets);
  protected readonly hasAuthorizedFilter = computed(() => this.filters().isAuthorized !== null);
  protected readonly statusOf = (week: SelmoEmployeeTimesheet) =>
    this.hasAuthorizedFilter() ? null : weekStatusLine(week, today());

  /** Without a team there is nothing to wait for but the teams. */
  protected readonly error = computed(() => (this.filters().teamName ? this.found().error : this.teamsError()));
  protected readonly loading = computed(() => {
    const { loading, loaded } = this.found();
    if (this.error()) return loading;
    return this.filters().teamName ? loading || !loaded : !this.teamsLoaded();
  });
  protected readonly errorMsg = computed(() => failureText(this.error()));

  protected load(page: number): void {
    const filter = this.filters();
    this.store.dispatch(
      isValidTeamFilter(filter)
        ? SelmoTeamTimesheetActions.loadSelmoTeamTimesheets({ payload: { filter, page } })
        : SelmoTeamTimesheetActions.openSelmoTeamTimesheets({ payload: {} }),
    );
  }

  protected gotoTimesheet({ empName, startDate, endDate }: SelmoEmployeeTimesheet): void {
    const queryParams = { empName, startDate, endDate, teamName: this.filters().teamName };
    this.navigation.forward(EMPLOYEE_TIMESHEETS_PAGE, { queryParams });
  }
}
