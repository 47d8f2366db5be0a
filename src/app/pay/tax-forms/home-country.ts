import { inject } from '@angular/core';
import { Observable, filter, take } from 'rxjs';
import { CompanyDataFacade } from '../../core/employee-data/companies/company-data.facade';

/** The code of the home company's country: which forms there are depends on it. Waits until it is known, then ends. */
export const homeCountry = (): Observable<string> =>
  inject(CompanyDataFacade)
    .getHomeCompanyCountryCode()
    .pipe(
      filter((code): code is string => !!code),
      take(1),
    );
