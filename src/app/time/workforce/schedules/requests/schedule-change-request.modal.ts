import { ChangeDetectionStrategy, Component, computed, effect, inject, untracked } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { Store } from '@ngrx/store';
import { FieldMessages } from '../../../../ui-kit/forms/field-messages';
import { FormMessages } from '../../../../ui-kit/forms/nested-form.directive';
import { oneOf } from '../../../../ui-kit/selector/fixed-options';
import { UiKitSharedModule } from '../../../../ui-kit/ui-kit.module';
import { getCurrentSchedPersona } from '../../shared/personas.state';
import { TimeAttendanceFormat } from '../../shared/time-attendance-format';
import { WfmShiftChangeTypeOption } from '../schedules';
import {
  getCurrentScheduleTeamId,
  getCurrentScheduleTeamTimezone,
  getEmployeeScheduleTeamConfiguration,
  getShiftSwapManagerApprovalRequired,
  getWfmEmployeeScheduleFilters,
} from '../employee-schedule.state';
import { toScheduleDay } from '../schedule-dates';
import { ScheduleDayPart } from '../schedule.records';
import { shiftRequestActions as actions } from '../shift-request.actions';
import { ShiftRequestType } from '../shift-request.records';
import { getMyAvailableShifts, getShiftRequestFormFailures } from '../shift-requests.state';
import { WfmCoworkerFieldsComponent } from './coworker-fields.component';
import { coworkerFields } from './shift-change';
import { chooseOne } from './shift-options';
import { ShiftRequestForm } from './shift-request-form.service';

const MY_SHIFT = 'wfm.sched.page.request.scheduleChange.fillIn.selectShift';
const CHANGE_TYPE = 'wfm.sched.page.request.scheduleChange.changeType';

/** Asks to give away or to swap one of the employee's shifts of the week. */
@Component({
  selector: 'wfm-schedule-change-request',
  imports: [UiKitSharedModule, WfmCoworkerFieldsComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  providers: [ShiftRequestForm],
  template: `
    <pxa-form
      [title]="'wfm.sched.controls.form.action.requestChange' | transloco"
      [disableSubmit]="!shifts()?.length"
      [saving]="request.change.isSaving()"
    >
      @if (needsManager()) {
        <orvo-banner type="information" inline isOpen data-automation="manager-approval">{{
          'wfm.sched.page.request.scheduleChange.managerApprovalRequired' | transloco
        }}</orvo-banner>
      }
      @if (failures().mySchedule; as error) {
        <pxa-list-placeholder showRetry [error]="error" (retry)="loadShifts()" />
      } @else if (!shifts()) {
        <pxa-list-spinner />
      } @else if (!shifts()?.length) {
        <pxa-list-placeholder kind="empty">{{
          'wfm.sched.page.request.scheduleChange.noShiftsLeft' | transloco
        }}</pxa-list-placeholder>
      } @else {
        <form nestedForm novalidate [formGroup]="form" [messages]="messages()" (ngSubmit)="submitRequest()">
          <pxa-form-item [wrapInItem]="false">
            <pxa-select
              formControlName="myShift"
              required
              data-automation="my-shift"
              [label]="myShiftLabel | transloco"
              [placeholder]="'wfm.sched.controls.form.action.select' | transloco"
              [config]="getShiftSelectorConfig()"
            />
          </pxa-form-item>
          <pxa-form-item [wrapInItem]="false">
            <pxa-select
              formControlName="changeType"
              required
              data-automation="change-type"
              [label]="changeTypeLabel | transloco"
              [placeholder]="'wfm.sched.controls.form.action.select' | transloco"
              [config]="changeTypes()"
            />
          </pxa-form-item>
          <wfm-coworker-fields
            [fields]="form.controls.coworker"
            [requestType]="changeType() || null"
            [shiftId]="myShift()?.id ?? null"
            [teamId]="teamId()"
          />
        </form>
      }
    </pxa-form>
  `,
  styles: `
    :host {
      display: contents;
    }
    form {
      display: grid;
      gap: 20px;
    }
    orvo-banner {
      display: block;
      margin-bottom: 20px;
    }
  `,
})
export class WfmScheduleChangeRequestModal {
  private readonly store = inject(Store);
  private readonly format = inject(TimeAttendanceFormat);
  private readonly say = inject(FieldMessages);
  protected readonly request = inject(ShiftRequestForm);

  protected readonly myShiftLabel = MY_SHIFT;
  protected readonly changeTypeLabel = CHANGE_TYPE;
  protected readonly form = new FormGroup({
    myShift: new FormControl<ScheduleDayPart | null>(null, Validators.required),
    changeType: new FormControl<ShiftRequestType | ''>('', { nonNullable: true, validators: Validators.required }),
    coworker: coworkerFields(),
  });
  protected readonly messages = computed((): FormMessages => ({
    myShift: this.say.of(MY_SHIFT),
    changeType: this.say.of(CHANGE_TYPE),
    ...this.request.coworkerMessages('coworker.'),
  }));
  protected readonly myShift = toSignal(this.form.controls.myShift.valueChanges);
  protected readonly changeType = toSignal(this.form.controls.changeType.valueChanges);

  protected readonly shifts = this.store.selectSignal(getMyAvailableShifts);
  protected readonly failures = this.store.selectSignal(getShiftRequestFormFailures);
  protected readonly needsManager = this.store.selectSignal(getShiftSwapManagerApprovalRequired);
  protected readonly teamId = this.store.selectSignal(getCurrentScheduleTeamId);
  private readonly timeZone = this.store.selectSignal(getCurrentScheduleTeamTimezone);
  private readonly configuration = this.store.selectSignal(getEmployeeScheduleTeamConfiguration);
  private readonly persona = this.store.selectSignal(getCurrentSchedPersona);
  private readonly filters = this.store.selectSignal(getWfmEmployeeScheduleFilters);

  protected readonly getShiftSelectorConfig = computed(() => {
    const timeZone = this.timeZone() ?? undefined;
    return chooseOne(
      'wfm.sched.mobile.page.request.list.shiftGiven',
      'wfm.sched.page.request.shift.searchForShift',
      this.store.select(getMyAvailableShifts),
      ({ startTime, endTime }) => this.format.formatDateTime(startTime, endTime, timeZone),
    );
  });
  protected readonly changeTypes = computed(() => {
    const { FILL_IN, SWAP, GIVE_TO_UNASSIGNED } = WfmShiftChangeTypeOption;
    const canGiveUp = this.configuration()?.employeeGiveawayShiftToUnassignedEnabled;
    return oneOf(
      CHANGE_TYPE,
      [FILL_IN, SWAP, ...(canGiveUp ? [GIVE_TO_UNASSIGNED] : [])].map(({ value, label: translationKey }) => ({
        value,
        label: { translationKey },
      })),
    );
  });

  constructor() {
    effect(() => {
      this.teamId();
      this.persona();
      this.filters();
      untracked(() => this.loadShifts());
    });
  }

  protected loadShifts(): void {
    const [personaId, teamId, { startDate, endDate }] = [this.persona()?.id, this.teamId(), this.filters()];
    if (!personaId || !teamId || !startDate || !endDate) return;
    const days = { startDate: toScheduleDay(startDate), endDate: toScheduleDay(endDate) };
    this.store.dispatch(actions.loadShiftSwapMySchedule({ payload: { personaId, teamId, ...days } }));
  }

  protected submitRequest(): void {
    const { myShift, changeType } = this.form.getRawValue();
    const teamId = this.teamId();
    if (this.form.invalid || !myShift || !changeType || !teamId) return;
    this.request.submit({ requestType: changeType, shiftId: myShift.id, teamId }, this.form.controls.coworker);
  }
}
