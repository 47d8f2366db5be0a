import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { Store } from '@ngrx/store';
import { PageAction } from '../../../../ui-kit/page-action/page-action';
import { RowComponent } from '../../../../ui-kit/rows/row.component';
import { RowsComponent } from '../../../../ui-kit/rows/rows.component';
import { SectionHeadingComponent } from '../../../../ui-kit/section/section-heading.component';
import { SectionComponent } from '../../../../ui-kit/section/section.component';
import * as selectors from '../core/timesheet-day.selectors';
import { TimeEdit } from '../core/timesheet.records';
import { getLaborMetricSettings } from '../core/timesheet.selectors';
import { TimesheetDayView } from './day-view.service';
import { TimesheetEntryTexts } from './entry-texts';

interface Kind {
  readonly label: string;
  readonly actions: readonly PageAction[];
  readonly rows: readonly { readonly edit: TimeEdit; readonly amount: string; readonly booked: string }[];
}

/** What was entered for a day: time, amounts of money and numbers, each kind by itself. */
@Component({
  selector: 'wfm-day-entries',
  imports: [RowComponent, RowsComponent, SectionComponent, SectionHeadingComponent, TranslocoPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @for (kind of kinds(); track kind.label) {
      <pxa-section>
        <pxa-section-heading [label]="kind.label | transloco" [actions]="kind.actions" />
        <ul pxaRows>
          @for (row of kind.rows; track row.edit.id) {
            <li>
              <button pxaRow type="button" data-automation="timesheet-entry" (click)="view.viewTimeDetails(row.edit)">
                {{ row.amount }} <span rowLine>{{ row.booked }}</span>
              </button>
            </li>
          }
        </ul>
      </pxa-section>
    }
  `,
})
export class WfmDayEntriesComponent {
  private readonly store = inject(Store);
  private readonly entryTexts = inject(TimesheetEntryTexts);
  protected readonly view = inject(TimesheetDayView);

  private readonly orderedLaborMetrics = this.store.selectSignal(getLaborMetricSettings);
  private readonly timeEdits = this.store.selectSignal(selectors.getWfmCurrentDayDurationHourlyEdits);
  private readonly currencyEdits = this.store.selectSignal(selectors.getWfmCurrentDayCurrencyEdits);
  private readonly numericEdits = this.store.selectSignal(selectors.getWfmCurrentDayNumericEdits);

  /** Only those of which there is something. */
  protected readonly kinds = computed((): readonly Kind[] => {
    const addTime = 'wfm.ta.page.employee.timesheet.day.addTime';
    const addAmount = 'wfm.ta.page.employee.timesheet.day.addAmount';
    const kinds = [
      ['wfm.ta.page.employee.timesheet.day.timeEntry', addTime, this.timeEdits()],
      ['wfm.ta.page.employee.timesheet.day.currencyEntry', addAmount, this.currencyEdits()],
      ['wfm.ta.page.employee.timesheet.day.numericEntry', addAmount, this.numericEdits()],
    ] as const;
    return kinds.flatMap(([label, add, edits]) => {
      const rows = (edits ?? []).map((edit) => ({
        edit,
        amount: this.entryTexts.getAmount(edit, this.view.context()),
        booked: this.getEntrySubLabel(edit),
      }));
      return rows.length > 0
        ? [{ label, actions: this.view.displayAddTimeButton() ? [this.toAction(add)] : [], rows }]
        : [];
    });
  });

  private getEntrySubLabel(edit: TimeEdit): string {
    return this.entryTexts.getEntrySubLabel(edit, this.orderedLaborMetrics(), this.view.timesheetConfigGroup());
  }
  private toAction(translationKey: string): PageAction {
    return { label: { translationKey }, isPrimary: true, handler: () => this.view.addTime() };
  }
}
