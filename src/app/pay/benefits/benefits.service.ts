import { Injectable, inject } from '@angular/core';
import { Observable, map } from 'rxjs';
import { toDayOfServer } from '../../core/dates/date-format';
import { listIn, recordIn } from '../../core/http/expected-answer';
import { gatewayPath } from '../../core/http/gateway-address';
import { GatewayRequest } from '../../core/http/gateway-request';
import { MYSELF } from '../../core/ids/employee-id';
import { CompanyBenefit, CompanyBenefitsSummary } from './benefits.model';

type Raw = Readonly<Record<string, unknown>>;

const DAYS = ['seniorityDate', 'coverageStart', 'coverageStop', 'deductionStart', 'deductionStop'];

/** A benefit with an amount of null has no amount: another field tells its coverage. */
const withoutNulls = (record: Raw): Raw =>
  Object.fromEntries(
    Object.entries(record)
      .map(([field, value]) => [field, DAYS.includes(field) ? toDayOfServer(value as string) : value] as const)
      .filter(([, value]) => value !== null && value !== undefined),
  );

const toSummary = (answer: Raw): CompanyBenefitsSummary => {
  const { benefits, ...summary } = withoutNulls(answer);
  return {
    ...(summary as unknown as CompanyBenefitsSummary),
    ...(Array.isArray(benefits) && {
      benefits: benefits.map((benefit: Raw) => withoutNulls(benefit) as unknown as CompanyBenefit),
    }),
  };
};

@Injectable({ providedIn: 'root' })
export class BenefitsService {
  private readonly gateway = inject(GatewayRequest);

  getBenefitsSummaries(): Observable<readonly CompanyBenefitsSummary[]> {
    return this.gateway
      .get<readonly Raw[]>(gatewayPath`/api/v1/benefits/employees/${MYSELF}`, {
        caller: 'BenefitsService.getBenefitsSummaries',
        keepError: true,
      })
      .pipe(map((answer) => listIn(answer).map(toSummary)));
  }

  getCompanyBenefits(companyId: string): Observable<CompanyBenefitsSummary> {
    return this.gateway
      .get<Raw>(gatewayPath`/api/v1/benefits/employees/${MYSELF}/companies/${companyId}`, {
        caller: 'BenefitsService.getCompanyBenefits',
        keepError: true,
      })
      .pipe(map((answer) => toSummary(recordIn(answer, 'companyId'))));
  }
}
