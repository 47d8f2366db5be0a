import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup } from '@angular/forms';
import { Store } from '@ngrx/store';
import { formatDate } from '../../../../core/dates/date-format';
import { activeLanguage } from '../../../../core/text/active-language';
import { ShownTexts } from '../../../../core/text/shown-texts';
import { oneOf } from '../../../../ui-kit/selector/fixed-options';
import { UiKitSharedModule } from '../../../../ui-kit/ui-kit.module';
import { keptDay } from '../core/kept-day';
import { ScheduleRequest, timesheetActions } from '../core/timesheet.actions';
import { CompanyShift } from '../core/timesheet.records';
import { getWfmTimesheetShifts } from '../core/timesheet.selectors';
import { timeOfDay } from '../domain/day-texts';
import { hoursOn } from '../domain/time-entry';
import { TimesheetsApiService } from '../timesheets-api.service';
import { formChange } from '../../../../core/changes/form-change';
import { endOf, noLengthMessage } from './span-end';
import { FormMessages } from '../../../../ui-kit/forms/nested-form.directive';

const UPDATE = 'wfm.ta.page.manager.timesheet.scheduledShiftModal.update';

type AvailableShift = Partial<CompanyShift> & { readonly name: string };
/** In place of one of the company's shifts. */
const CUSTOM: AvailableShift = { name: 'Custom' };
const NONE: AvailableShift = { name: 'None' };

/** A manager gives the open day another shift. */
@Component({
  selector: 'wfm-schedule-shift',
  imports: [UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-form
      [saving]="change.isSaving()"
      submitLabel="wfm.ta.controls.form.action.save"
      [title]="title()"
      [hideSubmitButton]="!schedule()"
    >
      @if (scheduledShift(); as hours) {
        <dl data-automation="current-shift">
          <dt>{{ title() }}</dt>
          <dd>{{ hours }}</dd>
        </dl>
      }
      <form nestedForm novalidate [formGroup]="form" [messages]="messages()" (ngSubmit)="save()">
        <ng-container *pxaLoaded="shifts(); retry: load; let _">
          <pxa-form-item>
            <pxa-select
              formControlName="selectedShift"
              [label]="update | transloco"
              [placeholder]="select | transloco"
              [config]="availableShifts()"
            />
          </pxa-form-item>
          @if (selectedShift() === custom) {
            <pxa-form-row>
              <pxa-form-item [wrapInItem]="false">
                <pxa-datetime-picker
                  formControlName="customStartTime"
                  presentation="time"
                  hideIcon
                  [label]="labels.start | transloco"
                  [placeholder]="select | transloco"
                  [displayTimezone]="timeZone()"
                />
              </pxa-form-item>
              <pxa-form-item [wrapInItem]="false">
                <pxa-datetime-picker
                  formControlName="customEndTime"
                  presentation="time"
                  hideIcon
                  [label]="labels.end | transloco"
                  [placeholder]="select | transloco"
                  [displayTimezone]="timeZone()"
                />
              </pxa-form-item>
            </pxa-form-row>
          } @else if (fixedTimes().length) {
            <dl class="times">
              @for (time of fixedTimes(); track time.label) {
                <div>
                  <dt>{{ time.label | transloco }}</dt>
                  <dd>{{ time.value }}</dd>
                </div>
              }
            </dl>
          }
        </ng-container>
      </form>
    </pxa-form>
  `,
  styles: `
    :host {
      display: contents;
    }
    form {
      display: grid;
      gap: 20px;
      margin-top: var(--orvo_sys_space_l);
    }
    dl,
    dd {
      margin: 0;
    }
    dt {
      color: var(--orvo_sys_color_text_midEmphasis_onLight);
      font: var(--orvo_sys_type_label);
    }
    dd {
      font: var(--orvo_sys_type_row);
      font-variant-numeric: tabular-nums;
    }
    .times {
      display: grid;
      grid-template-columns: 1fr 1fr;
    }
  `,
})
export class WfmScheduleShiftModal {
  private readonly store = inject(Store);
  protected readonly change = formChange();
  private readonly texts = inject(ShownTexts);
  private readonly api = inject(TimesheetsApiService);
  private readonly language = activeLanguage();

  protected readonly labels = { start: 'wfm.ta.domain.shift.startTime', end: 'wfm.ta.domain.shift.endTime' } as const;
  protected readonly update = UPDATE;
  protected readonly select = 'wfm.ta.controls.form.action.select';
  protected readonly custom = CUSTOM;

  private readonly day = keptDay();
  protected readonly timeZone = computed(() => this.day()?.timeZone);
  protected readonly shifts = this.store.selectSignal(getWfmTimesheetShifts);
  private readonly dateDisplay = computed(() => formatDate(this.day()?.date, this.language(), 'materialDate'));
  protected readonly title = computed(() =>
    this.texts.translate('wfm.ta.page.employee.timesheet.day.scheduledShiftTitle', { date: this.dateDisplay() }),
  );
  protected readonly scheduledShift = computed(() => {
    const { scheduleStartTime: start, scheduleEndTime: end } = this.day()?.parts[0] ?? {};
    return start && end ? this.api.formatTime(start, end, this.timeZone()) : '';
  });

  private readonly customStartTime = new FormControl<string | null>(null);
  protected readonly form = new FormGroup({
    selectedShift: new FormControl<AvailableShift | null>(null),
    customStartTime: this.customStartTime,
    customEndTime: endOf(this.customStartTime, this.day),
  });
  private readonly noLength = noLengthMessage();
  protected readonly messages = computed((): FormMessages => ({ customEndTime: this.noLength() }));
  private readonly chosen = toSignal(this.form.valueChanges);
  protected readonly selectedShift = computed(() => this.chosen()?.selectedShift);

  protected readonly availableShifts = computed(() => {
    const custom = 'wfm.ta.page.manager.timesheet.scheduledShiftModal.custom';
    const none = 'wfm.ta.page.manager.timesheet.scheduledShiftModal.none';
    return oneOf(UPDATE, [
      ...(this.shifts().value ?? []).map((value) => ({ value, label: { value: value.name } })),
      { value: CUSTOM, label: { translationKey: custom } },
      ...(this.scheduledShift() ? [{ value: NONE, label: { translationKey: none } }] : []),
    ]);
  });
  protected readonly fixedTimes = computed(() => {
    const { startTime, endTime } = this.selectedShift() ?? {};
    return [
      { label: this.labels.start, value: startTime },
      { label: this.labels.end, value: endTime },
    ].flatMap(({ label, value }) => (value ? [{ label, value: timeOfDay(value, this.language()) }] : []));
  });

  /** Nothing while something is missing. */
  protected readonly schedule = computed((): ScheduleRequest | null => {
    const [day, shift, { customStartTime, customEndTime }] = [this.day(), this.selectedShift(), this.chosen() ?? {}];
    if (!day || !shift || (shift === CUSTOM && this.form.controls.customEndTime.invalid)) return null;
    const { date, timeZone } = day;
    if (shift === NONE) return { date };
    const [start, end] = shift === CUSTOM ? [customStartTime, customEndTime] : [shift.startTime, shift.endTime];
    const hours = hoursOn(date, start ?? null, end ?? null, timeZone);
    return hours && { date, ...(shift.id && { shiftId: shift.id }), ...hours };
  });

  constructor() {
    this.load();
  }
  protected readonly load = (): void => this.store.dispatch(timesheetActions.wfmApiLoadShifts());

  protected save(): void {
    const schedule = this.schedule();
    if (!schedule) return;
    this.change.dispatch(timesheetActions.wfmApiUpdateSchedule({ payload: { schedule } }));
  }
}
