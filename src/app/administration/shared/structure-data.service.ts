import { HttpResponse } from '@angular/common/http';
import { EnvironmentProviders, Injectable, inject } from '@angular/core';
import { Observable, map } from 'rxjs';
import { today } from '../../core/dates/instant';
import { listIn, recordIn } from '../../core/http/expected-answer';
import { gatewayPath } from '../../core/http/gateway-address';
import { GatewayRequest } from '../../core/http/gateway-request';
import { RemoteReads, provideReads } from '../../core/lists/remote-reads';
import { readUserContext } from './user-context';
import {
  ImportStatusRecord,
  OrgTypeRule,
  OrgUnit,
  StructureCounts,
  StructureRecord,
  SupportedLocale,
  TenantStatusRecord,
} from './structure-records';
import { TreeSearchQuery, TreeSearchResult } from './tree-search-query';
import { readRights } from './rights/read-rights';

export const ADMINISTRATION_FEATURE = 'administration';

/** The two services behind the structures: the business structures themselves, and the positions on them. */
export type Side = 'bs' | 'pa';

const caller = (name: string) => ({ caller: `StructureDataService.${name}` });

const READS = {
  context: readUserContext,
  rights: readRights,
  tenant: () =>
    inject(GatewayRequest)
      .get<TenantStatusRecord>(gatewayPath`api/orchestrator/v1/tenant`, caller('tenant'))
      .pipe(map((tenant) => recordIn(tenant, 'statusCode'))),
  locales: () =>
    inject(GatewayRequest)
      .get<readonly SupportedLocale[]>(gatewayPath`api/orchestrator/v1/tenant/locales`, caller('locales'))
      .pipe(map(listIn)),
  /** With the texts of all languages, where a company has them. */
  structures: () =>
    inject(GatewayRequest)
      .get<readonly StructureRecord[]>(gatewayPath`api/bs/v1/structures`, {
        ...caller('structures'),
        params: { translations: true },
      })
      .pipe(map(listIn)),
  structure: (id: string) => readStructure('bs', id),
  orgTypes: () =>
    inject(GatewayRequest)
      .get<readonly OrgTypeRule[]>(gatewayPath`api/bs/v1/org-types`, caller('orgTypes'))
      .pipe(map(listIn)),
  defaultRules: () =>
    inject(GatewayRequest)
      .get<readonly OrgTypeRule[]>(gatewayPath`api/bs/v1/default-rules`, caller('defaultRules'))
      .pipe(map(listIn)),
  counts: () =>
    inject(GatewayRequest)
      .get<readonly StructureCounts[]>(gatewayPath`api/pa/v1/position-counts`, caller('counts'))
      .pipe(map(listIn)),
  /** Whether the structure has changed since its tree was made. */
  notification: (id: string) =>
    inject(GatewayRequest)
      .get<{ readonly showNotification: boolean }>(
        gatewayPath`api/bs/v1/structures/${id}/notification-status`,
        caller('notification'),
      )
      .pipe(map((status) => recordIn(status, 'showNotification'))),
  importStatus: (id: string) => readImportStatus(id),
  /** Units of a type; with a node only those that can stand below it. */
  orgUnits: (type: string, structure: string, below: string | null) =>
    inject(GatewayRequest)
      .get<readonly OrgUnit[]>(gatewayPath`api/bs/v1/org-units`, {
        ...caller('orgUnits'),
        params: { type, ...(below && { structure, below }) },
      })
      .pipe(map(listIn)),
  search: (query: TreeSearchQuery): Observable<TreeSearchResult> =>
    inject(GatewayRequest)
      .getResponse<TreeSearchResult['data']>(
        gatewayPath`api/pa/BEFE/search/v1/load/structures/${query.id}/on-date/${today()}`,
        {
          ...caller('search'),
          params: {
            page: query.pageNumber,
            pageSize: query.perPageCount,
            sort: query.sortOrder.apiValue + query.sortField,
            // the service decodes it twice
            search: encodeURIComponent(query.searchValue.trim()),
          },
        },
      )
      .pipe(map((response) => ({ count: totalOf(response), data: response.body ?? [] }))),
};

/** Also once by itself, for polls. */
export const readImportStatus = (id: string): Observable<ImportStatusRecord> =>
  inject(GatewayRequest)
    .get<{ readonly result?: ImportStatusRecord | null }>(
      gatewayPath`api/pa/v1/structures/${id}/import-status`,
      caller('importStatus'),
    )
    // there may have been none
    .pipe(map(({ result }) => result ?? { structureId: id, status: '' }));

export const totalOf = ({ headers }: HttpResponse<unknown>): number =>
  Number.parseInt(headers.get('X-Total-Count') ?? '', 10);

/** Also once by itself, for polls. */
export const readStructure = (side: Side, id: string): Observable<StructureRecord> => {
  const options = { caller: 'StructureDataService.structure', params: { translations: true } };
  const path = side === 'bs' ? gatewayPath`api/bs/v1/structures/${id}` : gatewayPath`api/pa/v1/structures/${id}`;
  return inject(GatewayRequest)
    .get<StructureRecord>(path, options)
    .pipe(map((structure) => recordIn(structure, 'status')));
};

/** What all pages of structures and positions know of the company's structures. */
@Injectable({ providedIn: 'root' })
export class StructureDataService extends RemoteReads<typeof READS> {
  private readonly gateway = inject(GatewayRequest);

  constructor() {
    super(ADMINISTRATION_FEATURE, READS);
  }

  /** All structures as one of the services knows them. For polls. */
  readSync(side: Side): Observable<readonly StructureRecord[]> {
    const path = side === 'bs' ? gatewayPath`api/bs/v1/sync-status` : gatewayPath`api/pa/v1/sync-status`;
    return this.gateway.get<readonly StructureRecord[]>(path, caller('readSync'));
  }
}

/** For the routes of every topic that shows structures. */
export const provideStructures = (): EnvironmentProviders => provideReads(ADMINISTRATION_FEATURE);
