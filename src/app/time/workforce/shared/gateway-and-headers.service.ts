import { Injectable, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { Observable, combineLatest, filter, map, switchMap, take, takeUntil } from 'rxjs';
import { TenantDataService } from '../../../auth/tenant/tenant-data.service';
import { listIn } from '../../../core/http/expected-answer';
import { GatewayPath } from '../../../core/http/gateway-address';
import { GatewayRequest, GatewayRequestOptions } from '../../../core/http/gateway-request';
import { ApiBaseUrlToken, AuthDataService } from '../../../core/session/session';
import { asOfNow } from '../../../core/http/as-of-now';

export interface GatewayAndHeaders {
  readonly gatewayUrl: string;
  readonly headers: Readonly<Record<string, string>>;
}

/** The company that a request is about; null as long as none is chosen. */
export type SelectCoid = (state: object) => string | null;
type Company = SelectCoid | Observable<string | null>;

/**
 * Where requests about a company go, and what says which company it is. Each waits until one is chosen, and is given up
 * when the user leaves: it must not go out for whoever signs in next.
 */
@Injectable({ providedIn: 'root' })
export class GatewayAndHeadersService {
  private readonly store = inject(Store);
  private readonly session = inject(AuthDataService);
  private readonly tenants = inject(TenantDataService);
  private readonly gatewayUrl$ = inject(ApiBaseUrlToken);

  mobileGatewayAndHeaders(company: Company): Observable<GatewayAndHeaders> {
    return this.once(this.gatewayUrl$, company);
  }

  /** The workforce product's own gateway, which checks the user itself. */
  wfmGatewayAndHeaders(company: Company): Observable<GatewayAndHeaders> {
    const token$ = this.session.getAccessToken().pipe(
      filter((token) => token !== null),
      take(1),
    );
    return this.once(this.tenants.getCurrentTenantWfmGatewayUrl(), company).pipe(
      switchMap(({ gatewayUrl, headers }) =>
        token$.pipe(map(({ value }) => ({ gatewayUrl, headers: { ...headers, Authorization: `Bearer ${value}` } }))),
      ),
      takeUntil(this.session.onLogoutOrTenantCleared()),
    );
  }

  private once(gatewayUrl$: Observable<string | null | undefined>, company: Company) {
    const coid$ = typeof company === 'function' ? this.store.select(company) : company;
    return combineLatest([gatewayUrl$.pipe(filter(Boolean)), coid$.pipe(filter(Boolean))]).pipe(
      take(1),
      map(([gatewayUrl, coid]) => ({ gatewayUrl, headers: { 'Content-Type': 'application/json', COID: coid } })),
      takeUntil(this.session.onLogoutOrTenantCleared()),
    );
  }
}

type Params = GatewayRequestOptions['params'];
type Send<T> = (options: GatewayRequestOptions) => Observable<T>;
const withHeaders = <T>(company$: Observable<GatewayAndHeaders>, send: Send<T>): Observable<T> =>
  company$.pipe(switchMap(({ headers }) => send({ headers, keepError: true })));

/**
 * The requests of a product that serves one company at a time. Each is sent once; an error comes as the server sent it,
 * since it may name a text.
 */
@Injectable({ providedIn: 'root' })
export class ProductRequest {
  private readonly gateway = inject(GatewayRequest);
  private readonly companies = inject(GatewayAndHeadersService);

  get<T>(company: Company, path: GatewayPath, params?: Params): Observable<T> {
    return this.about(company, (options) => this.gateway.get<T>(path, { ...options, params }));
  }
  getList<T>(company: Company, path: GatewayPath, params?: Params): Observable<readonly T[]> {
    return this.get<readonly T[]>(company, path, params).pipe(map(listIn));
  }
  post<T>(company: Company, path: GatewayPath, body: unknown, params?: Params): Observable<T> {
    return this.change(company, (options) => this.gateway.post<T>(path, body, { ...options, params }));
  }
  put<T>(company: Company, path: GatewayPath, body: unknown, params?: Params): Observable<T> {
    return this.change(company, (options) => this.gateway.put<T>(path, body, { ...options, params }));
  }
  patch<T>(company: Company, path: GatewayPath, body: unknown): Observable<T> {
    return this.change(company, (options) => this.gateway.patch<T>(path, body, options));
  }
  delete<T>(company: Company, path: GatewayPath): Observable<T> {
    return this.change(company, (options) => this.gateway.delete<T>(path, options));
  }

  private about<T>(company: Company, send: Send<T>): Observable<T> {
    return withHeaders(this.companies.mobileGatewayAndHeaders(company), send);
  }
  private change<T>(company: Company, send: Send<T>): Observable<T> {
    return withHeaders(asOfNow(this.companies.mobileGatewayAndHeaders(company)), send);
  }
}

type Tail<F extends (...args: never[]) => unknown> = Parameters<F> extends [unknown, ...infer Rest] ? Rest : never;

/** The requests of a topic, which are all about the company that is chosen for it. */
export abstract class CompanyRequest {
  protected abstract readonly company: Company;
  private readonly request = inject(ProductRequest);

  get<T>(...args: Tail<ProductRequest['get']>): Observable<T> {
    return this.request.get<T>(this.company, ...args);
  }
  getList<T>(...args: Tail<ProductRequest['getList']>): Observable<readonly T[]> {
    return this.request.getList<T>(this.company, ...args);
  }
  post<T>(...args: Tail<ProductRequest['post']>): Observable<T> {
    return this.request.post<T>(this.company, ...args);
  }
  put<T>(...args: Tail<ProductRequest['put']>): Observable<T> {
    return this.request.put<T>(this.company, ...args);
  }
  delete<T>(...args: Tail<ProductRequest['delete']>): Observable<T> {
    return this.request.delete<T>(this.company, ...args);
  }
}
