import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { Store } from '@ngrx/store';
import { CalendarDay } from '../../../../core/dates/time-kinds';
import { DayRange } from '../../../../ui-kit/date-input/date-range-input.component';
import { requiresStartAndEndDate } from '../../../../ui-kit/forms/date-validators';
import { FieldMessages } from '../../../../ui-kit/forms/field-messages';
import { FormMessages } from '../../../../ui-kit/forms/nested-form.directive';
import { UiKitSharedModule } from '../../../../ui-kit/ui-kit.module';
import { timesheetActions } from '../core/timesheet.actions';
import { getWfmEmployeeTimesheetsCurrentFilters } from '../core/timesheet.selectors';
import { daysToCopy } from '../domain/copied-days';
import { formChange } from '../../../../core/changes/form-change';

const COPY_TO = 'wfm.ta.page.employee.timesheet.copyFrom.copyTo';

/** Fills days of the open period with what stands on others. */
@Component({
  selector: 'wfm-copy-from',
  imports: [UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-form
      [saving]="change.isSaving()"
      submitLabel="wfm.ta.controls.form.action.copy"
      [title]="'wfm.ta.controls.form.action.copy' | transloco"
    >
      <orvo-banner type="warning" inline isOpen>{{
        'wfm.ta.page.employee.timesheet.copyFrom.helpMessage' | transloco
      }}</orvo-banner>
      <div aria-live="polite">
        @if (displayDaysOutsideNotCopyWarning()) {
          <orvo-banner type="warning" inline isOpen data-automation="copy-cut-short">{{
            'wfm.ta.page.employee.timesheet.copyFrom.warning' | transloco
          }}</orvo-banner>
        }
      </div>
      <form nestedForm novalidate [formGroup]="form" [messages]="messages" (ngSubmit)="copy()">
        <pxa-form-item [wrapInItem]="false">
          <pxa-date-range-input formControlName="dateRange" required [canBackwardsSelected]="true" />
        </pxa-form-item>
        <pxa-form-item [wrapInItem]="false">
          <pxa-date-input
            formControlName="targetDate"
            defaultToPickableStartDate
            [required]="true"
            [label]="copyTo | transloco"
            [pickableStartDate]="period().startDate"
            [pickableEndDate]="period().endDate"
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
    orvo-banner {
      display: block;
      margin-bottom: var(--orvo_sys_space_l);
    }
  `,
})
export class WfmCopyFromModal {
  private readonly store = inject(Store);
  protected readonly change = formChange();
  private readonly say = inject(FieldMessages);

  protected readonly copyTo = COPY_TO;
  protected readonly messages: FormMessages = {
    dateRange: { required: this.say.required('wfm.ta.page.employee.timesheet.copyFrom.days') },
    targetDate: this.say.of(COPY_TO),
  };
  protected readonly form = new FormGroup({
    dateRange: new FormControl<Partial<DayRange> | null>({}, requiresStartAndEndDate),
    targetDate: new FormControl<CalendarDay | null>(null, Validators.required),
  });

  protected readonly period = this.store.selectSignal(getWfmEmployeeTimesheetsCurrentFilters);
  private readonly chosen = toSignal(this.form.valueChanges);
  private readonly days = computed(() => {
    const { dateRange, targetDate: targetStartDate } = this.chosen() ?? {};
    const [copyStartDate, copyEndDate] = [dateRange?.startDate, dateRange?.endDate];
    const periodEndDate = this.period().endDate;
    if (!copyStartDate || !copyEndDate || !targetStartDate || !periodEndDate) return null;
    const days = daysToCopy({ copyStartDate, copyEndDate, targetStartDate, periodEndDate });
    return { startDate: copyStartDate, targetStartDate, ...days };
  });
  protected readonly displayDaysOutsideNotCopyWarning = computed(() => !!this.days()?.isCutShort);

  protected copy(): void {
    const days = this.days();
    if (!days) return;
    const { isCutShort: _, ...payload } = days;
    this.change.dispatch(timesheetActions.wfmApiCopyTimesheet({ payload }));
  }
}
