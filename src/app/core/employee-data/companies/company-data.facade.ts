import { Injectable, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { Observable, OperatorFunction, map } from 'rxjs';
import {
  selectAllCompanies,
  selectCompaniesAreLoading,
  selectCompaniesError,
  selectCompany,
  selectHasSeveralCompanies,
  selectMyHomeCompany,
  selectPxProfile,
} from '../employee-data.selectors';
import { Company } from '../people/employee.model';

/** The companies that the signed-in employee works for. */
@Injectable({ providedIn: 'root' })
export class CompanyDataFacade {
  private readonly store = inject(Store);

  getHomeCompanyCountryCode(): Observable<string | null> {
    return this.getMyHomeCompany().pipe(map((company) => company?.country ?? null));
  }
  getMyselfMulticompanyStatus(): Observable<boolean> {
    return this.store.select(selectHasSeveralCompanies);
  }
  getEmployeeCountryIdFromProfile(id: string): Observable<string | null> {
    return this.store.select(selectPxProfile(id)).pipe(map((profile) => profile?.companyCountryCode ?? null));
  }
  /** The load error passed through the caller's step, which turns it into a banner for example. */
  getError<T>(step: OperatorFunction<unknown, T>): Observable<T> {
    return this.store.select(selectCompaniesError).pipe(step);
  }
  getUserCompany(coid: string): Observable<Company | undefined> {
    return this.store.select(selectCompany(coid));
  }
  getMyHomeCompany(): Observable<Company | null> {
    return this.store.select(selectMyHomeCompany);
  }
  getAllCompanies(): Observable<Company[]> {
    return this.store.select(selectAllCompanies);
  }
  getCompaniesLoading(): Observable<boolean> {
    return this.store.select(selectCompaniesAreLoading);
  }
}
