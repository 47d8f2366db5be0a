import { AbstractControl, FormControl, FormGroup, ValidatorFn, Validators } from '@angular/forms';
import { addMonths } from '../../core/dates/calendar-day';
import { today } from '../../core/dates/instant';
import { CalendarDay } from '../../core/dates/time-kinds';
import { PayGroup } from '../../core/employee-data/people/employment.model';
import { DateValidators } from '../../ui-kit/forms/date-validators';
import { Job } from '../employment/job-data/job-data.model';
import { COMMENT_MAX_LENGTH, JobChange, JobChangeFormData, JobSalaryFormState } from './job-change.model';
import { JobFields } from './job-fields';
import { PayScaleValidators } from './pay-scale-validators';
import { SalaryFields } from './salary-fields';

const YEARS_AHEAD = 5;
const { required } = Validators;

/** Shows at once whether the field is right, and tells nobody that its value has changed: it has not. */
function setRules(control: AbstractControl, ...validators: ValidatorFn[]): void {
  control.setValidators(validators);
  control.updateValueAndValidity({ emitEvent: false });
  control.setErrors(control.errors);
}

/** A change of somebody's job, pay or both, and the rules that tie them together. */
export class JobChangeForm {
  /** An earlier day would change pay that is settled. */
  readonly pickableStartDate = today();
  readonly pickableEndDate = addMonths(today('UTC'), YEARS_AHEAD * 12);

  readonly reason = new FormGroup({
    reason: new FormControl<string | null>(null, required),
    comments: new FormControl('', { nonNullable: true, validators: Validators.maxLength(COMMENT_MAX_LENGTH) }),
    effectiveDate: new FormControl<CalendarDay | null>(this.pickableStartDate),
  });
  readonly payroll = new FormGroup({
    payGroup: new FormControl<PayGroup | null>(null, required),
    scheduledHours: new FormControl<number | null>(null, [required, Validators.min(0)]),
  });
  readonly job: JobFields;
  readonly salary: SalaryFields;
  /** Whether the second section counts as well. */
  readonly formToggle = new FormControl(false, { nonNullable: true });
  readonly group: FormGroup;

  /** `canChangeBoth`: a form for the one offers the other behind a toggle. */
  constructor(
    readonly data: JobChangeFormData,
    readonly initialState: JobSalaryFormState,
    private readonly canChangeBoth: boolean,
  ) {
    const { jobInfo, payGroups } = data;
    this.job = new JobFields(data);
    this.salary = new SalaryFields(data);
    this.group = new FormGroup({
      reason: this.reason,
      job: this.job.group,
      salary: this.salary.group,
      payroll: this.payroll,
      formToggle: this.formToggle,
    });

    const { payGroup, scheduledHours } = this.payroll.controls;
    payGroup.setValue(payGroups.find(({ code }) => code === jobInfo?.payGroupCode?.code) ?? null);
    if (jobInfo && !jobInfo.payGroupCode) setRules(payGroup);
    const hours = jobInfo?.scheduledHours ?? -1;
    scheduledHours.setValue(hours < 0 ? null : hours);

    const { effectiveDate } = this.reason.controls;
    setRules(effectiveDate, ...this.dateRules());
    this.salary.setEffectiveDate(effectiveDate.value);
    const { job } = this.job.group.controls;
    if (jobInfo?.usePayScales && job.value) this.handleJobChange(job.value);

    // from here on it is the user who chooses
    payGroup.valueChanges.subscribe((chosen) => this.salary.setPayPeriod(chosen?.payFrequencyCode));
    scheduledHours.valueChanges.subscribe((typed) => this.salary.setScheduledHours(typed));
    job.valueChanges.subscribe((chosen) => {
      if (chosen) this.handleJobChange(chosen);
    });
    effectiveDate.valueChanges.subscribe((day) => {
      this.salary.setEffectiveDate(day);
      this.updateStepRules();
    });
    this.salary.group.controls.payScales.valueChanges.subscribe(() => this.updateStepRules());
  }

  get hasToggle(): boolean {
    return this.canChangeBoth && this.initialState !== 'JobAndSalary';
  }
  /** What is submitted now. */
  get state(): JobSalaryFormState {
    return this.hasToggle && this.formToggle.value ? 'JobAndSalary' : this.initialState;
  }

  /** Null while something of it isn't right. */
  toChange(): JobChange | null {
    const { state, reason, payroll, job, salary } = this;
    const [withJob, withSalary] = [state !== 'Salary', state !== 'Job'];
    const parts = [reason, payroll, ...(withJob ? [job.group] : []), ...(withSalary ? [salary.group] : [])];
    const { reason: code, comments, effectiveDate } = reason.getRawValue();
    const { payGroup, scheduledHours } = payroll.getRawValue();
    if (parts.some((part) => part.invalid) || !code || !effectiveDate || scheduledHours === null) return null;
    return {
      reason: code,
      comments,
      effectiveDate: Date.parse(effectiveDate),
      payroll: { payGroupCode: payGroup?.code ?? null, scheduledHours },
      ...(withJob && { job: job.toPart() }),
      ...(withSalary && { salary: salary.toPart() }),
    };
  }

  private dateRules(): ValidatorFn[] {
    return [required, DateValidators.minDate(this.pickableStartDate), DateValidators.maxDate(this.pickableEndDate)];
  }

  private updateStepRules(): void {
    const [{ effectiveDate }, { payScales }] = [this.reason.controls, this.salary.group.controls];
    if (!payScales.value) return;
    setRules(effectiveDate, ...this.dateRules(), PayScaleValidators.effectiveDate(payScales.value));
    setRules(payScales, required, PayScaleValidators.payScaleDate(effectiveDate.value));
  }

  /** A scale ties the pay to the job: whoever changes the one has to say what becomes of the other. */
  private handleJobChange({ payScalesCodes }: Job): void {
    const scales = payScalesCodes ?? [];
    const usesPayScales = scales.length > 0;
    const { effectiveDate } = this.reason.controls;
    const { payScales, payScalesStepDetails } = this.salary.group.controls;
    this.salary.offerScales(scales);
    setRules(effectiveDate, ...this.dateRules());
    setRules(payScales, ...(usesPayScales ? [required, PayScaleValidators.payScaleDate(effectiveDate.value)] : []));
    setRules(payScalesStepDetails, ...(usesPayScales ? [required] : []));
    this.updateStepRules();
    if (usesPayScales && this.hasToggle && this.initialState === 'Job') this.formToggle.setValue(true);
    if (usesPayScales) this.formToggle.disable();
    else this.formToggle.enable();
  }
}
