import { Injectable, inject } from '@angular/core';
import { Observable, map, switchMap } from 'rxjs';
import { AuthManagementService } from '../../auth/reauthentication/auth-management.service';
import { WorkflowResponse } from '../../core/changes/workflow-response';
import { listIn } from '../../core/http/expected-answer';
import { gatewayPath } from '../../core/http/gateway-address';
import { GatewayRequest } from '../../core/http/gateway-request';
import { toPdfBytes } from '../../core/lists/remote-documents';
import { ConsentChange, YearEndAnswer, YearEndSummary, YearEndTaxForm } from './year-end.model';

/** The gateway's name for the year-end forms of a country. */
const segmentOf = (countryCode: string): string => (countryCode === 'USA' ? 'usa' : 'canada');

/** The forms that tell the tax office what was earned in a year, at the gateway. */
@Injectable({ providedIn: 'root' })
export class YearEndTaxFormsService {
  private readonly gateway = inject(GatewayRequest);
  private readonly authentication = inject(AuthManagementService);

  /** The summary brings the forms along. */
  getTaxFormsSummary(countryCode: string): Observable<YearEndAnswer> {
    return this.gateway
      .get<YearEndSummary & { readonly forms: readonly YearEndTaxForm[] }>(
        gatewayPath`/api/v1/pay/year-end/summary/${segmentOf(countryCode)}`,
        { keepError: true },
      )
      .pipe(
        map(({ forms, employeeSettings, ...summary }) => ({
          // nobody may have chosen anything yet
          summary: { ...summary, employeeSettings: { ...employeeSettings } },
          forms: listIn(forms),
        })),
      );
  }

  getYearEndFormPdf({ id, year }: Pick<YearEndTaxForm, 'id' | 'year'>): Observable<ArrayBuffer> {
    return this.gateway
      .getFile(gatewayPath`/api/v1/pay/year-end/forms/${year}/${id}/pdf`, {
        headers: this.authentication.attachHighRiskFeatureHttpHeader(),
        keepError: true,
      })
      .pipe(switchMap(toPdfBytes));
  }

  updateYearEndConsent(settings: ConsentChange): Observable<WorkflowResponse> {
    return this.gateway.put(gatewayPath`/api/v1/pay/year-end/settings/econsent`, settings, {
      headers: { 'Content-Type': 'application/json' },
      keepError: true,
    });
  }
}
