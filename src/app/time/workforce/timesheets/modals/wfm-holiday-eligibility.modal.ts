import { ChangeDetectionStrategy, Component, effect, inject, input, untracked } from '@angular/core';
import { FormControl, FormGroup } from '@angular/forms';
import { Store } from '@ngrx/store';
import { formChange } from '../../../../core/changes/form-change';
import { SwitchFieldComponent } from '../../../../ui-kit/forms/switch-field.component';
import { UiKitSharedModule } from '../../../../ui-kit/ui-kit.module';
import { timesheetActions } from '../core/timesheet.actions';
import { TimeEdit } from '../core/timesheet.records';
import { getWfmEmployeeTimesheetsCurrentFiltersCurrentDate } from '../core/timesheet.selectors';

/** A manager decides whether a public holiday is paid, whatever the company's rules make of it. */
@Component({
  selector: 'wfm-holiday-eligibility',
  imports: [SwitchFieldComponent, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-form
      [saving]="change.isSaving()"
      [title]="'wfm.ta.page.employee.timesheet.holiday.eligibility.title' | transloco"
    >
      <form novalidate [formGroup]="form" (ngSubmit)="save()">
        <pxa-switch-field
          [control]="form.controls.isEligible"
          [label]="'wfm.ta.page.employee.timesheet.holiday.eligibility.isEligible' | transloco"
        />
      </form>
    </pxa-form>
  `,
  styles: `
    :host {
      display: contents;
    }
  `,
})
export class WfmHolidayEligibilityModal {
  private readonly store = inject(Store);
  protected readonly change = formChange();

  readonly edit = input.required<TimeEdit>();

  protected readonly form = new FormGroup({ isEligible: new FormControl(false, { nonNullable: true }) });
  private readonly date = this.store.selectSignal(getWfmEmployeeTimesheetsCurrentFiltersCurrentDate);

  constructor() {
    effect(() => {
      const isEligible = !!this.edit().holidayEligible;
      untracked(() => this.form.setValue({ isEligible }));
    });
  }

  protected save(): void {
    const { notes: _, numeric, ...edit } = this.edit();
    const holidayEligible = this.form.getRawValue().isEligible;
    const addTimeBody = { ...edit, ...(typeof numeric === 'number' && { numeric }), holidayEligible };
    const payload = { date: this.date(), dayPartIndex: 0, addTimeBody };
    this.change.dispatch(timesheetActions.wfmApiAddTimesheetEdit({ payload }));
  }
}
