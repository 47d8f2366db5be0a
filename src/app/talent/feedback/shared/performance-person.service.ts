import { Injectable, inject } from '@angular/core';
import { gql } from 'apollo-angular';
import { Observable, catchError, forkJoin, map, of } from 'rxjs';
import { LoggerService } from '../../../core/logging/logger.service';
import { PerformanceGraphQLClient } from '../../performance/performance-graphql.client';
import { PerformancePerson, PersonNames, firstNameOf, lastNameOf } from '../../performance/performance.model';
import { CurrentUserOptions, CurrentUserQueryBuilder } from './current-user-query-builder';

export interface PerformanceTeam {
  readonly subordinates?: readonly PerformancePerson[] | null;
  readonly supervisors?: readonly PerformancePerson[] | null;
}

const TEAM = gql<{ team?: PerformanceTeam | null }, Record<string, never>>`
  query team {
    team {
      subordinates {
        id
        email
        name {
          firstName
          lastName
          preferredName
        }
      }
      supervisors {
        id
        email
        name {
          firstName
          lastName
          preferredName
        }
      }
    }
  }
`;

/** The signed-in user, who asks for feedback. */
export class PerformancePersonModel {
  constructor(
    readonly person: PerformancePerson,
    private readonly team: PerformanceTeam | null,
  ) {}

  get id(): string {
    return this.person.id;
  }
  get nameObject(): PersonNames | null {
    return this.person.name ?? null;
  }
  get firstName(): string {
    return firstNameOf(this.person);
  }
  get lastName(): string {
    return lastNameOf(this.person);
  }
  get isManager(): boolean {
    return !!this.team?.subordinates?.length;
  }
}

@Injectable({ providedIn: 'root' })
export class PerformancePersonService {
  private readonly client = inject(PerformanceGraphQLClient);
  private readonly logger = inject(LoggerService);

  getCurrentUser(options: CurrentUserOptions = {}): Observable<PerformancePerson> {
    const { withSubordinates: subordinateSize } = options;
    const variables = subordinateSize ? { subordinateSize } : {};
    return this.client.query({ query: CurrentUserQueryBuilder.build(options), variables }).pipe(
      map(({ data }) => {
        if (data?.currentUser) return data.currentUser;
        this.logger.error('getCurrentUser response is not recognized');
        throw new Error('No current user found!');
      }),
    );
  }

  /** Null when it can't be had: nobody needs it to ask for feedback. */
  getTeam(): Observable<PerformanceTeam | null> {
    return this.client.query({ query: TEAM }).pipe(
      map(({ data }) => {
        if (data?.team) return data.team;
        this.logger.error('getTeamQuery response is not recognized');
        throw new Error('No team found!');
      }),
      catchError((error: unknown) => {
        this.logger.error('Error occurred while fetching team.', { error });
        return of(null);
      }),
    );
  }

  getCurrentUserAndTeam(): Observable<{ currentPerson: PerformancePerson; team: PerformanceTeam | null }> {
    return forkJoin({ currentPerson: this.getCurrentUser(), team: this.getTeam() });
  }

  getInitials(text = ''): string {
    return text
      .split(' ')
      .map((word) => word.charAt(0).toUpperCase())
      .join('');
  }
}
