import { Injectable, inject } from '@angular/core';
import { Observable, map, switchMap, timeout } from 'rxjs';
import { ENVIRONMENT } from '../../core/configuration/environment';
import { gatewayPath } from '../../core/http/gateway-address';
import { GatewayRequest } from '../../core/http/gateway-request';
import { MYSELF } from '../../core/ids/employee-id';
import { toPdfBytes } from '../../core/lists/remote-documents';
import { toDetailedStatement, toPayStatements, toPaySummary } from './pay-answers';
import { PayStatement, PaySummary, StatementKey } from './pay-statements.model';

export interface PaySummaryAnswer {
  readonly summary: PaySummary;
  readonly statements: readonly PayStatement[];
}

export interface StatementsPage {
  readonly statements: readonly PayStatement[];
  readonly pageSize: number;
}

/** On a bad line a question gets lost. Asking again soon helps sooner than waiting for the usual limit. */
const ASK_AGAIN_AFTER = { timeout: '20000' };
/** The cards of the newest statements wait for all their details: one that hangs must not keep them back for long. */
const DETAILS_WITHIN = 20_000;

/** The signed-in employee's pay, at the gateway. */
@Injectable({ providedIn: 'root' })
export class PayStatementsService {
  private readonly gateway = inject(GatewayRequest);
  private readonly pageSize = inject(ENVIRONMENT).defaultPageSize;

  getPaySummary(refresh = false): Observable<PaySummaryAnswer> {
    return this.gateway
      .get(gatewayPath`api/v1/pay/employees/${MYSELF}/pay-summary`, {
        caller: 'PayStatementsService.getPaySummary',
        headers: ASK_AGAIN_AFTER,
        noCache: refresh,
      })
      .pipe(map(toPaySummary));
  }

  getPayStatements(page: number, refresh = false): Observable<StatementsPage> {
    return this.gateway
      .get(gatewayPath`api/v1/pay/employees/${MYSELF}/pay-statements`, {
        caller: 'PayStatementsService.getPayStatements',
        headers: ASK_AGAIN_AFTER,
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
      .pipe(
        map((answer) => toDetailedStatement(answer, payId)),
        timeout(DETAILS_WITHIN),
      );
  }

  getPayStatementPdf({ coid, payId }: StatementKey): Observable<ArrayBuffer> {
    return this.gateway
      .getFile(gatewayPath`api/v1/pay/employees/${MYSELF}/companies/${coid}/pay-statements/${payId}/pdf`, {
        caller: 'PayStatementsService.getPayStatementPdf',
      })
      .pipe(switchMap(toPdfBytes));
  }
}
