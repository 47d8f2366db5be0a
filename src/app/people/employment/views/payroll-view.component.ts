import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { JobInfo, SalaryInfo } from '../../../core/employee-data/people/employment.model';
import { payrollRows } from './employment-rows';
import { FactRowsComponent } from './fact-rows.component';

/** By which rules somebody is paid. */
@Component({
  selector: 'pxa-payroll-view',
  imports: [FactRowsComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<pxa-fact-rows [rows]="rows()" />`,
})
export class PayrollViewComponent {
  readonly jobInfo = input.required<JobInfo>();
  readonly salaryInfo = input<SalaryInfo | null>();
  protected readonly rows = computed(() => payrollRows(this.jobInfo(), this.salaryInfo()));
}
