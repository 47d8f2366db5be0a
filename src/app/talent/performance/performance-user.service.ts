import { Injectable, inject } from '@angular/core';
import { gql } from 'apollo-angular';
import { Observable, map } from 'rxjs';
import { recordIn } from '../../core/http/expected-answer';
import { PerformanceGraphQLClient } from './performance-graphql.client';
import { PerformancePerson } from './performance.model';

const CURRENT_USER = gql<{ currentUser?: CurrentPerson | null }, Record<string, never>>`
  query currentUser {
    currentUser {
      id
      businessId
      name {
        firstName
        lastName
        preferredName
      }
    }
  }
`;

const USER_BY_EEID_AND_COID = gql<UserByEeidAndCoid, { eeid: string; coid: string }>`
  query userByEeidAndCoid($eeid: String!, $coid: String!) {
    userByEeidAndCoid(eeid: $eeid, coid: $coid) {
      id
      name {
        firstName
        lastName
        preferredName
      }
    }
  }
`;

const PERSON_BY_ID = gql<{ performancePersonById?: PerformancePerson | null }, { id: string }>`
  query performancePersonById($id: String!) {
    performancePersonById(id: $id) {
      id
      name {
        firstName
        lastName
        preferredName
      }
    }
  }
`;

export interface CurrentPerson extends PerformancePerson {
  /** The service's id of the company. */
  readonly businessId?: string | null;
}
export interface UserByEeidAndCoid {
  readonly userByEeidAndCoid?: PerformancePerson | null;
}

/** Who people are for the performance service. */
@Injectable({ providedIn: 'root' })
export class PerformanceUserService {
  private readonly client = inject(PerformanceGraphQLClient);
  /** As it was last answered. */
  currentUserId: string | null = null;

  /** The signed-in user's id there, or null. */
  getCurrentUser(): Observable<string | null> {
    return this.getCurrentUserDetails().pipe(map((person) => (this.currentUserId = person?.id ?? null)));
  }

  getCurrentUserDetails(): Observable<CurrentPerson | null> {
    return this.client
      .query({ query: CURRENT_USER, fetchPolicy: 'network-only' })
      .pipe(map(({ data }) => recordIn(data, 'currentUser').currentUser ?? null));
  }

  /** The service's id of the company, which never changes for a user: only the first question is sent. */
  getBusinessId(): Observable<string | null> {
    return this.client.query({ query: CURRENT_USER }).pipe(map(({ data }) => data?.currentUser?.businessId ?? null));
  }

  /** Null when the service doesn't know the employee. */
  getUserByEeidAndCoid(eeid: string, coid: string, fresh = false): Observable<UserByEeidAndCoid | null> {
    return this.client
      .query({
        query: USER_BY_EEID_AND_COID,
        variables: { eeid, coid },
        fetchPolicy: fresh ? 'network-only' : 'cache-first',
      })
      .pipe(map(({ data }) => (data?.userByEeidAndCoid ? data : null)));
  }

  getPerson(id: string): Observable<PerformancePerson> {
    return this.client.query({ query: PERSON_BY_ID, variables: { id } }).pipe(
      map(({ data }) => {
        const { performancePersonById: person } = recordIn(data, 'performancePersonById');
        // an address can name anybody
        if (!person) throw Object.assign(new Error('No such person.'), { status: 404 });
        return person;
      }),
    );
  }
}
