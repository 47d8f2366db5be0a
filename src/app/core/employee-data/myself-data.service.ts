import { Injectable } from '@angular/core';
import { NEVER, Observable } from 'rxjs';
import { Employee } from './employee.model';

/** Who the signed-in employee is. */
@Injectable({ providedIn: 'root' })
export class MyselfDataService {
  /** Only once present. */
  getMyself(): Observable<Employee> {
    return NEVER;
  }
  getMyEeid(): Observable<string | null> {
    return NEVER;
  }
  getById(_id: string): Observable<Employee | undefined> {
    return NEVER;
  }
  isMyself(_id: string): Observable<boolean> {
    return NEVER;
  }
  getMyId(): Observable<string> {
    return NEVER;
  }
  getMyDefaultId(): Observable<string | null> {
    return NEVER;
  }
  load(): void {}
  postLoginLoadMyself(): void {}
  homePageInit(): void {}
  getMulticompanyStatus(): Observable<boolean> {
    return NEVER;
  }
  getMyselfDefaultCompanyId(): Observable<string | null> {
    return NEVER;
  }
}
