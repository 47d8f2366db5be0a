import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { Store } from '@ngrx/store';
import { formatDate } from '../../../core/dates/date-format';
import { CalendarDay } from '../../../core/dates/time-kinds';
import { activeLanguage } from '../../../core/text/active-language';
import { SheetComponent } from '../../../ui-kit/sheet/sheet.component';
import { getEmployeeScheduleTeamConfiguration } from './employee-schedule.state';
import { ScheduleDayPart } from './schedule.records';
import { ShiftFactsComponent } from './shift-facts.component';

/** A coworker's shift, to be read only. */
@Component({
  selector: 'wfm-view-shift-only',
  imports: [SheetComponent, ShiftFactsComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-sheet [sheetTitle]="preferredName() + ' - ' + formatShiftDate(shiftDate())">
      <wfm-shift-facts [shift]="shift()" [day]="shiftDate()" [displayType]="displayType()" />
    </pxa-sheet>
  `,
  styles: `
    :host {
      display: contents;
    }
  `,
})
export class WfmViewShiftOnlyModal {
  private readonly language = activeLanguage();
  private readonly configuration = inject(Store).selectSignal(getEmployeeScheduleTeamConfiguration);

  readonly shift = input<Pick<ScheduleDayPart, 'startTime' | 'endTime' | 'inCharge' | 'note' | 'lmMap'>>();
  readonly shiftDate = input.required<CalendarDay>();
  readonly preferredName = input('');

  protected readonly displayType = computed(() => this.configuration()?.laborMetricDisplay);

  protected formatShiftDate(day: CalendarDay): string {
    return formatDate(day, this.language(), 'MMM d');
  }
}
