import { Injectable, inject } from '@angular/core';
import { Observable, map } from 'rxjs';
import { ENVIRONMENT } from '../../../core/configuration/environment';
import { recordIn } from '../../../core/http/expected-answer';
import { GatewayPath, gatewayPath } from '../../../core/http/gateway-address';
import { GatewayRequest } from '../../../core/http/gateway-request';
import { toDateParam } from '../foundation/selmo-day-parameters';
import { SelmoErrorHandler, SelmoValidationResponse, SelmoValidationResult } from '../foundation/selmo-error-handler';
import { SelmoPage } from '../foundation/selmo-records';
import { accepted } from '../shared/selmo-outcomes';
import { SelmoCalendarSubscription, SelmoOpenShiftClaim, SelmoScheduledEmployee } from './selmo-schedule.model';
import {
  SelmoFilterOption,
  SelmoFilterSearch,
  SelmoShiftSwap,
  SelmoShiftSwapDecision,
  SelmoSubstituteSearch,
  ShiftSwapDto,
} from './selmo-shift-swap.model';

/** One that waits for nobody's decision may come without its node. */
type SelmoShiftSwapAnswer = Omit<SelmoShiftSwap, 'workflowNode'> & {
  readonly workflowNode?: SelmoShiftSwap['workflowNode'] | null;
};
const NOTHING_TO_DECIDE: SelmoShiftSwap['workflowNode'] = { nodeId: 0, branches: [] };

/** Swapping shifts and taking open ones, at the gateway. Each request is sent once. */
@Injectable({ providedIn: 'root' })
export class SelmoScheduleShiftSwapService {
  private readonly gateway = inject(GatewayRequest);
  private readonly errors = inject(SelmoErrorHandler);
  private readonly pageSize = inject(ENVIRONMENT).defaultPageSize;

  /** What a filter of coworkers can be set to on that day. */
  getLookupData({ searchTokens, workDate, filterType }: SelmoFilterSearch): Observable<SelmoPage<SelmoFilterOption>> {
    const params = { workDate: toDateParam(workDate), searchTokens: searchTokens || null };
    return this.gateway
      .get<SelmoPage<SelmoFilterOption>>(gatewayPath`/api/v1/selmo/shift-swap/lookups/${filterType}`, { params })
      .pipe(map((page) => recordIn(page, 'entities')));
  }
  /** One page, counted from 1, of those who could take a shift. */
  getSubstituteEmployees(
    { workDate, jobQualified, notScheduled, ...search }: SelmoSubstituteSearch,
    page: number,
  ): Observable<{
    readonly items: readonly SelmoScheduledEmployee[];
    readonly page: number;
    readonly hasMore: boolean;
  }> {
    const max = this.pageSize;
    const params = {
      ...search,
      workDate: toDateParam(workDate),
      jobQualified: jobQualified ? 't' : 'f',
      notScheduled: notScheduled ? 't' : 'f',
      index: (page - 1) * max,
      max,
    };
    return this.gateway
      .get<SelmoPage<SelmoScheduledEmployee>>(gatewayPath`/api/v1/selmo/shift-swap/substitutes`, { params })
      .pipe(map(({ entities: items }) => ({ items, page, hasMore: items.length === max })));
  }

  getShiftSwap(busObjId: number): Observable<SelmoShiftSwap> {
    return this.gateway.get<SelmoShiftSwapAnswer>(gatewayPath`/api/v1/selmo/shift-swap/requests/${busObjId}`).pipe(
      map((answer) => recordIn(answer, 'busObjId')),
      map((answer) => ({ ...answer, workflowNode: answer.workflowNode ?? NOTHING_TO_DECIDE })),
    );
  }
  postShiftSwap(body: ShiftSwapDto): Observable<SelmoValidationResult> {
    return this.post(gatewayPath`/api/v1/selmo/shift-swap/requests`, body);
  }
  decideShiftSwap(body: SelmoShiftSwapDecision): Observable<SelmoValidationResult> {
    return this.post(gatewayPath`/api/v1/selmo/shift-swap/decisions`, body);
  }
  claimOpenShift(body: SelmoOpenShiftClaim): Observable<SelmoValidationResult> {
    return this.post(gatewayPath`/api/v1/selmo/shift-swap/open-shift-claims`, body);
  }

  getSyncCalendarUrl(): Observable<SelmoCalendarSubscription> {
    return this.gateway.get(gatewayPath`/api/v1/selmo/schedule/calendar-subscription`);
  }

  private post(path: GatewayPath, body: object): Observable<SelmoValidationResult> {
    return this.gateway
      .post<SelmoValidationResponse | null>(path, body)
      .pipe(map((answer) => accepted(this.errors.formatValidationIssues(answer))));
  }
}
