import { Injectable, inject } from '@angular/core';
import { gql } from 'apollo-angular';
import { Observable, firstValueFrom, map, of, switchMap } from 'rxjs';
import { LoggerService } from '../../../core/logging/logger.service';
import { PerformanceGraphQLClient } from '../../performance/performance-graphql.client';
import { PerformanceUserService } from '../../performance/performance-user.service';

interface TenantRecord {
  readonly toxicWordsConfig?: {
    readonly warnEnabled?: boolean | null;
    readonly blockEnabled?: boolean | null;
  } | null;
}
const TENANT_CONFIG = gql<{ getTenantConfig?: TenantRecord | null }, { id: string }>`
  query getTenantConfig($id: String!) {
    getTenantConfig(id: $id) {
      toxicWordsConfig {
        warnEnabled
        blockEnabled
      }
    }
  }
`;

/** What the company does about words that hurt. */
export class PerformanceTenantConfig {
  readonly warnEnabled: boolean;
  readonly blockEnabled: boolean;

  constructor(record: TenantRecord | null | undefined) {
    this.warnEnabled = !!record?.toxicWordsConfig?.warnEnabled;
    this.blockEnabled = !!record?.toxicWordsConfig?.blockEnabled;
  }

  get toxicWordsEnabled(): boolean {
    return this.warnEnabled || this.blockEnabled;
  }
}

@Injectable({ providedIn: 'root' })
export class PerformanceTenantConfigService {
  private readonly client = inject(PerformanceGraphQLClient);
  private readonly users = inject(PerformanceUserService);

  readonly getTenantConfig$: Observable<PerformanceTenantConfig> = this.users.getBusinessId().pipe(
    switchMap((id) =>
      this.client.query({ query: TENANT_CONFIG, variables: { id: id ?? '' }, fetchPolicy: 'network-only' }),
    ),
    map(({ data }) => new PerformanceTenantConfig(data?.getTenantConfig)),
  );

  getTenantConfig(): Promise<PerformanceTenantConfig> {
    return firstValueFrom(this.getTenantConfig$);
  }
}

export interface ToxicWords {
  readonly flaggedBlockWords?: string[];
  readonly flaggedWarnWords?: string[];
}
const TOXIC_WORDS = gql<{ getToxicWordsFromInput?: ToxicWords | null }, { input: string }>`
  mutation getToxicWordsFromInput($input: String!) {
    getToxicWordsFromInput(input: $input) {
      flaggedBlockWords
      flaggedWarnWords
    }
  }
`;

/** Screens a text: which words of it the company doesn't want sent, and which are to be thought over. */
@Injectable({ providedIn: 'root' })
export class ToxicWordsService {
  private readonly client = inject(PerformanceGraphQLClient);
  private readonly logger = inject(LoggerService);

  getToxicWords(input: string | null | undefined): Observable<ToxicWords> {
    if (!input) {
      this.logger.debug('Skipping fetching of toxic words due to empty input');
      return of({ flaggedBlockWords: [], flaggedWarnWords: [] });
    }
    return this.client
      .mutate({ mutation: TOXIC_WORDS, variables: { input }, fetchPolicy: 'no-cache' })
      .pipe(map(({ data }) => data?.getToxicWordsFromInput ?? {}));
  }
}
