import { Injectable } from '@angular/core';
import { NEVER, Observable } from 'rxjs';
import { Tenant } from './tenant.model';

/** The current tenant and its service addresses as streams. */
@Injectable({ providedIn: 'root' })
export class TenantDataService {
  getCurrentTenant(): Observable<Tenant | null> {
    return NEVER;
  }
  getCurrentTenantId(): Observable<string | null> {
    return NEVER;
  }
  getCurrentTenantAlias(): Observable<string | null> {
    return NEVER;
  }
  getIsTenantStateRestored(): Observable<boolean> {
    return NEVER;
  }
  getTenantIsPopulated(): Observable<boolean> {
    return NEVER;
  }
  getCurrentCompanyAccessCode(): Observable<string | null> {
    return NEVER;
  }
}
