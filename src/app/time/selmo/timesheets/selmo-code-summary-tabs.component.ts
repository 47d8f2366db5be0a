import { ChangeDetectionStrategy, Component, computed, effect, inject, input, signal, untracked } from '@angular/core';
import { Store } from '@ngrx/store';
import { CalendarDay } from '../../../core/dates/time-kinds';
import { UiKitSharedModule } from '../../../ui-kit/ui-kit.module';
import { SelmoMinToHoursPipe } from './selmo-duration.pipes';
import { SelmoCodeSummary, SelmoWeek } from './selmo-timesheet.model';
import { SelmoTimesheetActions, selectCodeSummary } from './selmo-timesheets.state';

interface Group {
  readonly name: string;
  readonly minutes: number;
  readonly rows: readonly { readonly name: string; readonly minutes: number }[];
}
const byHourType = ({ hourType }: SelmoCodeSummary): Group[] =>
  hourType.details.map(({ hourType: name, minutes, details }) => ({
    name,
    minutes,
    rows: details.map((row) => ({ name: row.timeCode, minutes: row.minutes })),
  }));
const byTimeCode = ({ timeCode }: SelmoCodeSummary): Group[] =>
  timeCode.details.map(({ timeCode: name, minutes, details }) => ({
    name,
    minutes,
    rows: details.map((row) => ({ name: row.hourType, minutes: row.minutes })),
  }));

const TABS = [
  {
    header: 'selmo.form.mob_timesheet.field_timesheet_details_workdetails_hourtype',
    groupsOf: byHourType,
  },
  {
    header: 'selmo.form.mob_timesheet.field_timesheet_details_premiums_timecode',
    groupsOf: byTimeCode,
  },
  {
    header: 'selmo.mob_total',
    groupsOf: (summary: SelmoCodeSummary) => [...byHourType(summary), ...byTimeCode(summary)],
  },
];

/** What a week consists of, by kind of hour and by time code. */
@Component({
  selector: 'selmo-code-summary-tabs',
  imports: [SelmoMinToHoursPipe, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page' },
  template: `
    <pxa-sheet [sheetTitle]="'selmo.timesheets.summary' | transloco">
      <div class="tabs"><pxa-segment-tabs name="timesheet" [tabs]="tabs" [(selected)]="activeIndex" /></div>
      <ng-container *pxaLoaded="codeSummary(); retry: load; let summary">
        <div fitsPanel [(pxaSwipeTrack)]="activeIndex">
          @for (tab of tabs; track tab; let index = $index) {
            <section pxaTabPanel="timesheet" [index]="index">
              @if (index === activeIndex()) {
                @for (group of tab.groupsOf(summary); track $index) {
                  <h2>{{ group.name }} - {{ group.minutes | selmoMinToHours }}</h2>
                  <ul pxaRows>
                    @for (row of group.rows; track $index) {
                      <li>
                        <div pxaRow>
                          {{ row.minutes | selmoMinToHours }} <span rowLine>{{ row.name }}</span>
                        </div>
                      </li>
                    }
                  </ul>
                } @empty {
                  <pxa-list-placeholder kind="empty">{{
                    'mobile.selmo.timesheets.noDays' | transloco
                  }}</pxa-list-placeholder>
                }
              }
            </section>
          }
        </div>
      </ng-container>
    </pxa-sheet>
  `,
  styles: `
    .tabs {
      padding: var(--orvo_sys_space_l);
    }
    h2 {
      margin: var(--orvo_sys_space_l) var(--orvo_sys_page_side) 0;
      font: var(--orvo_sys_type_heading);
    }
  `,
})
export class SelmoCodeSummaryTabsComponent {
  private readonly store = inject(Store);
  readonly empName = input.required<string>();
  readonly startDate = input.required<CalendarDay>();
  readonly endDate = input.required<CalendarDay>();

  protected readonly tabs = TABS;
  protected readonly activeIndex = signal(0);
  private readonly week = computed((): SelmoWeek => ({
    empName: this.empName(),
    startDate: this.startDate(),
    endDate: this.endDate(),
  }));
  protected readonly codeSummary = computed(() => this.store.selectSignal(selectCodeSummary(this.week()))());

  constructor() {
    effect(() => {
      this.week();
      untracked(this.load);
    });
  }

  protected readonly load = (): void =>
    this.store.dispatch(SelmoTimesheetActions.loadSelmoCodeSummary({ payload: this.week() }));
}
