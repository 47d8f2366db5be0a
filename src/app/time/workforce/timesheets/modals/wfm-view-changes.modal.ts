import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { TranslocoPipe } from '@jsverse/transloco';
import { Store } from '@ngrx/store';
import { toDay } from '../../../../core/dates/date-format';
import { CalendarDay } from '../../../../core/dates/time-kinds';
import { FilterBarComponent } from '../../../../ui-kit/chip-bar/filter-bar.component';
import { FiltersService } from '../../../../ui-kit/filters/filters.service';
import { ListPlaceholderComponent } from '../../../../ui-kit/list/list-placeholder.component';
import { PageAction } from '../../../../ui-kit/page-action/page-action';
import { RowComponent } from '../../../../ui-kit/rows/row.component';
import { RowsComponent } from '../../../../ui-kit/rows/rows.component';
import { SectionHeadingComponent } from '../../../../ui-kit/section/section-heading.component';
import { SheetComponent } from '../../../../ui-kit/sheet/sheet.component';
import { OrvoProgressCircular } from '../../../../../ds/orvo-progress-circular';
import { WfmTimesheetEditHistoryFilter } from '../core/timesheet-filters';
import { TimesheetModals } from '../core/timesheet-modals.service';
import { timesheetActions } from '../core/timesheet.actions';
import { TimesheetChange, timesheetHistoryId } from '../core/timesheet.records';
import * as select from '../core/timesheet.selectors';
import { WfmDurationDisplayOption } from '../../shared/domain/timesheets';
import { TimesheetsApiService } from '../timesheets-api.service';
import { ChangeContext, TimesheetChangeTexts } from './change-texts';

type ChangedField = TimesheetChange['changes'][number];

/** Who has changed what on a period, by the day on which it was done. */
@Component({
  selector: 'wfm-view-changes',
  imports: [
    FilterBarComponent,
    ListPlaceholderComponent,
    OrvoProgressCircular,
    RowComponent,
    RowsComponent,
    SectionHeadingComponent,
    SheetComponent,
    TranslocoPipe,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page' },
  providers: [TimesheetChangeTexts],
  template: `
    <pxa-sheet
      data-automation="wfm-view-changes-title"
      [sheetTitle]="'wfm.ta.domain.timesheet.ribbon.viewChanges' | transloco"
      [actions]="actions"
    >
      @if (showFilterBar()) {
        <pxa-filter-bar [filterGroup]="filterGroup" />
      }
      @if (id() && !histories()) {
        @if (error()) {
          <pxa-list-placeholder showRetry [error]="error()" (retry)="load()" />
        } @else {
          <orvo-progress-circular
            size="small"
            indeterminate
            data-automation="spinner"
            [description]="'mobile.common.loading' | transloco"
          />
        }
      } @else {
        @for (group of histories(); track group.date) {
          <pxa-section-heading data-automation="changes-history-header" [label]="texts.getHeaderDate(group.date)" />
          <ul pxaRows data-automation="wfm-view-changes-history-card">
            @for (row of group.rows; track $index) {
              <li>
                <button
                  pxaRow
                  type="button"
                  data-automation="change-item-detail"
                  (click)="openViewChangeDetailModal(row.change, row.entry)"
                >
                  {{ texts.getFieldName(row.change, context()) }}
                  <span rowValue>{{ texts.getDay(row.entry.date) }}</span>
                  <span rowLine>{{ texts.getTimeEntryDetail(row.entry, context()) }}</span>
                  <span rowLine>{{ texts.getEditChangeType(row.entry.type) }}</span>
                </button>
              </li>
            }
          </ul>
        } @empty {
          <pxa-list-placeholder kind="empty" data-automation="no-records">{{
            'wfm.ta.page.employee.timesheet.summary.noDataAvailable' | transloco
          }}</pxa-list-placeholder>
        }
      }
    </pxa-sheet>
  `,
  styles: `
    orvo-progress-circular {
      display: block;
      width: fit-content;
      margin: var(--orvo_sys_space_xl) auto;
    }
  `,
})
export class WfmViewChangesModal {
  private readonly store = inject(Store);
  private readonly filters = inject(FiltersService);
  private readonly modals = inject(TimesheetModals);
  private readonly api = inject(TimesheetsApiService);
  protected readonly texts = inject(TimesheetChangeTexts);
  protected readonly filterGroup = inject(WfmTimesheetEditHistoryFilter);

  readonly startDate = input<CalendarDay | null>();
  readonly endDate = input<CalendarDay | null>();
  readonly durationTimeFormatDisplayOption = input<WfmDurationDisplayOption>();

  protected readonly actions: readonly PageAction[] = [
    {
      icon: 'filter-sharp',
      description: { translationKey: 'mobile.filter.filters' },
      isPrimary: true,
      daKey: 'wfm-view-changes-filter-button',
      handler: () => this.showFilters(),
    },
  ];

  private readonly timesheetConfig = this.store.selectSignal(select.getWfmEmployeeTimesheetConfigGroup);
  private readonly allLaborMetrics = toSignal(this.api.getAllLaborMetrics(), { initialValue: [] });
  protected readonly context = computed((): ChangeContext => ({
    timesheetConfig: this.timesheetConfig(),
    durationTimeFormatDisplayOption: this.durationTimeFormatDisplayOption(),
    allLaborMetrics: this.allLaborMetrics(),
  }));

  protected readonly showFilterBar = this.store.selectSignal(select.showFilterBarOnViewChangesPage);
  private readonly filterValues = this.store.selectSignal(select.getTimesheetViewChangesFilters);
  protected readonly error = this.store.selectSignal(select.getTimesheetHistoryError);
  private readonly subject = this.store.selectSignal(select.getWfmTimesheetSubject);
  protected readonly id = computed(() => {
    const [startDate, endDate] = [this.startDate(), this.endDate()];
    return startDate && endDate ? timesheetHistoryId(startDate, endDate) : null;
  });
  private readonly entries = computed(() => {
    const id = this.id();
    return id ? this.store.selectSignal(select.getCurrentTimesheetHistoryItemsById({ id }))() : undefined;
  });

  /** Nothing until they are there. A day keeps its heading when the filters leave nothing below it. */
  protected readonly histories = computed(() => {
    const entries = this.entries()?.filter(Boolean);
    if (!entries) return undefined;
    const dateOf = ({ currentEdit }: TimesheetChange) => toDay(currentEdit.createdTimestamp);
    const rowsOf = (date: CalendarDay) =>
      entries
        .filter((entry) => dateOf(entry) === date)
        .flatMap((entry) => entry.changes.map((change) => ({ change, entry })))
        .filter(({ change, entry }) => this.displayCurrentItem(change, entry));
    return [...new Set(entries.map(dateOf))].flatMap((date) => (date ? [{ date, rows: rowsOf(date) }] : []));
  });

  private displayCurrentItem({ fieldName }: ChangedField, { type, currentEdit }: TimesheetChange): boolean {
    const { changeType, updatedBy, fields } = this.filterValues();
    return (
      (!changeType || changeType === type) &&
      (!updatedBy || updatedBy === currentEdit.createdBy) &&
      (!fields || fields === fieldName)
    );
  }

  private showFilters(): void {
    void this.filters.show(this.filterGroup);
  }

  protected load(): void {
    const [startDate, endDate, isManager] = [this.startDate(), this.endDate(), !!this.subject()];
    if (!startDate || !endDate) return;
    this.store.dispatch(timesheetActions.wfmApiLoadTimesheetChanges({ payload: { startDate, endDate, isManager } }));
    this.api.WfmApiLoadAllLaborMetrics();
  }

  protected openViewChangeDetailModal(change: ChangedField, entry: TimesheetChange): void {
    const details = this.texts.getDetails(change, entry, this.context());
    void this.modals.open(async () => {
      const { WfmViewChangeDetailModal } = await import('./wfm-view-change-detail.modal');
      return { component: WfmViewChangeDetailModal, componentProps: { details } };
    });
  }
}
