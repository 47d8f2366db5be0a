import { HttpClient, HttpErrorResponse } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { Observable, catchError, map, switchMap, throwError } from 'rxjs';
import { ENVIRONMENT } from '../../core/configuration/environment';
import { RuntimeAppConfigService } from '../../core/configuration/runtime-app-config.service';
import { retryWithBackoff } from '../../core/http/retry-with-backoff';
import { urlJoin } from '../../core/http/url-join';
import { LoggerService } from '../../core/logging/logger.service';
import {
  AUTHN_BUILT_IN_TENANT,
  TMS_URLS_BY_PREFIX,
  TMS_URL_NON_PRODUCTION,
  TMS_URL_PRODUCTION,
} from './tenant-management';
import { Tenant, isTenant } from './tenant.model';
import { TenantLookupErrorType } from './tenant.actions';

/** A company access code is a bare code, or a prefix and a code joined by a colon. */
export interface ParsedAccessCode {
  readonly prefix?: string;
  readonly companyAccessCode: string;
}

/** No company can have this code: it can't even be sent. */
class UnsendableAccessCode extends Error {}

/** A request header holds Latin-1 without control characters; the browser throws on anything else. */
const canBeHeader = (text: string): boolean => /^[\t\x20-\x7e\x80-\xff]*$/.test(text);

const statusOf = (error: unknown): number | undefined =>
  error instanceof HttpErrorResponse ? error.status : undefined;

export function toLookupErrorType(error: unknown): TenantLookupErrorType {
  const isInvalid = error instanceof UnsendableAccessCode || [400, 404].includes(statusOf(error) ?? 0);
  return isInvalid ? TenantLookupErrorType.INVALID : TenantLookupErrorType.OTHER;
}

/** Finds the company that an access code belongs to. */
@Injectable({ providedIn: 'root' })
export class TenantService {
  private readonly http = inject(HttpClient);
  private readonly logger = inject(LoggerService);
  private readonly environment = inject(ENVIRONMENT);
  private readonly config = inject(RuntimeAppConfigService);

  lookupTenantByAccessCode(code: string): Observable<Tenant> {
    const parsed = this.parsePrefixFromAccessCode(code);
    if (parsed.prefix?.toLowerCase() === 'authn') return this.builtInTenant();
    if (!canBeHeader(parsed.companyAccessCode)) {
      return throwError(() => new UnsendableAccessCode('No access code has such characters.'));
    }
    return this.getTmsApiUrlByPrefix(parsed.prefix).pipe(
      switchMap((tmsUrl) =>
        this.getTmsTenantByAccessCode(tmsUrl, parsed).pipe(
          retryWithBackoff({
            retryIf: (error) => statusOf(error) !== 404,
            onRetry: (error) =>
              this.logger.info('TenantService.lookupTenantByAccessCode: Retrying request.', { error }),
          }),
          catchError((error: unknown) => {
            const context = { parsed, tmsUrl };
            this.logger.warn('TenantService.lookupTenantByAccessCode() failed for TMS v2', { error, context });
            return throwError(() => error);
          }),
        ),
      ),
    );
  }

  getTmsTenantByAccessCode(tmsUrl: string, parsed: ParsedAccessCode): Observable<Tenant> {
    const headers = { 'Activation-Code': parsed.companyAccessCode };
    return this.http.get<unknown>(urlJoin(tmsUrl, 'v2', 'activation'), { headers }).pipe(
      map((answer) => {
        if (!isTenant(answer)) throw new Error('The answer of tenant management is no tenant.');
        return answer;
      }),
    );
  }

  /** A prefix that nobody knows is served like none. */
  getTmsApiUrlByPrefix(prefix: string | undefined): Observable<string> {
    const ofBuild = this.environment.production ? TMS_URL_PRODUCTION : TMS_URL_NON_PRODUCTION;
    return this.config.get('tmsUrls').pipe(
      map((urls) => {
        const byPrefix = urls?.byPrefix ?? {};
        const configured = prefix && Object.hasOwn(byPrefix, prefix) ? byPrefix[prefix] : undefined;
        const known = prefix && TMS_URLS_BY_PREFIX.find((row) => row.prefix === prefix)?.url;
        // a configuration that names a default speaks for all codes that it doesn't list itself
        return configured || urls?.default || known || ofBuild;
      }),
    );
  }

  isProductionTenant(code: string): boolean {
    const { prefix } = this.parsePrefixFromAccessCode(code);
    return !prefix || prefix === 'prod';
  }

  parsePrefixFromAccessCode(code: string): ParsedAccessCode {
    const [first = '', second] = code.split(':');
    return second === undefined ? { companyAccessCode: first } : { prefix: first, companyAccessCode: second };
  }

  private builtInTenant(): Observable<Tenant> {
    return this.config
      .get('builtInTenant')
      .pipe(map((configured) => (isTenant(configured) ? configured : AUTHN_BUILT_IN_TENANT)));
  }
}
