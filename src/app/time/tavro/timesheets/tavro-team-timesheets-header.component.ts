import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { TranslocoPipe } from '@jsverse/transloco';
import { Store } from '@ngrx/store';
import { addDays, parseDay } from '../../../core/dates/calendar-day';
import { CalendarDay } from '../../../core/dates/time-kinds';
import { FeatureFlagDirectory as flag } from '../../../core/flags/feature-flag-directory';
import { FeatureFlagsService } from '../../../core/flags/feature-flags.service';
import { OverlayOpener } from '../../../core/overlays/overlay-opener.service';
import { AppBarComponent } from '../../../ui-kit/app-bar/app-bar.component';
import { DateRangeToolbarComponent } from '../../../ui-kit/display/date-range-toolbar.component';
import { PageAction } from '../../../ui-kit/page-action/page-action';
import { SearchBarComponent } from '../../../ui-kit/search-bar/search-bar.component';
import { TavroTeamTimesheetLoads } from './tavro-team-timesheet-loads.service';
import * as team from './tavro-team-timesheets.state';

/** Which pay cycle and period the team's list is about, and the search in it. */
@Component({
  selector: 'tavro-team-timesheets-header',
  imports: [AppBarComponent, DateRangeToolbarComponent, SearchBarComponent, TranslocoPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-app-bar defaultHref="/team" [pageTitle]="'mobile.time.teamTimesheets' | transloco" [actions]="actions()">
      @if (payCycle(); as cycle) {
        <p>{{ cycle.name }}</p>
      }
    </pxa-app-bar>
    @if (payCycle()) {
      <pxa-date-range-toolbar
        [dateRange]="range()"
        [disablePreviousArrow]="isPeriodAwaited()"
        [disableNextArrow]="isPeriodAwaited()"
        (moveBack)="previousDates()"
        (moveForward)="nextDates()"
      />
      <pxa-search-bar
        data-automation="employee-timesheet-search-bar"
        [query]="search()"
        [filterEnabled]="hasFilters()"
        (inputChanged)="onSearchInput($event)"
        (showFilter)="showFilters()"
      />
    }
  `,
  styles: `
    :host {
      display: contents;
    }
    /* the field keeps the page's side by itself */
    pxa-search-bar {
      padding-inline: var(--page-margin);
    }
  `,
})
export class TavroTeamTimesheetsHeaderComponent {
  private readonly store = inject(Store);
  private readonly overlays = inject(OverlayOpener);
  private readonly loads = inject(TavroTeamTimesheetLoads);

  protected readonly payCycle = this.store.selectSignal(team.selectSelectedPayCycle);
  protected readonly search = this.store.selectSignal(team.selectTeamSearch);
  private readonly summary = this.store.selectSignal(team.selectPayCycleSummary);
  private readonly currentDate = this.store.selectSignal(team.selectTeamCurrentDate);
  private readonly groups = this.store.selectSignal(team.selectManagerFilterGroups);
  private readonly employeeCount = this.store.selectSignal(team.selectEmployeeCount);
  private readonly mayApprove = toSignal(inject(FeatureFlagsService).isOn(flag.TAVRO_TEAM_TIMESHEET_EDIT));

  private readonly period = computed(() => {
    const { value } = this.summary();
    const [start, end] = [parseDay(value?.startDate), parseDay(value?.endDate)];
    return start && end ? { start, end } : null;
  });
  /** Until the period is known its place is kept by the day that selects it. */
  protected readonly range = computed(() => {
    const day = parseDay(this.currentDate());
    return this.period() ?? (day && { start: day, end: day });
  });
  /** From a period that can't be shown the days around it lead on. */
  protected readonly isPeriodAwaited = computed(() => !this.period() && !this.summary().error);
  /** Groups that could not be loaded leave the others. */
  protected readonly hasFilters = computed(
    () => !this.groups().loading && !!(this.groups().value ?? this.groups().error),
  );
  protected readonly actions = computed((): readonly PageAction[] =>
    this.mayApprove() && this.employeeCount() > 0
      ? [
          {
            icon: 'checkmark-circle-sharp',
            description: { translationKey: 'mobile.tavro.timesheets.approveSeveral' },
            isPrimary: true,
            daKey: 'approve-timesheets',
            handler: () => this.showApprovals(),
          },
        ]
      : [],
  );

  protected previousDates(): void {
    const range = this.range();
    if (range) this.showPeriodOf(addDays(range.start, -1));
  }
  protected nextDates(): void {
    const range = this.range();
    if (range) this.showPeriodOf(addDays(range.end, 1));
  }
  protected onSearchInput(event: Event): void {
    const payload = ((event.target as HTMLInputElement).value ?? '').trim();
    this.store.dispatch(team.TavroTeamTimesheetsActions.setSearch({ payload }));
  }
  protected showFilters(): void {
    this.loads.showFilters();
  }

  private showPeriodOf(currentDate: CalendarDay): void {
    const payCycle = this.payCycle();
    if (!payCycle) return;
    this.store.dispatch(team.TavroTeamTimesheetsActions.selectPayCycle({ payload: { payCycle, currentDate } }));
  }
  private showApprovals(): void {
    void this.overlays.openModal(async () => {
      const { TavroTimesheetApprovalsComponent, TIMESHEET_APPROVALS } = await import('./tavro-timesheet-approvals');
      return { component: TavroTimesheetApprovalsComponent, cssClass: 'lum-form', id: TIMESHEET_APPROVALS };
    });
  }
}
