import { Injectable, inject } from '@angular/core';
import { Observable, map } from 'rxjs';
import { AuthDataService } from '../../session/session';
import { CompanyDataFacade } from './company-data.facade';
import { Company } from '../people/employee.model';
import { MyselfDataService } from '../myself/myself-data.service';

/** What the administration of position structures asks the application for. */
@Injectable({ providedIn: 'root' })
export class AppBsPaContextService {
  private readonly myself = inject(MyselfDataService);
  private readonly companies = inject(CompanyDataFacade);
  private readonly session = inject(AuthDataService);

  getDefaultCompanyId(): Observable<string | null> {
    return this.myself.getMyselfDefaultCompanyId();
  }
  getAllCompanies(): Observable<Company[]> {
    return this.companies.getAllCompanies();
  }
  getCompanyCountry({ coid }: { coid: string }): Observable<string | null> {
    return this.companies.getUserCompany(coid).pipe(map((company) => company?.country ?? null));
  }
  getLanguage(): Observable<string | null> {
    return this.session.getLegacyPellixLanguageCode();
  }
}
