import { Injectable, inject } from '@angular/core';
import { Observable, map } from 'rxjs';
import { ENVIRONMENT } from '../../configuration/environment';
import { recordIn } from '../../http/expected-answer';
import { gatewayPath } from '../../http/gateway-address';
import { GatewayRequest } from '../../http/gateway-request';
import { splitEmployeeId } from '../../ids/employee-id';
import { EmployeePhotosService } from '../photos/employee-photos.service';
import { EmployeePage, TeamAssociation } from '../people/employee.model';
import { SummaryPage, toEmployeePage } from '../people/employee.normalizer';

/** The people of the signed-in manager, over all products that show a team. */
@Injectable({ providedIn: 'root' })
export class TeamApiService {
  private readonly gateway = inject(GatewayRequest);
  private readonly photos = inject(EmployeePhotosService);
  private readonly limit = inject(ENVIRONMENT).defaultPageSize;

  getMembers(page = 1, noCache = false): Observable<EmployeePage> {
    const asked = { page, limit: this.limit };
    return this.gateway
      .get<SummaryPage>(gatewayPath`api/v1/team/members`, {
        params: asked,
        noCache,
        caller: 'TeamApiService.getMembers',
      })
      .pipe(map((answer) => toEmployeePage(answer, asked, this.photos)));
  }

  /** Large teams are counted up to a limit only. */
  getMemberCount(): Observable<{ count: number; isExceeding: boolean }> {
    return this.gateway
      .get<{ count: number; isExceeding?: boolean }>(gatewayPath`api/v1/team/members/count`, {
        caller: 'TeamApiService.getMemberCount',
      })
      .pipe(
        map((answer) => recordIn(answer, 'count')),
        map(({ count, isExceeding = false }) => ({ count, isExceeding })),
      );
  }

  getAssociations(id: string): Observable<TeamAssociation> {
    const { eeid, coid } = splitEmployeeId(id);
    return this.gateway
      .get<TeamAssociation>(gatewayPath`api/v1/team/associations/${eeid}`, {
        params: { coid },
        caller: 'TeamApiService.getAssociations',
      })
      .pipe(map(({ sources = [], isPartialResult = false }) => ({ sources, isPartialResult })));
  }
}
