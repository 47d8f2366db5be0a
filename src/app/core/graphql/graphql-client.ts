import { HttpClient, HttpHeaders } from '@angular/common/http';
import { Injectable, NgZone, inject } from '@angular/core';
import { ApolloClient, ApolloLink, InMemoryCache } from '@apollo/client';
import { Apollo } from 'apollo-angular';
import { print } from 'graphql';
import { ENVIRONMENT } from '../configuration/environment';
import { AuthDataService } from '../session/session';
import { GraphQlClientLinks } from './graphql-client-links';

/**
 * The application's GraphQL client, at the tenant's gateway. Its scripts come with the first area that uses it, which must
 * be loaded lazily. Nothing is sent twice by itself: a mutation that got no answer may have been carried out.
 */
@Injectable({
  providedIn: 'root',
  useFactory: () => createClient(GraphQlClient, inject(GraphQlClientLinks).middlewares),
})
export class GraphQlClient extends Apollo {}

/** A client whose questions pass these links before they are sent. */
export function createClient<C extends Apollo>(
  Client: new (zone: NgZone, options: ApolloClient.Options) => C,
  links: ApolloLink,
): C {
  const client = new Client(inject(NgZone), {
    link: links.concat(sentBy(inject(HttpClient))),
    cache: new InMemoryCache(),
    devtools: { enabled: !inject(ENVIRONMENT).production },
  });
  // the next user of the device must not get the answers of the last one
  inject(AuthDataService)
    .onLogoutOrTenantCleared()
    .subscribe(() => void client.client.clearStore());
  return client;
}

/**
 * Operations go out like all other requests, and fail as these do: by the status the app tells a refusal from an answer
 * that was lost.
 */
const sentBy = (http: HttpClient): ApolloLink =>
  new ApolloLink(({ operationName, variables, query, getContext }) => {
    const { uri, headers } = getContext() as { uri: string; headers?: HttpHeaders };
    return http.post<ApolloLink.Result>(uri, { operationName, variables, query: print(query) }, { headers });
  });
