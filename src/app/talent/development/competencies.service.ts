import { Injectable, inject } from '@angular/core';
import { Observable, map } from 'rxjs';
import { ENVIRONMENT } from '../../core/configuration/environment';
import { gatewayPath } from '../../core/http/gateway-address';
import { GatewayRequest } from '../../core/http/gateway-request';
import { Competency, ListAnswer } from './development.model';
import { listIn, recordIn } from './talent-answers';

/** What people should be good at. Each request is sent once: its effects tell what has failed. */
@Injectable({ providedIn: 'root' })
export class CompetenciesService {
  private readonly gateway = inject(GatewayRequest);
  private readonly defaultPageSize = inject(ENVIRONMENT).defaultPageSize;

  getCompetencies(employeeId: string, page = 1, pageSize = this.defaultPageSize): Observable<ListAnswer<Competency>> {
    return this.gateway
      .get<unknown>(gatewayPath`api/v1/talent/employees/${this.extractEeid(employeeId)}/competencies`, {
        params: { page, pageSize },
        keepError: true,
      })
      .pipe(map((answer) => this.normalizeCompetenciesSummary(listIn<Competency>(answer), employeeId)));
  }

  getCompetencyDetail(
    employeeId: string,
    competencyId: string,
    page = 1,
    pageSize = this.defaultPageSize,
  ): Observable<Competency> {
    const eeid = this.extractEeid(employeeId);
    return this.gateway
      .get<unknown>(gatewayPath`api/v1/talent/employees/${eeid}/competencies/${competencyId}`, {
        params: { page, pageSize },
        keepError: true,
      })
      .pipe(map((answer) => ({ ...recordIn<Competency>(answer), employeeId })));
  }

  normalizeCompetenciesSummary(summary: ListAnswer<Competency>, employeeId: string): ListAnswer<Competency> {
    return { ...summary, items: summary.items.map((item) => ({ ...item, employeeId })) };
  }

  extractEeid(employeeId: string): string {
    return employeeId.split('|')[0] ?? '';
  }
}
