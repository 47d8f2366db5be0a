import { Injectable, inject } from '@angular/core';
import { Store, createSelector } from '@ngrx/store';
import { Observable, combineLatest, filter, map, of, switchMap, take, throwError } from 'rxjs';
import { selectAllEmployees } from '../../core/employee-data/employee-data.selectors';
import { EmployeeDataService } from '../../core/employee-data/people/employee-data.service';
import { employeeActions } from '../../core/employee-data/people/employee.actions';
import { Employee } from '../../core/employee-data/people/employee.model';
import { isSameEmployeeId, splitEmployeeId } from '../../core/ids/employee-id';
import { ChartList, OrgChartState, selectOrgChart } from './org-chart.state';

/** People of one manager at their places in the whole list; the places of missing pages are empty. */
export interface RelationList {
  readonly people: readonly (Employee | undefined)[];
  /** Null until a page has shown where the list ends. */
  readonly length: number | null;
  readonly arrivedPages: readonly number[];
}

type People = Partial<Record<string, Employee>>;
/** What a read finds in the store: the thing, why it isn't there, or nothing yet. */
type Finding<T> = { readonly found: T } | { readonly error: unknown } | null;

const nobody: RelationList = { people: [], length: 0, arrivedPages: [1] };
const alone = (person: Employee): RelationList => ({ people: [person], length: 1, arrivedPages: [1] });
const toRelations = ({ places, length, arrivedPages }: ChartList, employees: People): RelationList => ({
  people: places.map((id) => (id ? employees[id] : undefined)),
  length,
  arrivedPages,
});

export const hasPerson = ({ people }: RelationList, id: string): boolean =>
  people.some((person) => isSameEmployeeId(person?.id, id));

/**
 * Who stands where in the chart. A read gives its answer as soon as the store has it, and fails when its load has failed;
 * a load asks only for what is missing.
 */
@Injectable({ providedIn: 'root' })
export class OrgChartPeople {
  private readonly store = inject(Store);
  private readonly employees = inject(EmployeeDataService);

  /** Null when the user may not see the record. */
  getEmployeeFromStore(id: string): Observable<Employee | null> {
    return combineLatest([this.employees.getEmployeeById(id), this.employees.getEmployeeError(id)]).pipe(
      filter(([employee, error]) => !!employee || !!error),
      map(([employee]) => employee ?? null),
    );
  }

  /** Null at the top. */
  getManagerFromStore(id: string): Observable<Employee | null> {
    return this.read(({ managers, managerErrors }, employees): Finding<Employee | null> => {
      const managerId = managers[id];
      if (managerId === null) return { found: null };
      const manager = employees[managerId ?? ''];
      if (manager) return { found: manager };
      return managerErrors[id] ? { error: managerErrors[id] } : null;
    });
  }

  getDirectReportsFromStore(id: string): Observable<RelationList> {
    return this.read(({ reports }, employees): Finding<RelationList> => {
      if (employees[id]?.directReports === 0) return { found: nobody };
      const list = reports[id];
      if (list?.arrivedPages.length) return { found: toRelations(list, employees) };
      return list?.error ? { error: list.error } : null;
    });
  }

  /** With the page on which the employee stands, unless the chart leaves them out. */
  getPeersFromStore(id: string): Observable<RelationList> {
    return this.getManagerFromStore(id).pipe(
      take(1),
      switchMap((manager) => {
        if (!manager) {
          return this.getEmployeeFromStore(id).pipe(map((employee) => (employee ? alone(employee) : nobody)));
        }
        return this.read(({ reports }, employees): Finding<RelationList> => {
          const list = reports[manager.id];
          if (!list) return null;
          const peers = toRelations(list, employees);
          if (hasPerson(peers, id)) return { found: peers };
          if (list.error) return { error: list.error };
          return list.lookedFor.includes(splitEmployeeId(id).eeid) ? { found: peers } : null;
        });
      }),
    );
  }

  /** Grows as pages arrive. */
  getDirectReportsForEmployee(id: string): Observable<RelationList> {
    return this.read(({ reports }, employees): Finding<RelationList> => {
      const list = reports[id];
      if (list?.error) return { error: list.error };
      return list ? { found: toRelations(list, employees) } : null;
    });
  }

  loadEmployee(id: string): void {
    this.employees.loadUnknownEmployee(id);
  }

  loadManager(id: string): void {
    this.once(this.store.select(selectOrgChart), ({ managers }) => {
      if (managers[id] !== undefined) return;
      this.store.dispatch(employeeActions.loadManagers({ payload: { id, filterOrgChartExclusions: true } }));
    });
  }

  /** The first page, or the given one. */
  loadDirectReport(id: string, page?: number): void {
    const state$ = combineLatest([this.store.select(selectOrgChart), this.employees.getEmployeeById(id)]);
    this.once(state$, ([{ reports }, employee]) => {
      const { arrivedPages = [], awaitedPages = [] } = reports[id] ?? {};
      const isThere = page ? arrivedPages.includes(page) : arrivedPages.length > 0 || employee?.directReports === 0;
      if (isThere || awaitedPages.includes(page ?? 1)) return;
      this.store.dispatch(
        employeeActions.loadDirectReports({ payload: { id, page: page ?? 1, filterOrgChartExclusions: true } }),
      );
    });
  }

  /** The page of the manager's people on which the employee stands. */
  loadPeers(id: string, managerId: string): void {
    const { eeid } = splitEmployeeId(id);
    this.once(this.store.select(selectOrgChart), ({ reports }) => {
      const { places = [], lookedFor = [] } = reports[managerId] ?? {};
      if (places.some((place) => isSameEmployeeId(place, id)) || lookedFor.includes(eeid)) return;
      this.store.dispatch(
        employeeActions.loadDirectReports({
          payload: { id: managerId, focusEeid: eeid, filterOrgChartExclusions: true },
        }),
      );
    });
  }

  private read<T>(look: (chart: OrgChartState, employees: People) => Finding<T>): Observable<T> {
    return this.store.select(createSelector(selectOrgChart, selectAllEmployees, look)).pipe(
      filter((finding) => finding !== null),
      switchMap((finding) => ('error' in finding ? throwError(() => finding.error) : of(finding.found))),
    );
  }

  private once<T>(state$: Observable<T>, decide: (state: T) => void): void {
    state$.pipe(take(1)).subscribe(decide);
  }
}
