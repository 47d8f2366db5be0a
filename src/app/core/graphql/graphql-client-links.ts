import { HttpHeaders } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { ApolloLink, CombinedGraphQLErrors } from '@apollo/client';
import { SetContextLink } from '@apollo/client/link/context';
import { ErrorLink } from '@apollo/client/link/error';
import { Observable, filter, firstValueFrom, switchMap, timeout } from 'rxjs';
import { ENVIRONMENT } from '../configuration/environment';
import { LoggerService } from '../logging/logger.service';
import { ApiBaseUrlToken, AuthDataService, TenantIdToken } from '../session/session';

const UNRESOLVED = 'GraphQL client: its dependencies were not resolved from the store.';

/** What each operation passes before it is sent: it needs a token and the address of the gateway, as they are by then. */
@Injectable({ providedIn: 'root' })
export class GraphQlClientLinks {
  private readonly logger = inject(LoggerService);
  private readonly session = inject(AuthDataService);
  private readonly tenantId$ = inject(TenantIdToken);
  private readonly apiBaseUrl$ = inject(ApiBaseUrlToken);
  private readonly limit = inject(ENVIRONMENT).defaultRequestTimeout;

  private readonly errors = new ErrorLink(({ error }) => {
    // what a resolver has to say is an answer, and its page's business
    if (!CombinedGraphQLErrors.is(error)) this.logger.error(error.message);
  });

  private readonly authentication = new SetContextLink(async ({ headers }) => {
    const token = await this.resolve(this.session.getUsableAccessToken().pipe(filter(Boolean)));
    const own =
      headers instanceof HttpHeaders ? headers : new HttpHeaders(headers as Record<string, string> | undefined);
    return { headers: own.set('Authorization', `Bearer ${token}`) };
  });

  private readonly endpoint = new SetContextLink(async () => {
    const gatewayUrl = await this.resolve(
      this.tenantId$.pipe(
        filter(Boolean),
        switchMap(() => this.apiBaseUrl$),
        filter(Boolean),
      ),
    );
    return { uri: `${gatewayUrl}/graphql` };
  });

  readonly middlewares = ApolloLink.from([this.errors, this.authentication, this.endpoint]);

  private resolve<T>(value$: Observable<T>): Promise<T> {
    return firstValueFrom(value$.pipe(timeout({ first: this.limit }))).catch((cause: unknown) => {
      throw new Error(UNRESOLVED, { cause });
    });
  }
}
