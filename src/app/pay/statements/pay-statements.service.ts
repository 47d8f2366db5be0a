import { Injectable, inject } from '@angular/core';
import { Observable, from, map, switchMap } from 'rxjs';
import { ENVIRONMENT } from '../../core/configuration/environment';
import { gatewayPath } from '../../core/http/gateway-address';
import { GatewayRequest } from '../../core/http/gateway-request';
import { MYSELF } from '../../core/ids/employee-id';
import { toDetailedStatement, toPayStatements, toPaySummary } from './pay-answers';
import { PayStatement, PaySummary, StatementKey } from './pay-statements.model';

export interface StatementsPage {
  readonly statements: readonly PayStatement[];
  readonly pageSize: number;
}

/** The signed-in employee's pay, at the gateway. */
@Injectable({ providedIn: 'root' })
export class PayStatementsService {
  private readonly gateway = inject(GatewayRequest);
  private readonly pageSize = inject(ENVIRONMENT).defaultPageSize;

  getPaySummary(refresh = false): Observable<{ summary: PaySummary; statements: readonly PayStatement[] }> {
    return this.gateway
      .get(gatewayPath`api/v1/pay/employees/${MYSELF}/pay-summary`, {
        caller: 'PayStatementsService.getPaySummary',
        noCache: refresh,
      })
      .pipe(map(toPaySummary));
  }

  getPayStatements(page: number, refresh = false): Observable<StatementsPage> {
    return this.gateway
      .get(gatewayPath`api/v1/pay/employees/${MYSELF}/pay-statements`, {
        caller: 'PayStatementsService.getPayStatements',
        params: { page, limit: this.pageSize },
        noCache: refresh,
      })
      .pipe(map((answer) => ({ statements: toPayStatements(answer), pageSize: this.pageSize })));
  }

  getPayStatementDetails({ coid, payId }: StatementKey, refresh = false): Observable<PayStatement> {
    return this.gateway
      .get(gatewayPath`api/v1/pay/employees/${MYSELF}/companies/${coid}/pay-statements/${payId}`, {
        caller: 'PayStatementsService.getPayStatementDetails',
        noCache: refresh,
      })
      .pipe(map(toDetailedStatement));
  }

  getPayStatementPdf({ coid, payId }: StatementKey): Observable<ArrayBuffer> {
    return this.gateway
      .getFile(gatewayPath`api/v1/pay/employees/${MYSELF}/companies/${coid}/pay-statements/${payId}/pdf`, {
        caller: 'PayStatementsService.getPayStatementPdf',
      })
      .pipe(switchMap((file) => from(file.arrayBuffer())));
  }
}
