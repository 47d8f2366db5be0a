import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { Store } from '@ngrx/store';
import { switchMap } from 'rxjs';
import { LoadEmploymentInfo } from '../../../core/employee-data/people/employee.actions';
import { PersonRights } from '../../../core/employee-data/people/person-rights.service';
import { UiKitSharedModule } from '../../../ui-kit/ui-kit.module';
import { getJobInfoByEmployeeId, getSalaryInfoByEmployeeId } from '../../people.state';
import { VIEW_PAYROLL } from '../employment-rights';
import { PayrollViewComponent } from './payroll-view.component';

@Component({
  selector: 'pxa-payroll-view-container',
  imports: [PayrollViewComponent, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (mayView()) {
      <pxa-section>
        <pxa-section-heading [label]="'pellix.Payroll' | transloco" />
        @if (job()?.jobInfo; as jobInfo) {
          <pxa-payroll-view [jobInfo]="jobInfo" [salaryInfo]="salary()?.salaryInfo" />
        } @else if (job()?.error && !job()?.loading) {
          <pxa-list-placeholder showRetry [error]="job()?.error" (retry)="load()" />
        } @else if (job() && !job()?.loading) {
          <pxa-list-placeholder kind="empty">{{ 'mobile.people.employment.noPay' | transloco }}</pxa-list-placeholder>
        } @else {
          <pxa-list-spinner rows="4" wrapInCard />
        }
      </pxa-section>
    }
  `,
})
export class PayrollViewContainerComponent {
  private readonly store = inject(Store);
  private readonly rights = inject(PersonRights);
  /** The complete id. */
  readonly id = input.required<string>();

  protected readonly mayView = toSignal(
    toObservable(this.id).pipe(switchMap((id) => this.rights.has(id, VIEW_PAYROLL))),
  );
  protected readonly job = computed(() => this.store.selectSignal(getJobInfoByEmployeeId({ employeeId: this.id() }))());
  protected readonly salary = computed(() =>
    this.store.selectSignal(getSalaryInfoByEmployeeId({ employeeId: this.id() }))(),
  );

  protected load(): void {
    this.store.dispatch(LoadEmploymentInfo({ payload: { id: this.id() } }));
  }
}
