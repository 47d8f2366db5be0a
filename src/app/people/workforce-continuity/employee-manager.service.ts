import { Injectable, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { Observable, filter, map, switchMap, take } from 'rxjs';
import { MyselfDataService } from '../../core/employee-data/myself/myself-data.service';
import { Employee, EmployeePage, GatewayProfile } from '../../core/employee-data/people/employee.model';
import { PXEmployeeService } from '../../core/employee-data/people/px-employee.service';
import { splitEmployeeId } from '../../core/ids/employee-id';
import { ManagerInfo } from './workforce-continuity.model';
import { selectManagerInfoState } from './workforce-continuity.state';

const WORK = 'WORK';

/** The manager at the employee's own company comes before those of other companies. */
export function getDefaultManager(employeeId: string, page: Pick<EmployeePage, 'items'> | null): Employee {
  const managers = page?.items ?? [];
  const { coid } = splitEmployeeId(employeeId);
  const manager = managers.find(({ id }) => splitEmployeeId(id).coid === coid) ?? managers[0];
  if (!manager) throw new Error('No managers found for the given employee.');
  return manager;
}

/** The number at which a manager may be reached: at work, if there is any such number. Private ones are never offered. */
export function mainPhoneNumber({ phoneNumbers }: Pick<GatewayProfile, 'phoneNumbers'>): string | null {
  const isAtWork = ({ type }: { readonly type?: string }) => type?.toUpperCase() === WORK;
  const numbers = phoneNumbers ?? [];
  const usual = numbers.some(isAtWork) ? numbers.filter(isAtWork) : numbers;
  return usual.find((phone) => phone.private !== true)?.number ?? null;
}

/** Whom the signed-in employee turns to. */
@Injectable({ providedIn: 'root' })
export class EmployeeManagerService {
  private readonly store = inject(Store);
  private readonly myself = inject(MyselfDataService);
  private readonly people = inject(PXEmployeeService);

  getMManagerInfoMyself(): Observable<ManagerInfo> {
    return this.myself.getMyId().pipe(
      take(1),
      switchMap((employeeId) => this.store.select(selectManagerInfoState({ employeeId }))),
      map((entry) => (entry?.loading || entry?.error ? null : entry?.manager)),
      filter((manager) => !!manager),
      take(1),
    );
  }

  getMManagerInfoMyselfFromApis(): Observable<ManagerInfo> {
    return this.myself.getMyId().pipe(
      take(1),
      switchMap((id) => this.people.getManagers(id, 1, 30, false).pipe(map((page) => getDefaultManager(id, page)))),
      switchMap((employee) =>
        this.people.getEmployeeProfile(employee.id).pipe(map((profile) => ({ employee, profile }))),
      ),
      take(1),
    );
  }

  getMyselfFullName(): Observable<string> {
    return this.myself.getMyself().pipe(map(({ fullName }) => fullName));
  }

  getMyselfManagerMainPhoneNumber(): Observable<string | null> {
    return this.getMManagerInfoMyself().pipe(map(({ profile }) => mainPhoneNumber(profile)));
  }
}
