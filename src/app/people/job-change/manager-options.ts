import { Observable, of, switchMap } from 'rxjs';
import { Employee, EmploymentStatus } from '../../core/employee-data/people/employee.model';
import { PXEmployeeService } from '../../core/employee-data/people/px-employee.service';
import { isSameEmployeeId } from '../../core/ids/employee-id';
import { ListStateHelper, OptionItem, PageResult } from '../../core/lists/list-state-helper';

/** Who can become somebody's manager: everybody else who works at the company. */
export class ManagerOptions extends ListStateHelper<Employee> {
  private text = '';
  private isAsked = false;

  constructor(people: PXEmployeeService, employeeId: string, companyId: string) {
    super();
    const load = (page: number): Observable<PageResult<Employee>> =>
      people.search({ name: this.text || undefined, companyId, page }).pipe(
        switchMap(({ items, hasMore }) => {
          const data = items.filter(
            ({ id, employmentStatus }) =>
              !isSameEmployeeId(id, employeeId) && employmentStatus !== (EmploymentStatus.TERMINATED as string),
          );
          // nobody can scroll an empty list: behind a page of people who have left stand those who work there
          return data.length === 0 && hasMore ? load(page + 1) : of({ data, nextPage: page + 1, hasMore });
        }),
      );
    this.setLoadMoreFn(load);
  }

  /** Asked for as soon as somebody looks. */
  override items(): Observable<readonly OptionItem<Employee>[]> {
    if (!this.isAsked) this.loadMore();
    this.isAsked = true;
    return super.items();
  }

  /** One letter finds too many. */
  search(typed: string): void {
    const text = typed.length > 1 ? typed : '';
    if (text === this.text) return;
    this.text = text;
    this.refreshData();
  }

  protected override toItems(people: readonly Employee[]): readonly OptionItem<Employee>[] {
    return people.map((person) => ({
      value: person,
      label: { value: person.fullName },
      subLabel: { value: person.jobTitle ?? '' },
    }));
  }
}
