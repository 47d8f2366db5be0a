/*
 * Asks the gateway for the signed-in employee's pay and turns each answer into the model with the
 * mappers in pay-answers. The methods keep no results of their own and don't catch errors, so a
 * failure reaches whoever subscribed. The three data requests can bypass the cache through their
 * refresh flag, while the PDF is fetched as a file and is bound to a time limit.
 */
import { Injectable, inject } from '@angular/core';
import { Observable, map, switchMap, timeout } from 'rxjs';
import { ENVIRONMENT } from '../../core/configuration/environment';
import { gatewayPath } from '../../core/http/gateway-address';
import { GatewayRequest } from '../../core/http/gateway-request';
import { MYSELF } from '../../core/ids/employee-id';
import { toPdfBytes } from '../../core/lists/remote-documents';
import { toDetailedStatement, toPayStatements, toPaySummary } from './pay-answers';
import { PayStatement, PaySummary, StatementKey } from './pay-statements.model';

/**
 * One answer feeds two parts of the state: the summary itself and the first statements of the
 * list.
 */
export interface PaySummaryAnswer {
  readonly summary: PaySummary;
  readonly statements: readonly PayStatement[];
}

export interface StatementsPage {
  readonly statements: readonly PayStatement[];
  readonly pageSize: number;
}

const ASK_AGAIN_AFTER = 20_000;
/** Whoever waits for a document may try again after the first of these; the second try has time for a slow server. */
const PDF_WITHIN = { first: 30_000, again: 120_000 };

/** The signed-in employee's pay, at the gateway. */
@Injectable({ providedIn: 'root' })
export class PayStatementsService {
  private readonly gateway = inject(GatewayRequest);
  private readonly pageSize = inject(ENVIRONMENT).defaultPageSize;

  getPaySummary(refresh = false): Observable<PaySummaryAnswer> {
    return this.gateway
      .get(gatewayPath`api/v1/pay/employees/${MYSELF}/pay-summary`, {
        caller: 'PayStatementsService.getPaySummary',
        askAgainAfter: ASK_AGAIN_AFTER,
        noCache: refresh,
      })
      .pipe(map(toPaySummary));
  }

  /**
   * The page size goes back with the statements, because the reducer tells from it whether there
   * is more: with a limit of 20, a page of 20 suggests another one and a page of 7 is the last.
   */
  getPayStatements(page: number, refresh = false): Observable<StatementsPage> {
    return this.gateway
      .get(gatewayPath`api/v1/pay/employees/${MYSELF}/pay-statements`, {
        caller: 'PayStatementsService.getPayStatements',
        askAgainAfter: ASK_AGAIN_AFTER,
        params: { page, limit: this.pageSize },
        noCache: refresh,
      })
      .pipe(map((answer) => ({ statements: toPayStatements(answer), pageSize: this.pageSize })));
  }

  /**
   * The key is handed to the mapper together with the answer, so the statement can be tied to the
   * company and pay that were asked for.
   */
  getPayStatementDetails(key: StatementKey, refresh = false): Observable<PayStatement> {
    const { coid, payId } = key;
    return this.gateway
      .get(gatewayPath`api/v1/pay/employees/${MYSELF}/companies/${coid}/pay-statements/${payId}`, {
        caller: 'PayStatementsService.getPayStatementDetails',
        askAgainAfter: ASK_AGAIN_AFTER,
        noCache: refresh,
      })
      .pipe(map((answer) => toDetailedStatement(answer, key)));
  }

  /**
   * The limit stands after toPdfBytes and so covers both the download and the conversion: 30
   * seconds at first, 120 on a second try. When it runs out, RxJS unsubscribes from the request
   * and raises a TimeoutError, which the caller has to handle.
   */
  getPayStatementPdf({ coid, payId }: StatementKey, isSecondTry = false): Observable<ArrayBuffer> {
    return this.gateway
      .getFile(gatewayPath`api/v1/pay/employees/${MYSELF}/companies/${coid}/pay-statements/${payId}/pdf`, {
        caller: 'PayStatementsService.getPayStatementPdf',
      })
      .pipe(switchMap(toPdfBytes), timeout(isSecondTry ? PDF_WITHIN.again : PDF_WITHIN.first));
  }
}
