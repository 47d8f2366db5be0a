import { Injectable, OnDestroy, inject } from '@angular/core';
import { Store, createSelector } from '@ngrx/store';
import { Observable, switchMap } from 'rxjs';
import {
  DirectorySearchClear,
  DirectorySearchLoadMore,
  DirectorySearchQuery,
  DirectorySearchRefresh,
} from '../../core/employee-data/directory/directory.actions';
import { selectFound } from '../../core/employee-data/directory/directory.state';
import { Employee } from '../../core/employee-data/people/employee.model';

export interface PeopleFound {
  readonly people: readonly Employee[];
  readonly loading: boolean;
  readonly hasMore: boolean;
  readonly error: unknown;
}
/** Before the first answer nobody can say that there is no one. */
export const nobodyYet: PeopleFound = { people: [], loading: true, hasMore: false, error: null };

const peopleFoundBy = (instanceId: string) => {
  const { people, loading, hasMore, error } = selectFound(instanceId);
  return createSelector({ people, loading, hasMore, error });
};
let searches = 0;

/** Finds people of the directory, page by page. A search page brings its own, and nothing is left of it afterwards. */
@Injectable()
export class PeopleSearch implements OnDestroy {
  private readonly store = inject(Store);
  private readonly instanceId = `search-${++searches}`;
  private readonly selectPeopleFound = peopleFoundBy(this.instanceId);

  /** The newest query counts; an answer to an older one is dropped. */
  find(query$: Observable<string>): Observable<PeopleFound> {
    return query$.pipe(
      switchMap((query) => {
        this.store.dispatch(DirectorySearchQuery({ instanceId: this.instanceId, query }));
        return this.store.select(this.selectPeopleFound);
      }),
    );
  }

  loadMore(): void {
    this.store.dispatch(DirectorySearchLoadMore({ instanceId: this.instanceId }));
  }
  refresh(): void {
    this.store.dispatch(DirectorySearchRefresh({ instanceId: this.instanceId }));
  }

  ngOnDestroy(): void {
    this.store.dispatch(DirectorySearchClear({ instanceId: this.instanceId }));
  }
}
