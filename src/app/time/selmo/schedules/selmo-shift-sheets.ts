import { ChangeDetectionStrategy, Component, Directive, computed, inject, input } from '@angular/core';
import { IonCard } from '@ionic/angular/ion-card';
import { formatDate } from '../../../core/dates/date-format';
import { activeLanguage } from '../../../core/text/active-language';
import { ShownTexts } from '../../../core/text/shown-texts';
import { UiKitSharedModule } from '../../../ui-kit/ui-kit.module';
import { ValueRow } from '../../../ui-kit/value-rows/value-rows.component';
import { SelmoTimeRangePipe } from '../shared/selmo-time';
import { SelmoEmployeeSchedule, SelmoShift, SelmoWallTime } from './selmo-schedule.model';
import { scheduleRights } from './selmo-schedule-rights';
import { wallDayOf } from './selmo-shift';

/** Times, and what is done then. */
interface ShiftPart {
  readonly time: string;
  readonly rows: readonly ValueRow[];
}

@Component({
  selector: 'selmo-shift-parts',
  imports: [IonCard, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @for (part of parts(); track $index) {
      <pxa-section>
        @if (part.time) {
          <pxa-section-heading [label]="part.time" />
        }
        @if (part.rows.length > 0) {
          <ion-card><pxa-value-rows [rows]="part.rows" /></ion-card>
        }
      </pxa-section>
    }
  `,
})
export class SelmoShiftPartsComponent {
  readonly parts = input.required<readonly ShiftPart[]>();
}

@Directive()
abstract class ShiftSheet {
  protected readonly rights = scheduleRights();
  private readonly texts = inject(ShownTexts);
  private readonly timeRange = inject(SelmoTimeRangePipe);
  private readonly language = activeLanguage();

  protected dateOf(workDate: SelmoWallTime | undefined): string {
    return formatDate(wallDayOf(workDate), this.language(), 'EEE, MMM d, y');
  }
  protected timeOf(shift: Pick<SelmoShift, 'startTime' | 'endTime'>): string {
    return this.timeRange.transform(shift);
  }

  /** The fields that the user may see, also the empty ones. `tab` is the part of the form to which their names belong. */
  protected rowsOf(
    tab: string,
    values: Readonly<Record<string, string | null | undefined>>,
    elementOf = (name: string) => `FIELD_MYSCHEDULE_TAB_${tab}_${name}`,
  ): ValueRow[] {
    return Object.entries(values)
      .filter(([name]) => elementOf(name) in this.rights())
      .map(([name, value]) => ({
        label: this.texts.translate(
          `selmo.form.mob_schedule.field_myschedule_tab_${tab.toLowerCase()}_${name.toLowerCase()}`,
        ),
        value: value || '–',
      }));
  }
}

/** What a shift is booked to, part by part. */
@Component({
  selector: 'selmo-schedule-details-dialog',
  imports: [SelmoShiftPartsComponent, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-sheet [sheetTitle]="dateOf(schedule().workDate)"><selmo-shift-parts [parts]="parts()" /></pxa-sheet>
  `,
})
export class SelmoScheduleDetailsDialogComponent extends ShiftSheet {
  readonly schedule = input.required<SelmoShift>();
  protected readonly parts = computed((): readonly ShiftPart[] =>
    (this.schedule().details ?? []).map((detail) => ({
      time: this.timeOf(detail),
      rows: this.rowsOf('MYSCHEDULE', {
        JOB: detail.job?.locName,
        TEAM: detail.team?.locName,
        DEPARTMENT: detail.dept?.locName,
        PROJECT: detail.project?.locName,
        DOCKET: detail.docket?.locName,
        ACTIVITY: detail.activity?.locName,
      }),
    })),
  );
}

const COWORKERS = 'COWORKERS_SCHEDULES';
/** One employee's day. Managers see the times of their people in any case, coworkers what they may. */
@Component({
  selector: 'selmo-day-schedule-modal',
  imports: [SelmoShiftPartsComponent, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-sheet
      [sheetTitle]="empSchedule().fullName || ('selmo.mob_my_schedule' | transloco)"
      [subtitle]="isSeen('DATE') ? titleDate() : null"
    >
      <selmo-shift-parts [parts]="parts()" />
    </pxa-sheet>
  `,
})
export class SelmoDayScheduleModal extends ShiftSheet {
  readonly empSchedule = input.required<SelmoEmployeeSchedule>();
  readonly isCoWorkerView = input(false);
  protected readonly titleDate = computed(() => this.dateOf(this.empSchedule().schedules?.[0]?.workDate));
  protected readonly parts = computed((): readonly ShiftPart[] =>
    (this.empSchedule().schedules ?? []).map((shift) => ({
      time: this.isSeen('TIME') ? this.timeOf(shift) : '',
      rows: this.rowsOf(
        COWORKERS,
        {
          JOB: shift.job,
          TEAM: shift.team,
          DEPARTMENT: shift.department,
          PROJECT: shift.project,
          DOCKET: shift.docket,
        },
        this.isCoWorkerView() ? undefined : (name) => `FIELD_TEAMSCHEDULE_${name}`,
      ),
    })),
  );

  protected isSeen(element: 'DATE' | 'TIME'): boolean {
    return !this.isCoWorkerView() || `FIELD_MYSCHEDULE_TAB_${COWORKERS}_${element}` in this.rights();
  }
}
