import { Injectable, inject } from '@angular/core';
import { Observable, map } from 'rxjs';
import { listIn, recordIn } from '../../core/http/expected-answer';
import { gatewayPath } from '../../core/http/gateway-address';
import { GatewayRequest } from '../../core/http/gateway-request';
import { splitEmployeeId } from '../../core/ids/employee-id';
import { RemoteReads } from '../../core/lists/remote-reads';
import {
  BUCKET_CODES,
  IndicatorInsights,
  InsightBucket,
  InsightIndicator,
  InsightScope,
  InsightsEmployeeRecord,
  TeamInsights,
  nextEmployees,
  withMoreEmployees,
} from './insights.model';

export const INSIGHTS_FEATURE = 'insights';

const READS = {
  team: (id: string): Observable<TeamInsights> => {
    const { eeid, coid } = splitEmployeeId(id);
    return inject(GatewayRequest)
      .get<TeamInsights>(gatewayPath`api/v1/talent/insights/${eeid}`, {
        params: { coid },
      })
      .pipe(map((insights) => recordIn(insights, 'insights')));
  },
  indicator: (id: string, scope: InsightScope, indicator: InsightIndicator): Observable<IndicatorInsights> => {
    const { eeid, coid } = splitEmployeeId(id);
    return inject(GatewayRequest)
      .get<IndicatorInsights>(gatewayPath`api/v1/talent/insights/${eeid}/insights/${indicator}`, {
        params: {
          isDirect: scope === InsightScope.TeamDirectOnly,
          coid,
          ...(scope === InsightScope.Employee && { scope }),
        },
      })
      .pipe(map((insights) => recordIn(insights, 'buckets')));
  },
};

/** Figures about teams and people. Each is kept with whose it is, so that none stands under another name. */
@Injectable({ providedIn: 'root' })
export class PeopleInsightsApiService extends RemoteReads<typeof READS> {
  private readonly gateway = inject(GatewayRequest);

  constructor() {
    super(INSIGHTS_FEATURE, READS);
  }

  /** Fails, or the bucket has them. */
  getMoreEmployees(
    id: string,
    scope: InsightScope,
    indicatorCode: InsightIndicator,
    bucket: InsightBucket,
  ): Observable<readonly InsightsEmployeeRecord[]> {
    const { eeid, coid } = splitEmployeeId(id);
    const { start, count } = nextEmployees(bucket);
    const body = {
      bucketCode: BUCKET_CODES[bucket.category.type] ?? bucket.category.type,
      companyId: coid || undefined,
      currentIndex: start,
      indicatorCode,
      isDirect: scope === InsightScope.TeamDirectOnly,
      recordsCount: count,
      teamId: eeid,
    };
    return this.gateway
      .search<readonly InsightsEmployeeRecord[]>(
        gatewayPath`api/v1/talent/insights/${eeid}/insights/${indicatorCode}/employees`,
        body,
      )
      .pipe(map((more) => listIn(more)));
  }

  keepMore(
    ids: readonly [string, InsightScope, InsightIndicator],
    { category }: InsightBucket,
    more: readonly InsightsEmployeeRecord[],
  ): void {
    const known = this.of('indicator', ...ids).value;
    if (known) this.put('indicator', [...ids], withMoreEmployees(known, category.type, more));
  }
}
