import { Injectable, inject } from '@angular/core';
import { Observable, map } from 'rxjs';
import { today } from '../../../core/dates/instant';
import { listIn, recordIn } from '../../../core/http/expected-answer';
import { GatewayPath, gatewayPath } from '../../../core/http/gateway-address';
import { GatewayRequest } from '../../../core/http/gateway-request';
import { RemoteReads } from '../../../core/lists/remote-reads';
import { ADMINISTRATION_FEATURE } from '../../shared/structure-data.service';
import { StructureSharedService } from '../../shared/structure-shared.service';
import { HistoryQuery, PositionHistory } from '../history/position-history.model';
import { LevelUnits, PathUnit } from '../move/move-path';
import { EligibleEmployee, JobRecord, PositionRecord } from '../form/position-values';
import {
  AssignedEmployee,
  JobNodeStatus,
  MoveCheck,
  PositionListPage,
  PositionListRow,
  PositionsQuery,
  WHOLE_STRUCTURE,
} from './position-records';

const caller = (name: string) => ({ caller: `PositionsApiService.${name}` });

function getPositions(query: PositionsQuery): Observable<PositionListPage> {
  const shared = inject(StructureSharedService);
  const { structureId, structureNodeId } = query;
  const dated: GatewayPath =
    shared.hasEffectiveDating() || shared.hasLocalisation()
      ? gatewayPath`api/pa/v1/positions/structures/${structureId}/${structureNodeId}`
      : gatewayPath`api/pa/v1/positions/on-date/${today()}/${structureId}/${structureNodeId}`;
  const path =
    structureNodeId === WHOLE_STRUCTURE ? gatewayPath`api/pa/v1/positions/structures/${structureId}/all` : dated;
  return inject(GatewayRequest)
    .get<PositionListPage>(path, { ...caller('getPositions'), params: paramsOf(query) })
    .pipe(map((page) => recordIn(page, 'list')));
}

/** An empty bound or filter is none; so is 0. */
export function paramsOf({ sortOrder, sortField, ...query }: PositionsQuery) {
  return {
    page: query.pageNumber,
    pageSize: query.perPageCount,
    // the number decides among equals
    sort: [sortField, 'positionNumber'].map((field) => sortOrder.apiValue + field).join(),
    // the service decodes it twice
    search: encodeURIComponent(query.searchValue.trim()),
    fteEnd: query.fteEnd || null,
    fteStart: query.fteStart || null,
    effectiveFrom: query.fromEffectiveDate || null,
    effectiveTo: query.toEffectiveDate || null,
    filter: query.statusFilter || null,
    ...(query.orgLevelFilter && { orgLevels: query.orgLevelFilter }),
  };
}

const READS = {
  positions: getPositions,
  nodeSummary: (node: string) =>
    inject(GatewayRequest)
      .get<{ readonly result?: { readonly name: string; readonly path: string } }>(
        gatewayPath`api/pa/node-summary/v1/structure-node/${node}/on-date/${today()}`,
        caller('getNodeSummary'),
      )
      .pipe(map(({ result }) => result ?? { name: '', path: '' })),
  /** As the position was before, and will be. */
  versions: (structure: string, position: string) =>
    inject(GatewayRequest)
      .get<readonly PositionListRow[]>(gatewayPath`api/pa/v1/positions/${position}/versions`, {
        ...caller('getPositionVersions'),
        params: { 'structure-id': structure },
      })
      .pipe(map(listIn)),
  incumbents: (position: string) =>
    inject(GatewayRequest)
      .get<readonly AssignedEmployee[]>(
        gatewayPath`api/pa/v1/positions/${position}/employees/on-date/${today()}`,
        caller('getIncumbentsDataByPositionId'),
      )
      .pipe(map(listIn)),
  jobs: (status: string | null) =>
    inject(GatewayRequest)
      .get<readonly JobRecord[]>(gatewayPath`api/pa/v1/jobs/on-date/${today()}`, {
        ...caller('getAllJobs'),
        params: { status },
      })
      .pipe(map(listIn)),
  /** Who can hold a position of the job. */
  eligible: (structure: string, node: string, job: string) =>
    inject(GatewayRequest)
      .get<{ readonly employeesData?: readonly EligibleEmployee[] }>(gatewayPath`api/pa/BEFE/v1/eligible-employees`, {
        ...caller('getEligibleEmployeesData'),
        params: { 'structure-node-id': node, 'job-org-unit-id': job, 'structure-id': structure },
      })
      .pipe(map(({ employeesData }) => employeesData ?? [])),
  /** What a position can be moved to, by level. */
  orgUnits: () =>
    inject(GatewayRequest)
      .get<{ readonly groupedOrgUnits?: readonly LevelUnits[] }>(
        gatewayPath`api/pa/v1/grouped-org-units`,
        caller('getAllOrgUnits'),
      )
      .pipe(map(({ groupedOrgUnits }) => groupedOrgUnits ?? [])),
  locations: (company: string) =>
    inject(GatewayRequest)
      .get<readonly PathUnit[]>(gatewayPath`api/bs/v1/locations`, {
        ...caller('getLocationOrgUnits'),
        params: { 'component-company-id': company, 'effective-date': today() },
      })
      .pipe(map(listIn)),
  historyYears: (position: string) =>
    inject(GatewayRequest)
      .get<readonly number[]>(gatewayPath`api/pa/v1/position-history/years`, {
        caller: 'PositionHistoryApiService.getPositionYears',
        params: { 'position-id': position },
      })
      .pipe(map(listIn)),
  history: (query: HistoryQuery) => {
    const hasDates = inject(StructureSharedService).hasEffectiveDating();
    return inject(GatewayRequest)
      .get<PositionHistory>(gatewayPath`api/pa/v1/position-history`, {
        caller: 'PositionHistoryApiService.getPositionHistoryData',
        params: {
          'position-id': query.positionId,
          year: query.year,
          filters: query.filter,
          startDate: query.startDate,
          endDate: query.endDate,
          ...(hasDates && {
            effectiveFrom: query.fromEffectiveDate,
            effectiveTo: query.toEffectiveDate,
            'effective-date': query.effectiveDate,
          }),
        },
      })
      .pipe(map((history) => recordIn(history, 'historyRecords')));
  },
  /** As of a day; without one as it is today. */
  position: (id: string, day: string | null) => {
    const path: GatewayPath = inject(StructureSharedService).hasLocalisation()
      ? gatewayPath`api/pa/v2/positions/${id}`
      : gatewayPath`api/pa/v1/positions/${id}`;
    return inject(GatewayRequest)
      .get<PositionRecord>(path, { ...caller('getEditPositionDataById'), params: { 'effective-date': day || null } })
      .pipe(map((position) => recordIn(position, 'positionId')));
  },
};

/** What the pages of positions read. */
@Injectable({ providedIn: 'root' })
export class PositionsDataService extends RemoteReads<typeof READS> {
  constructor() {
    super(ADMINISTRATION_FEATURE, READS);
  }
}

/** All positions that a query finds, as a file. */
@Injectable({ providedIn: 'root' })
export class PositionExport {
  private readonly gateway = inject(GatewayRequest);

  read(query: PositionsQuery): Observable<Blob> {
    return this.gateway.getFile(gatewayPath`api/pa/v1/positions/structures/${query.structureId}/all/export`, {
      caller: 'AllPositionsApiService.downloadAndExportAllPositionsData',
      params: paramsOf(query),
    });
  }
}

/** Questions before something is done to a position. Their answers count only for that. */
@Injectable({ providedIn: 'root' })
export class PositionChecks {
  private readonly gateway = inject(GatewayRequest);
  private readonly shared = inject(StructureSharedService);

  jobNode(row: PositionListRow): Observable<JobNodeStatus> {
    const node = row.jobStructureNodeId ?? row.structureNodeId ?? '';
    return this.gateway
      .get<{ readonly status: JobNodeStatus }>(gatewayPath`api/pa/v1/job-nodes/${node}/positions/${row.positionId}`, {
        ...caller('getJobNodeValidation'),
        params: { 'effective-date': row.effectivePeriod?.start ?? today() },
      })
      .pipe(map(({ status }) => status));
  }

  /** Whether a version begins on the day to which the position is to change. */
  version(positionId: string, payload: object): Observable<boolean> {
    return this.gateway
      .search<{ readonly versionFound: boolean } | null>(
        gatewayPath`api/pa/v1/positions/${positionId}/show-popup`,
        payload,
        caller('getPositionVersionStatus'),
      )
      .pipe(map((answer) => answer?.versionFound === true));
  }

  /** Whether the place exists already, or is the position's own. */
  path(place: { readonly structureId: string }): Observable<{ readonly pathCode?: string }> {
    return this.gateway
      .search<{ readonly pathCode?: string } | null>(
        gatewayPath`api/pa/v1/structures/${place.structureId}/validate-path`,
        place,
        { ...caller('validateIfPositionPathExists'), params: { 'effective-date': today() } },
      )
      .pipe(map((answer) => answer ?? {}));
  }

  movement(row: PositionListRow): Observable<MoveCheck> {
    const day = this.shared.hasEffectiveDating() ? row.effectivePeriod?.start : undefined;
    return this.gateway.get<MoveCheck>(gatewayPath`api/pa/v1/positions/${row.positionId}/validate-movement`, {
      caller: 'MovePositionApiService.validatePositionMovement',
      params: { 'effective-date': day ?? today() },
    });
  }
}
