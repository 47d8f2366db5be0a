import { HttpHeaders } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { ApolloLink, CombinedGraphQLErrors } from '@apollo/client';
import { SetContextLink } from '@apollo/client/link/context';
import { ErrorLink } from '@apollo/client/link/error';
import { print } from 'graphql';
import { Observable, filter, firstValueFrom, tap, timeout } from 'rxjs';
import { TenantDataService } from '../../auth/tenant/tenant-data.service';
import { ENVIRONMENT } from '../../core/configuration/environment';
import { LoggerService } from '../../core/logging/logger.service';
import { AuthDataService, TenantIdToken } from '../../core/session/session';

const NAME = 'PerformanceGraphQLMiddlewareService';

/** What each question to the performance service passes before it is sent. */
@Injectable({ providedIn: 'root' })
export class PerformanceGraphQLMiddlewareService {
  static readonly PERFORMANCE_APPLICATION_ID = 'PERF';

  private readonly logger = inject(LoggerService);
  private readonly session = inject(AuthDataService);
  private readonly tenants = inject(TenantDataService);
  private readonly tenantId$ = inject(TenantIdToken);
  private readonly limit = inject(ENVIRONMENT).defaultRequestTimeout;
  private url = '';

  readonly handleErrorLink = new ErrorLink(({ error, operation }) => {
    if (CombinedGraphQLErrors.is(error)) {
      this.logger.error(`${NAME}: GraphQL errors`, { context: { errors: error.errors } });
      return;
    }
    const context = { operationName: operation.operationName, query: print(operation.query) };
    this.logger.error(`${NAME}: error: ${error.message}`, { error, context });
  });

  readonly setAuthHeaderLink = new SetContextLink(async ({ headers }) => {
    const token = await this.first(this.session.getUsableAccessToken(), Boolean, 'Unable to get access token');
    return { headers: headersOf(headers).append('Authorization', `Bearer ${token}`) };
  });

  readonly setTenantHeaderLink = new SetContextLink(async ({ headers }) => {
    // an empty id is one, too
    const id = await this.first(this.tenantId$, (value) => value !== null, 'Unable to get tenant ID');
    const { PERFORMANCE_APPLICATION_ID } = PerformanceGraphQLMiddlewareService;
    return {
      headers: headersOf(headers)
        .append('X-Tenant', id ?? '')
        .append('X-Application', PERFORMANCE_APPLICATION_ID),
    };
  });

  readonly setPerformanceGatewayUrlLink = new SetContextLink(async () => {
    const gateway$ = this.tenants.getPerformanceGatewayUrl();
    const gateway = await this.first(gateway$, Boolean, 'Unable to get Performance Gateway URL');
    this.url = `${gateway?.replace(/\/+$/, '')}/graphql`;
    return { uri: this.url };
  });

  readonly logLink = new ApolloLink((operation, forward) => {
    const start = Date.now();
    const { operationName } = operation;
    const { url } = this;
    this.logger.debug(`${NAME}: request`, { context: { operationName, query: print(operation.query), url } });
    return forward(operation).pipe(
      tap(() =>
        this.logger.info(`${NAME}: response`, { context: { elapsed: Date.now() - start, operationName, url } }),
      ),
    );
  });

  readonly middlewares = ApolloLink.from([
    this.handleErrorLink,
    this.setAuthHeaderLink,
    this.setTenantHeaderLink,
    this.setPerformanceGatewayUrlLink,
    this.logLink,
  ]);

  private first<T>(value$: Observable<T>, isThere: (value: T) => boolean, failure: string): Promise<T> {
    return firstValueFrom(value$.pipe(filter(isThere), timeout({ first: this.limit }))).catch((cause: unknown) => {
      throw new Error(failure, { cause });
    });
  }
}

const headersOf = (headers: unknown): HttpHeaders =>
  headers instanceof HttpHeaders ? headers : new HttpHeaders((headers ?? {}) as Record<string, string>);
