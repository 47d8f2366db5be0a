import { Injectable, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { Observable, map } from 'rxjs';
import {
  selectTeamAssociation,
  selectTeamError,
  selectTeamHasMore,
  selectTeamIsLoading,
  selectTeamMemberCount,
  selectTeamMemberId,
  selectTeamMembers,
} from '../employee-data.selectors';
import { Employee } from '../people/employee.model';
import { teamUserActions } from './team.actions';

/** The people who report to the signed-in manager. */
@Injectable({ providedIn: 'root' })
export class TeamDataFacade {
  private readonly store = inject(Store);

  getTeamMembers(): Observable<Employee[]> {
    return this.store.select(selectTeamMembers);
  }
  /** Null until it is known; 101 stands for more than a hundred. */
  getTeamMemberCount(): Observable<number | null> {
    return this.store.select(selectTeamMemberCount);
  }
  getTeamMemberEmployeeId(eeid: string | null | undefined): Observable<string | null | undefined> {
    return this.store.select(selectTeamMemberId(eeid));
  }
  getTeamMembersAreLoading(): Observable<boolean> {
    return this.store.select(selectTeamIsLoading);
  }
  hasMore(): Observable<boolean> {
    return this.store.select(selectTeamHasMore);
  }
  getTeamMemberLoadError(): Observable<unknown> {
    return this.store.select(selectTeamError);
  }
  loadMore(): void {
    this.store.dispatch(teamUserActions.loadMoreTeamMembers());
  }
  refresh(noCache = false): void {
    this.store.dispatch(teamUserActions.refreshTeamMembers({ payload: { noCache } }));
  }
  getTeamAssociationsForEmployee(id: string): Observable<readonly string[] | undefined> {
    return this.store.select(selectTeamAssociation(id)).pipe(map((association) => association?.sources));
  }
}
