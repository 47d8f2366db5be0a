import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { IonCard } from '@ionic/angular/ion-card';
import { TranslocoPipe } from '@jsverse/transloco';
import { Store } from '@ngrx/store';
import { AlertsService } from '../../../../core/overlays/alerts.service';
import { ModalController } from '../../../../core/overlays/modal-controller';
import { activeLanguage } from '../../../../core/text/active-language';
import { ShownTexts } from '../../../../core/text/shown-texts';
import { PageAction } from '../../../../ui-kit/page-action/page-action';
import { SheetComponent } from '../../../../ui-kit/sheet/sheet.component';
import { ValueRow, ValueRowsComponent } from '../../../../ui-kit/value-rows/value-rows.component';
import { ShownLaborMetrics, WfmDisplayLaborMetricsComponent } from '../components/wfm-display-labor-metrics.component';
import { displayAddNoteOnCurrentDay, getWfmCurrentDayItemsToAddNoteFor } from '../core/timesheet-day.selectors';
import { TimesheetModals } from '../core/timesheet-modals.service';
import { timesheetActions } from '../core/timesheet.actions';
import { EmployeeTimesheetConfigGroup, TimeEdit } from '../core/timesheet.records';
import { getWfmEmployeeTimesheetConfigGroup, getWfmTimesheetSubject } from '../core/timesheet.selectors';
import { timeOfDay } from '../domain/day-texts';
import { WfmDurationDisplayOption, WfmTimesheetType } from '../../shared/domain/timesheets';
import { TimesheetEntryTexts } from '../pages/entry-texts';
import { TimesheetsApiService } from '../timesheets-api.service';
import { bookedValueOf } from './booked-labor-metrics';
import { formChange } from '../../../../core/changes/form-change';

/** One entry of a day: how much it is, and what it is booked to. */
@Component({
  selector: 'wfm-view-time',
  imports: [IonCard, SheetComponent, TranslocoPipe, ValueRowsComponent, WfmDisplayLaborMetricsComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page' },
  providers: [TimesheetEntryTexts],
  template: `
    <pxa-sheet
      data-automation="view-time-title"
      [sheetTitle]="'wfm.ta.page.employee.timesheet.day.timeDetails' | transloco"
      [actions]="actions()"
    >
      <ion-card data-automation="wfm-time-entry-detail-list"><pxa-value-rows [rows]="rows()" /></ion-card>
      <wfm-display-labor-metrics
        [lmMap]="laborMetricMap()"
        [laborMetricDisplayType]="rules()?.laborMetricDisplayType"
      />
    </pxa-sheet>
  `,
})
export class WfmViewTimeModal {
  private readonly store = inject(Store);
  private readonly texts = inject(ShownTexts);
  private readonly alerts = inject(AlertsService);
  private readonly modals = inject(ModalController);
  private readonly change = formChange();
  private readonly timesheetModals = inject(TimesheetModals);
  private readonly api = inject(TimesheetsApiService);
  private readonly entryTexts = inject(TimesheetEntryTexts);
  private readonly language = activeLanguage();

  readonly edit = input.required<TimeEdit>();
  readonly timeZone = input<string>();
  readonly displayAddTime = input(false);
  readonly currentDayDate = input<string | null>();
  readonly timesheetConfigGroup = input<EmployeeTimesheetConfigGroup | null>();
  readonly canEdit = input(false);
  readonly durationTimeFormatDisplayOption = input<WfmDurationDisplayOption>();

  /** They may come when the entry is on show already. */
  private readonly knownRules = this.store.selectSignal(getWfmEmployeeTimesheetConfigGroup);
  protected readonly rules = computed(() => this.timesheetConfigGroup() ?? this.knownRules());
  private readonly displayEdit = computed(() => this.canEdit() && this.displayAddTime());
  /** On a time clock's day hours come from punches, but what was typed beside them can be changed. */
  private readonly displayTimeClockTimeCodeEdit = computed(
    () => this.canEdit() && this.rules()?.timesheetType === WfmTimesheetType.TIME_CLOCK,
  );
  private readonly canAddNote = this.store.selectSignal(displayAddNoteOnCurrentDay);
  private readonly noteItems = this.store.selectSignal(getWfmCurrentDayItemsToAddNoteFor);
  /** Whose day it is decides where a note is sent to. */
  private readonly isManager = !!this.store.selectSignal(getWfmTimesheetSubject)();

  protected readonly actions = computed((): readonly PageAction[] => {
    if (!this.displayEdit() && !this.displayTimeClockTimeCodeEdit()) return [];
    const edit = {
      label: { translationKey: 'pellix.Edit' },
      isPrimary: true,
      daKey: 'edit-time-button',
      handler: () => void this.editTime(),
      disabled: this.change.isSaving(),
    };
    const note = {
      label: { translationKey: 'wfm.ta.page.employee.timesheet.notes.addNote' },
      handler: () => void this.addNote(),
      disabled: this.change.isSaving(),
    };
    const remove = {
      label: { translationKey: 'wfm.ta.controls.form.action.delete' },
      isDestructive: true,
      handler: () => void this.deleteTime(),
      disabled: this.change.isSaving(),
    };
    return [edit, ...(this.canAddNote() ? [note] : []), remove];
  });

  private readonly timeCodeLabel = computed(() => {
    const { timeCode } = this.edit();
    return timeCode && this.api.laborMetricDisplayFilter(timeCode, this.rules()?.timeCodeDisplayType);
  });
  /** Nothing that comes to nothing has a row. */
  protected readonly rows = computed((): readonly ValueRow[] => {
    const { startTime, endTime, duration, currency, numeric, timeCode } = this.edit();
    const isAmount = !startTime && !endTime;
    const rows = [
      ['wfm.ta.page.employee.timesheet.day.timeEntry.hourly.startTime', startTime && this.formatTime(startTime)],
      ['wfm.ta.page.employee.timesheet.day.timeEntry.hourly.endTime', endTime && this.formatTime(endTime)],
      ['wfm.ta.domain.time.duration', duration && this.getHoursFromMinutes(duration)],
      [
        'wfm.ta.domain.timeCode.datatype.currency',
        isAmount && currency && this.entryTexts.getAmount({ currency, timeCode }, {}),
      ],
      [
        'wfm.ta.domain.timeCode.datatype.numeric',
        isAmount && numeric && this.entryTexts.getAmount({ numeric, timeCode }, {}),
      ],
      ['wfm.ta.domain.timeCode.entity', this.timeCodeLabel()],
    ] as const;
    return rows.flatMap(([label, value]) => (value ? [{ label: this.texts.translate(label), value }] : []));
  });
  protected readonly laborMetricMap = computed((): ShownLaborMetrics => {
    const settings = this.rules()?.laborMetricSettings ?? [];
    return Object.fromEntries(
      settings.flatMap(({ display, laborMetric }) => {
        const value = display ? bookedValueOf(this.edit(), laborMetric) : null;
        return value === null || value === '' ? [] : [[laborMetric.code, { nameKey: laborMetric.nameKey, value }]];
      }),
    );
  });

  private formatTime(time: string): string {
    return timeOfDay(time, this.language(), this.timeZone());
  }
  private getHoursFromMinutes(minutes: number): string {
    return this.api.getHourMinutesForTotalMinutes(minutes, this.durationTimeFormatDisplayOption());
  }

  private async editTime(): Promise<void> {
    const { id } = this.edit();
    await this.modals.dismiss();
    await this.timesheetModals.openToEdit(
      ({ edits }) => edits.find((one) => one.id === id),
      async (edit) => {
        const { WfmTimeEntryFormComponent } = await import('./wfm-time-entry-form.component');
        return { component: WfmTimeEntryFormComponent, componentProps: { edit }, cssClass: 'lum-form' };
      },
    );
  }

  private async addNote(): Promise<void> {
    const noteItems = this.noteItems();
    const componentProps = {
      noteItems,
      about: noteItems.find(({ timesheetEditUuid }) => timesheetEditUuid === this.edit().id),
      timeZone: this.timeZone(),
      isManager: this.isManager,
      durationTimeFormatDisplayOption: this.durationTimeFormatDisplayOption(),
    };
    await this.modals.dismiss();
    await this.timesheetModals.open(async () => {
      const { WfmAddNoteModal } = await import('./wfm-add-note.modal');
      return { component: WfmAddNoteModal, componentProps, cssClass: 'lum-form' };
    });
  }

  private async deleteTime(): Promise<void> {
    const [{ id: editId }, date] = [this.edit(), this.currentDayDate()];
    const entry = [this.timeCodeLabel(), this.rows()[0]?.value].filter(Boolean).join(', ');
    const isSure = await this.alerts.ask(
      { message: 'wfm.ta.page.employee.timesheet.day.timeEntry.delete.question', values: { entry } },
      { confirm: 'wfm.ta.controls.form.action.delete', cancel: 'pellix.Cancel', isDestructive: true },
    );
    if (!isSure || !date) return;
    const payload = { date, dayPartIndex: 0, editId };
    this.change.dispatch(timesheetActions.wfmApiDeleteTimesheetEdit({ payload }));
  }
}
