import { Injectable, inject } from '@angular/core';
import { CombinedGraphQLErrors } from '@apollo/client';
import { gql } from 'apollo-angular';
import { Observable, map } from 'rxjs';
import { PerformanceGraphQLClient } from '../../performance/performance-graphql.client';

export interface PersonSettings {
  readonly id?: string | null;
  readonly feedbackSettings?: { readonly confirmedPledge?: boolean | null } | null;
}
interface SettingsChange {
  readonly id: string;
  readonly settings: Pick<PersonSettings, 'feedbackSettings'>;
}

const SETTINGS = gql<{ getPerformancePersonSettingById?: PersonSettings | null }, { id: string }>`
  query getPerformancePersonSettingById($id: String!) {
    getPerformancePersonSettingById(id: $id) {
      id
      feedbackSettings {
        confirmedPledge
      }
    }
  }
`;
const CREATE = gql<{ createPerformancePersonSettingById?: PersonSettings | null }, SettingsChange>`
  mutation createPerformancePersonSettingById($id: String!, $settings: PersonSettingsInput!) {
    createPerformancePersonSettingById(id: $id, settings: $settings) {
      id
    }
  }
`;
const PATCH = gql<{ patchPerformancePersonSettingById?: PersonSettings | null }, SettingsChange>`
  mutation patchPerformancePersonSettingById($id: String!, $settings: PersonSettingsInput!) {
    patchPerformancePersonSettingById(id: $id, settings: $settings) {
      id
    }
  }
`;

/** What the performance service remembers of a user. */
@Injectable({ providedIn: 'root' })
export class PerformancePersonSettingsService {
  private readonly client = inject(PerformanceGraphQLClient);

  /** An empty record: there are none yet, which the service may also tell as an error. */
  getPersonFeedbackSettingsById(id: string): Observable<PersonSettings> {
    return this.client
      .query({ query: SETTINGS, variables: { id }, fetchPolicy: 'network-only', errorPolicy: 'all' })
      .pipe(
        map(({ data, error }) => {
          // a service that can't be reached says nothing about them
          if (error && !CombinedGraphQLErrors.is(error)) throw error as Error;
          return data?.getPerformancePersonSettingById ?? {};
        }),
      );
  }
  createPersonSettingsById(id: string, settings: SettingsChange['settings']): Observable<PersonSettings> {
    return this.client
      .mutate({ mutation: CREATE, variables: { id, settings } })
      .pipe(map(({ data }) => data?.createPerformancePersonSettingById ?? {}));
  }
  patchPersonSettingsById(id: string, settings: SettingsChange['settings']): Observable<PersonSettings> {
    return this.client
      .mutate({ mutation: PATCH, variables: { id, settings } })
      .pipe(map(({ data }) => data?.patchPerformancePersonSettingById ?? {}));
  }
}
