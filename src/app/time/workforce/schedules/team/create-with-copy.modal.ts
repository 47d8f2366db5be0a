import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { TranslocoPipe } from '@jsverse/transloco';
import { Store } from '@ngrx/store';
import { parseDay } from '../../../../core/dates/calendar-day';
import { formatDateRange } from '../../../../core/dates/date-format';
import { FeatureFlagDirectory as flag } from '../../../../core/flags/feature-flag-directory';
import { FeatureFlagsService } from '../../../../core/flags/feature-flags.service';
import { activeLanguage } from '../../../../core/text/active-language';
import { FormItemComponent } from '../../../../ui-kit/forms/form-item.component';
import { FormComponent } from '../../../../ui-kit/forms/form.component';
import { oneOf } from '../../../../ui-kit/selector/fixed-options';
import { SelectComponent } from '../../../../ui-kit/selector/select.component';
import { WfmScheduleCopyType } from '../schedules';
import { teamScheduleActions as actions } from '../schedule.actions';
import { ScheduleAvailableForCopy } from '../schedule.records';
import { getSchedulesAvailableForCopy } from '../team-schedule.state';
import { formChange } from '../../../../core/changes/form-change';

const COPY_TYPES = [
  { key: 'wfm.sched.controls.menu.schedule', value: WfmScheduleCopyType.SCHEDULE },
  { key: 'wfm.sched.page.schedule.create.workload', value: WfmScheduleCopyType.WORKLOAD },
  { key: 'wfm.sched.page.schedule.create.workloadSchedule', value: WfmScheduleCopyType.WORKLOAD_SCHEDULE },
] as const;

/** Makes the schedule of the week on show from that of another. */
@Component({
  selector: 'wfm-schedule-create-with-copy',
  imports: [FormComponent, FormItemComponent, ReactiveFormsModule, SelectComponent, TranslocoPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-form
      submitLabel="pellix.Submit"
      [title]="'wfm.sched.page.schedule.create.copy' | transloco"
      [disableSubmit]="!isComplete()"
      [saving]="change.isSaving()"
    >
      <form novalidate [formGroup]="form" (ngSubmit)="createScheduleWithCopy()">
        <pxa-form-item>
          <pxa-select
            formControlName="selectedCopyType"
            data-automation="copy-types"
            [label]="copyTypeLabel | transloco"
            [placeholder]="'wfm.sched.controls.form.action.select' | transloco"
            [config]="copyTypes"
          />
        </pxa-form-item>
        <pxa-form-item>
          <pxa-select
            formControlName="selectedScheduleForCopy"
            data-automation="available-schedules"
            [label]="scheduleLabel | transloco"
            [placeholder]="'wfm.sched.controls.form.action.select' | transloco"
            [config]="schedules()"
          />
        </pxa-form-item>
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
    }
  `,
})
export class WfmScheduleCreateWithCopyComponent {
  private readonly store = inject(Store);
  private readonly language = activeLanguage();
  private readonly PXSEnabled = toSignal(inject(FeatureFlagsService).isOn(flag.WFM_SCHEDULING_PXS_ENABLED));

  protected readonly change = formChange();
  protected readonly copyTypeLabel = 'wfm.sched.page.schedule.create.copyType';
  protected readonly scheduleLabel = 'wfm.sched.page.schedule.create.copiedSchedule';

  readonly form = new FormGroup({
    selectedCopyType: new FormControl<string | null>(null, Validators.required),
    selectedScheduleForCopy: new FormControl<ScheduleAvailableForCopy | null>(null, Validators.required),
  });
  private readonly status = toSignal(this.form.statusChanges, { initialValue: this.form.status });
  protected readonly isComplete = computed(() => this.status() === 'VALID');

  protected readonly copyTypes = oneOf(
    this.copyTypeLabel,
    COPY_TYPES.map(({ key, value }) => ({ value, label: { translationKey: key } })),
  );
  private readonly available = this.store.selectSignal(getSchedulesAvailableForCopy);
  protected readonly schedules = computed(() =>
    oneOf(
      this.scheduleLabel,
      (this.available() ?? []).map((value) => ({ value, label: { value: this.getScheduleDropdownText(value) } })),
    ),
  );

  /** Servers may send a time with the day. */
  protected getScheduleDropdownText({ startDate, endDate }: ScheduleAvailableForCopy): string {
    return formatDateRange(parseDay(startDate), parseDay(endDate), this.language());
  }

  protected createScheduleWithCopy(): void {
    const { selectedCopyType: copyType, selectedScheduleForCopy: schedule } = this.form.value;
    if (!copyType || !schedule) return;
    this.change.dispatch(
      this.PXSEnabled()
        ? actions.copySchedule({ payload: { schedule, copyType } })
        : actions.copyScheduleWithoutPXS({ payload: { scheduleId: schedule.id, copyType } }),
    );
  }
}
