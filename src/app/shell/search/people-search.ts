import { Injectable, inject } from '@angular/core';
import {
  BehaviorSubject,
  Observable,
  Subject,
  catchError,
  exhaustMap,
  map,
  of,
  scan,
  startWith,
  switchMap,
} from 'rxjs';
import { Employee, EmployeePage } from '../../core/employee-data/people/employee.model';
import { EmployeeDataService } from '../../core/employee-data/people/employee-data.service';
import { PXEmployeeService } from '../../core/employee-data/people/px-employee.service';

export interface PeopleFound {
  readonly people: readonly Employee[];
  readonly loading: boolean;
  readonly hasMore: boolean;
  readonly error: unknown;
  readonly nextPage: number;
}
/** Before the first answer nobody can say that there is no one. */
export const nobodyYet: PeopleFound = { people: [], loading: true, hasMore: false, error: null, nextPage: 1 };

/** Finds people of the directory, page by page. A search page brings its own. */
@Injectable()
export class PeopleSearch {
  private readonly employees = inject(PXEmployeeService);
  private readonly known = inject(EmployeeDataService);
  private readonly more = new Subject<void>();
  private readonly again = new BehaviorSubject<void>(undefined);

  /** The newest query counts; an answer to an older one is dropped. */
  find(query$: Observable<string>): Observable<PeopleFound> {
    return query$.pipe(
      switchMap((query) =>
        this.again.pipe(
          switchMap(() => {
            let page = 1;
            return this.more.pipe(
              startWith(undefined),
              exhaustMap(() =>
                this.employees.search({ name: query, page }).pipe(
                  map((answer): Partial<EmployeePage> & { readonly error?: unknown } => {
                    page = answer.page + 1;
                    // whoever is opened is known already
                    this.known.addEmployees(answer.items);
                    return answer;
                  }),
                  catchError((error: unknown) => of({ error: error ?? true })),
                  startWith(null),
                ),
              ),
            );
          }),
          scan((found: PeopleFound, answer): PeopleFound => {
            if (!answer) return { ...found, loading: true, error: null };
            if ('error' in answer) return { ...found, loading: false, error: answer.error };
            const { items = [], page = 1, hasMore = false } = answer;
            const people = page === 1 ? items : [...found.people, ...items];
            return { people, loading: false, hasMore, error: null, nextPage: page + 1 };
          }, nobodyYet),
        ),
      ),
    );
  }

  loadMore(): void {
    this.more.next();
  }
  refresh(): void {
    this.again.next();
  }
}
