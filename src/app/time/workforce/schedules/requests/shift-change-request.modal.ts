import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { Store } from '@ngrx/store';
import { UiKitSharedModule } from '../../../../ui-kit/ui-kit.module';
import { TimeAttendanceFormat } from '../../shared/time-attendance-format';
import { WfmShiftChangeTypeOption } from '../schedules';
import {
  getCurrentScheduleTeamTimezone,
  getEmployeeScheduleTeamConfiguration,
  getShiftSwapManagerApprovalRequired,
} from '../employee-schedule.state';
import { ScheduleDayPart } from '../schedule.records';
import { ShiftRequestType } from '../shift-request.records';
import { WfmCoworkerFieldsComponent } from './coworker-fields.component';
import { coworkerFields } from './shift-change';
import { ShiftRequestForm } from './shift-request-form.service';

/** Asks to give away or to swap the shift that the employee is looking at. */
@Component({
  selector: 'wfm-shift-change-request',
  imports: [UiKitSharedModule, WfmCoworkerFieldsComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  providers: [ShiftRequestForm],
  template: `
    <pxa-form [title]="'wfm.sched.controls.form.action.requestChange' | transloco" [saving]="request.change.isSaving()">
      @if (needsManager()) {
        <orvo-banner type="information" inline isOpen data-automation="manager-approval">{{
          'wfm.sched.page.request.scheduleChange.managerApprovalRequired' | transloco
        }}</orvo-banner>
      }
      <ul pxaRows>
        <li>
          <div pxaRow data-automation="request-type">{{ typeKey() | transloco }}</div>
        </li>
        <li>
          <div pxaRow>
            {{ getShiftDate() }}
            <span rowLine>{{ 'wfm.sched.domain.date.title' | transloco }}</span>
          </div>
        </li>
        @if (displayType() && timeZone()) {
          <li>
            <div pxaRow data-automation="shift-time">
              {{ time() }}
              <span rowLine>{{ getLaborMetrics() }}</span>
            </div>
          </li>
        }
      </ul>
      <form nestedForm novalidate [formGroup]="fields" [messages]="messages()" (ngSubmit)="submitRequest()">
        <wfm-coworker-fields
          [fields]="fields"
          [requestType]="requestType()"
          [shiftId]="shift().id"
          [teamId]="teamId()"
        />
      </form>
    </pxa-form>
  `,
  styles: `
    :host {
      display: contents;
    }
    ul {
      margin: var(--orvo_sys_space_m) 0 20px;
    }
  `,
})
export class WfmShiftChangeRequestModal {
  private readonly store = inject(Store);
  private readonly format = inject(TimeAttendanceFormat);
  protected readonly request = inject(ShiftRequestForm);

  readonly requestType = input.required<ShiftRequestType>();
  readonly shift = input.required<ScheduleDayPart>();
  readonly teamId = input.required<string>();

  protected readonly fields = coworkerFields();
  protected readonly messages = computed(() => this.request.coworkerMessages());
  protected readonly needsManager = this.store.selectSignal(getShiftSwapManagerApprovalRequired);
  protected readonly timeZone = this.store.selectSignal(getCurrentScheduleTeamTimezone);
  private readonly configuration = this.store.selectSignal(getEmployeeScheduleTeamConfiguration);
  protected readonly displayType = computed(() => this.configuration()?.laborMetricDisplay);
  protected readonly typeKey = computed(() => WfmShiftChangeTypeOption[this.requestType()].label);
  protected readonly getShiftDate = computed(() =>
    this.format.getDayDate(this.shift().startTime, this.timeZone() ?? undefined),
  );
  protected readonly time = computed(() => {
    const { startTime, endTime } = this.shift();
    return this.format.formatTime(startTime, endTime, this.timeZone() ?? undefined);
  });
  protected readonly getLaborMetrics = computed(() =>
    Object.values(this.shift().lmMap)
      .map((choice) => this.format.laborMetricDisplayFilter(choice, this.displayType()))
      .join(', '),
  );

  protected submitRequest(): void {
    if (this.fields.invalid) return;
    const [requestType, shiftId, teamId] = [this.requestType(), this.shift().id, this.teamId()];
    this.request.submit({ requestType, shiftId, teamId }, this.fields);
  }
}
