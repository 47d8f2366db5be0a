import { inject } from '@angular/core';
import { Observable, catchError, combineLatest, map, of, switchMap, take } from 'rxjs';
import { AppBsPaContextService } from '../../core/employee-data/companies/app-bs-pa-context.service';
import { gatewayPath } from '../../core/http/gateway-address';
import { GatewayRequest } from '../../core/http/gateway-request';
import { activeLanguage } from '../../core/text/active-language';

/** Who administers, and how that person reads dates and names. As the suite's web server tells it. */
export interface UserContext {
  readonly Coid: string;
  readonly CompanyCountry: string;
  readonly Language: string;
  readonly LocaleCode: string;
  readonly DateFormat: string;
  readonly PellixVersion: number | string;
}

/** Most web servers answer an address that they don't know with the start page. */
const isContext = (answer: unknown): answer is UserContext =>
  typeof answer === 'object' && answer !== null && 'Language' in answer && 'Coid' in answer;

/** From the server that serves the app, where it knows; else from what the app knows itself. */
export function readUserContext(): Observable<UserContext> {
  const [known, language] = [inject(AppBsPaContextService), activeLanguage()()];
  const own$ = known.getDefaultCompanyId().pipe(
    take(1),
    switchMap((coid) => combineLatest([of(coid ?? ''), known.getCompanyCountry({ coid: coid ?? '' })])),
    take(1),
    map(([Coid, country]): UserContext => ({
      Coid,
      CompanyCountry: country ?? '',
      Language: language,
      LocaleCode: language,
      DateFormat: 'shortDate',
      PellixVersion: 0,
    })),
  );
  return inject(GatewayRequest)
    .get<unknown>(gatewayPath`v1/context`, { baseUrl: location.origin })
    .pipe(
      catchError(() => of(null)),
      switchMap((answer) => (isContext(answer) ? of(answer) : own$)),
    );
}
