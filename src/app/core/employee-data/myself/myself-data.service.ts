import { Injectable, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { Observable, filter, map } from 'rxjs';
import {
  selectEmployee,
  selectHasSeveralCompanies,
  selectIsMyself,
  selectMyDefaultId,
  selectMyEeid,
  selectMyHomeCompanyId,
  selectMyself,
} from '../employee-data.selectors';
import { Employee } from '../people/employee.model';
import { homePageInit, myselfActions, postLoginLoadMyself } from './myself.actions';

/** Who the signed-in employee is. */
@Injectable({ providedIn: 'root' })
export class MyselfDataService {
  private readonly store = inject(Store);

  /** Only once present. */
  getMyself(): Observable<Employee> {
    return this.store.select(selectMyself).pipe(filter((employee) => employee !== undefined));
  }
  getMyEeid(): Observable<string | null> {
    return this.store.select(selectMyEeid);
  }
  getById(id: string): Observable<Employee | undefined> {
    return this.store.select(selectEmployee(id));
  }
  /** Says nothing before it is known who the user is. */
  isMyself(id: string): Observable<boolean> {
    return this.store.select(selectIsMyself(id)).pipe(filter((isMyself) => isMyself !== null));
  }
  getMyId(): Observable<string> {
    return this.getMyself().pipe(map(({ id }) => id));
  }
  getMyDefaultId(): Observable<string | null> {
    return this.store.select(selectMyDefaultId);
  }
  load(): void {
    this.store.dispatch(myselfActions.load());
  }
  postLoginLoadMyself(): void {
    this.store.dispatch(postLoginLoadMyself());
  }
  homePageInit(): void {
    this.store.dispatch(homePageInit());
  }
  getMulticompanyStatus(): Observable<boolean> {
    return this.store.select(selectHasSeveralCompanies);
  }
  getMyselfDefaultCompanyId(): Observable<string | null> {
    return this.store.select(selectMyHomeCompanyId);
  }
}
