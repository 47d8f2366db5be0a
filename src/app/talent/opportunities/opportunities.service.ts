import { Injectable, inject } from '@angular/core';
import { Observable, map } from 'rxjs';
import { listIn } from '../../core/http/expected-answer';
import { gatewayPath } from '../../core/http/gateway-address';
import { GatewayRequest } from '../../core/http/gateway-request';

export const PAGE_SIZE = 30;

export interface OpportunityRecord {
  readonly id: string;
  readonly title: string;
  readonly locations?: readonly {
    readonly city?: string;
    readonly state?: { readonly name?: string; readonly code?: string };
    readonly country?: { readonly name?: string };
  }[];
  readonly applicantCount: number;
  readonly newApplicantCount?: number;
}

@Injectable({ providedIn: 'root' })
export class OpportunitiesService {
  private readonly gateway = inject(GatewayRequest);

  getOpportunities(top: number, skip = PAGE_SIZE): Observable<readonly OpportunityRecord[]> {
    return this.gateway
      .search<readonly OpportunityRecord[]>(
        gatewayPath`api/v1/recruiting/opportunities/search`,
        {
          search_locale: 'en_US',
          top: String(top),
          skip: String(skip),
          'opportunity-search': '',
          'sharing-filter': 0,
          filters: [],
        },
        { headers: { 'Content-Type': 'application/json' } },
      )
      .pipe(map(listIn));
  }
}
