import { computed, inject, signal } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { Store } from '@ngrx/store';
import { EMPTY, switchMap } from 'rxjs';
import { PersonRights } from '../../../core/employee-data/people/person-rights.service';
import { EmploymentHistoryService } from './employment-history.service';
import { LoadEmployeeJobHistory } from './job-history.actions';
import { EmploymentHistoryType } from './job-history.model';
import { getJobHistoryByEmployeeId } from './job-history.state';

/** The history of the person whom a page's address names; call it where `inject` works. The effects load it. */
export function historyOfPage() {
  const store = inject(Store);
  const history = inject(EmploymentHistoryService);
  const { paramMap } = inject(ActivatedRoute).snapshot;
  const id = paramMap.get('id') ?? '';
  const wholeId = toSignal(inject(PersonRights).wholeId(id));
  const type = signal(EmploymentHistoryType.All);
  const asked = computed(() => ({ employeeId: wholeId(), type: type() }));
  const banner = toSignal(
    toObservable(wholeId).pipe(
      switchMap((employeeId) =>
        employeeId ? history.getEmploymentHistoryByEmployeeIdErrorBannerData(employeeId) : EMPTY,
      ),
    ),
  );
  const entry = computed(() => store.selectSignal(getJobHistoryByEmployeeId({ employeeId: wholeId() ?? '' }))());
  return {
    /** As the address has it. */
    id,
    recordId: paramMap.get('recordId'),
    wholeId,
    type,
    items: toSignal(
      toObservable(asked).pipe(
        switchMap((of) => (of.employeeId ? history.getEmploymentHistoryByEmployeeId(of.employeeId, of.type) : EMPTY)),
      ),
    ),
    /** The key of what stands in the way. */
    problem: computed(() => banner()?.messageTranslations?.[0]?.id),
    /** Without the right nothing was asked for. */
    error: computed(() => entry()?.error ?? { status: 403 }),
    load: (): void => store.dispatch(LoadEmployeeJobHistory({ payload: { id: wholeId() ?? '' } })),
  };
}
export type HistoryOfPage = ReturnType<typeof historyOfPage>;
