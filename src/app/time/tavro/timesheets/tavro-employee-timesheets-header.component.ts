import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { addDays } from '../../../core/dates/calendar-day';
import { CalendarDay } from '../../../core/dates/time-kinds';
import { NavigationService } from '../../../core/navigation/navigation.service';
import { AppBarComponent } from '../../../ui-kit/app-bar/app-bar.component';
import { DateRangeToolbarComponent } from '../../../ui-kit/display/date-range-toolbar.component';
import { ShownTimesheet } from './shown-timesheet.service';

/** Whose timesheet it is, and of which period, with the way to the ones before and after. */
@Component({
  selector: 'tavro-employee-timesheets-header',
  imports: [AppBarComponent, DateRangeToolbarComponent, TranslocoPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-app-bar
      [defaultHref]="shown.isOfTeam() ? '/team/timesheets' : '/home'"
      [pageTitle]="employeeName() ?? ('mobile.home.timesheets' | transloco)"
    />
    <pxa-date-range-toolbar
      [dateRange]="range()"
      [disablePreviousArrow]="isPeriodAwaited()"
      [disableNextArrow]="isPeriodAwaited()"
      (moveBack)="showPeriodOf(before())"
      (moveForward)="showPeriodOf(after())"
    />
  `,
  styles: `
    :host {
      display: contents;
    }
  `,
})
export class TavroEmployeeTimesheetsHeaderComponent {
  private readonly navigation = inject(NavigationService);
  protected readonly shown = inject(ShownTimesheet);
  protected readonly employeeName = computed(() =>
    this.shown.isOfTeam() ? this.shown.timesheet().value?.employeeName : null,
  );
  /** Until the period is known its place is kept by the day that selects it. */
  protected readonly range = computed(() => {
    const day = this.shown.currentDate();
    return this.shown.period() ?? (day && { start: day, end: day });
  });
  /** From a period that can't be shown the days around it lead on. */
  protected readonly isPeriodAwaited = computed(() => !this.shown.period() && !this.shown.timesheet().error);
  protected readonly before = computed(() => addDays(this.range()!.start, -1));
  protected readonly after = computed(() => addDays(this.range()!.end, 1));

  protected showPeriodOf(currentDate: CalendarDay): void {
    this.navigation.replaceQueryParams({ currentDate });
  }
}
