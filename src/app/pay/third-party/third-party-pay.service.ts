import { Injectable, inject } from '@angular/core';
import { Observable, map, switchMap } from 'rxjs';
import { listIn, recordIn } from '../../core/http/expected-answer';
import { gatewayPath } from '../../core/http/gateway-address';
import { GatewayRequest } from '../../core/http/gateway-request';
import { toPdfBytes } from '../../core/lists/remote-documents';
import { LoggerService } from '../../core/logging/logger.service';
import { toPayStatements } from '../statements/pay-answers';
import { ThirdPartyPayStatement, ThirdPartyPayYtdSummary, ThirdPartyStatementDetail } from './third-party-pay.model';

interface YtdEntry {
  readonly currencyCode: string;
  readonly summary: {
    readonly companyName: string;
    readonly totalNetPayAmounts: number;
    readonly totalEarnings: number;
    readonly totalEmployeeDeductions: number;
    readonly totalEmployeeTaxes: number;
  };
}

const RAW = { keepError: true } as const;

/** Pay that others than the suite have made out, at the gateway. */
@Injectable({ providedIn: 'root' })
export class ThirdPartyPayService {
  private readonly gateway = inject(GatewayRequest);
  private readonly logger = inject(LoggerService);

  getThirdPartyPayStatements(
    eeid: string,
    coid: string,
    year: string,
    page: number,
    limit: number,
  ): Observable<readonly ThirdPartyPayStatement[]> {
    const params = { page, limit, coid: coid || null, year: year || null };
    return this.gateway
      .get(gatewayPath`/api/v1/pay/employees/${eeid}/third-party-statements`, { params, ...RAW })
      .pipe(map(toPayStatements));
  }

  getThirdPartyStatementDetail(eeid: string, id: string): Observable<ThirdPartyStatementDetail> {
    return this.gateway
      .get<ThirdPartyStatementDetail>(gatewayPath`/api/v1/pay/employees/${eeid}/third-party-statements/${id}`, RAW)
      .pipe(map((statement) => recordIn(statement, 'payId')));
  }

  getThirdPartyPayStatementYears(eeid: string, coid: string): Observable<readonly number[]> {
    const path = gatewayPath`/api/v1/pay/employees/${eeid}/companies/${coid}/third-party-statements/years`;
    return this.gateway.get<readonly number[]>(path, RAW).pipe(map(listIn));
  }

  getThirdPartyPayStatementYtdSummaryByYear(
    eeid: string,
    coid: string,
    year = String(new Date().getFullYear()),
  ): Observable<ThirdPartyPayYtdSummary> {
    return this.gateway
      .get<readonly YtdEntry[]>(gatewayPath`/api/v1/pay/employees/${eeid}/third-party-statements/ytd`, {
        params: { coid, year },
        ...RAW,
      })
      .pipe(map((entries) => toYtdSummary(entries, coid)));
  }

  getThirdPartyPayYtdSummaryByGenNumber(
    eeid: string,
    coid: string,
    genNumber: string,
  ): Observable<ThirdPartyPayYtdSummary> {
    return this.gateway
      .get<readonly YtdEntry[]>(gatewayPath`/api/v1/pay/employees/${eeid}/third-party-statements/${genNumber}/ytd`, {
        params: { coid },
        ...RAW,
      })
      .pipe(map((entries) => toYtdSummary(entries, coid)));
  }

  getThirdPartyPayPdf(eeid: string, id: string): Observable<ArrayBuffer> {
    return this.gateway
      .getFile(gatewayPath`/api/v1/pay/third-party-statements/${eeid}/${id}/pdf`, {
        ...RAW,
        onFailure: (error) =>
          this.logger.info('ThirdPartyPayService: Error getting Third Party Pay Pdf from server.', { error }),
      })
      .pipe(switchMap(toPdfBytes));
  }
}

function toYtdSummary([first]: readonly YtdEntry[], coid: string): ThirdPartyPayYtdSummary {
  if (!first) throw new Error('No summary provided');
  const { summary, currencyCode } = first;
  return {
    coid,
    companyName: summary.companyName,
    currencyCode,
    cultureIsoCode: null,
    isPayrollInUsa: null,
    sourceSystem: null,
    beginPayPeriod: null,
    endPayPeriod: null,
    netPay: summary.totalNetPayAmounts,
    earningsSummary: summary.totalEarnings,
    deductionsSummary: summary.totalEmployeeDeductions,
    taxesSummary: summary.totalEmployeeTaxes,
    earnings: null,
    deductions: null,
    payDistributions: null,
    taxes: null,
  };
}
