/*
 * Builds the gateway requests for the withholding tax forms of two countries and turns the answers
 * into values that callers can use. The base class keeps one address prefix for W4 and one for
 * TD1, and its helper puts a prefix in front of a checked path. The services for current forms,
 * history, pending counts and submission each offer a W4 and a TD1 method that differ in the
 * prefix alone and hand it to one shared private method. The preview service chooses the prefix by
 * the type of tax, and waits for the gateway address and the tenant before it asks for a
 * questionnaire.
 */
import { Injectable, inject } from '@angular/core';
import { Observable, combineLatest, filter, map, switchMap, take } from 'rxjs';
import { parseDay } from '../../core/dates/calendar-day';
import { listIn } from '../../core/http/expected-answer';
import { GatewayPath, gatewayPath } from '../../core/http/gateway-address';
import { GatewayRequest } from '../../core/http/gateway-request';
import { urlJoin } from '../../core/http/url-join';
import { toPdfBytes } from '../../core/lists/remote-documents';
import { ApiBaseUrlToken, TenantIdToken } from '../../core/session/session';
import { formEnginePath } from '../form-engine-path';
import {
  CurrentWithholdingForm,
  TypeOfTax,
  WithholdingForm,
  WithholdingFormPreviewRequest,
  WithholdingFormSubmitRequest,
  WithholdingFormSubmitResponse,
  WithholdingQuestionnaire,
  isCanadian,
} from './withholding.model';

/** Failures come as they are: the pages explain them. */
const AS_IT_COMES = { keepError: true };
/**
 * The nested `headers` object is replaced as a whole by a later spread, not merged. Whoever adds a
 * header to these options must spread `JSON_BODY.headers` again, as `getPreviewPdf` does, or the
 * content type is lost.
 */
const JSON_BODY = { ...AS_IT_COMES, headers: { 'Content-Type': 'application/json' } };

/** The forms of both countries stand at the gateway in the same way, each below an address of its own. */
export abstract class WithholdingFormsBaseService {
  protected readonly gateway = inject(GatewayRequest);
  protected readonly baseW4EndpointUrl = '/api/v1/pay/w4';
  protected readonly baseTD1EndpointUrl = '/api/v1/pay/td1';

  /** `rest` is a path of `gatewayPath`, which has checked its ids. */
  protected at(base: string, { texts: [first, ...others], ids }: GatewayPath): GatewayPath {
    // Only the first text takes the prefix: '/history/' below the W4 base becomes
    // '/api/v1/pay/w4/history/'. The other texts and the ids keep their number and order, so each
    // id still stands between the same two texts.
    return { texts: [base + first, ...others], ids };
  }
}

@Injectable({ providedIn: 'root' })
export class WithholdingFormsService extends WithholdingFormsBaseService {
  getW4Current(): Observable<readonly CurrentWithholdingForm[]> {
    return this.getCurrent(this.baseW4EndpointUrl);
  }
  getTD1Current(): Observable<readonly CurrentWithholdingForm[]> {
    return this.getCurrent(this.baseTD1EndpointUrl);
  }

  private getCurrent(base: string): Observable<readonly CurrentWithholdingForm[]> {
    return this.gateway
      .get<readonly CurrentWithholdingForm[]>(this.at(base, gatewayPath`/current`), AS_IT_COMES)
      .pipe(map(listIn));
  }
}

@Injectable({ providedIn: 'root' })
export class WithholdingFormsHistoryService extends WithholdingFormsBaseService {
  getW4History(): Observable<readonly WithholdingForm[]> {
    return this.getHistory(this.baseW4EndpointUrl);
  }
  getTD1History(): Observable<readonly WithholdingForm[]> {
    return this.getHistory(this.baseTD1EndpointUrl);
  }
  getW4HistoryPdf(historyId: string): Observable<ArrayBuffer> {
    return this.getPdf(this.baseW4EndpointUrl, historyId);
  }
  getTD1HistoryPdf(historyId: string): Observable<ArrayBuffer> {
    return this.getPdf(this.baseTD1EndpointUrl, historyId);
  }

  private getHistory(base: string): Observable<readonly WithholdingForm[]> {
    // The spread has to come before `effectiveDate`: the parsed day then replaces the one from the
    // answer. The other way round, the unparsed value would win.
    return this.gateway
      .get<readonly WithholdingForm[]>(this.at(base, gatewayPath`/history/all`), AS_IT_COMES)
      .pipe(map((forms) => listIn(forms).map((form) => ({ ...form, effectiveDate: parseDay(form.effectiveDate) }))));
  }

  private getPdf(base: string, historyId: string): Observable<ArrayBuffer> {
    return this.gateway
      .getFile(this.at(base, gatewayPath`/history/${historyId}/pdf`), AS_IT_COMES)
      .pipe(switchMap(toPdfBytes));
  }
}

@Injectable({ providedIn: 'root' })
export class WithholdingFormsPendingCountService extends WithholdingFormsBaseService {
  getW4PendingCount(): Observable<number> {
    return this.getCount(this.baseW4EndpointUrl);
  }
  getTD1PendingCount(): Observable<number> {
    return this.getCount(this.baseTD1EndpointUrl);
  }

  private getCount(base: string): Observable<number> {
    return this.gateway.get<{ readonly count?: unknown }>(this.at(base, gatewayPath`/pending/count`), AS_IT_COMES).pipe(
      map(({ count }) => {
        // Only the type is checked, so 0 is a valid count, while a missing count, null or the text
        // '3' is refused. Thrown inside `map`, the error reaches the subscriber as a failure of
        // the stream, like a failed request.
        if (typeof count !== 'number') throw new Error('The answer holds no number of pending forms.');
        return count;
      }),
    );
  }
}

@Injectable({ providedIn: 'root' })
export class WithholdingFormsSubmitService extends WithholdingFormsBaseService {
  submitW4Form(request: WithholdingFormSubmitRequest): Observable<WithholdingFormSubmitResponse> {
    return this.submitForm(this.baseW4EndpointUrl, request);
  }
  submitTD1Form(request: WithholdingFormSubmitRequest): Observable<WithholdingFormSubmitResponse> {
    return this.submitForm(this.baseTD1EndpointUrl, request);
  }

  private submitForm(
    base: string,
    { taxCode, formId, formData, approvers = [] }: WithholdingFormSubmitRequest,
  ): Observable<WithholdingFormSubmitResponse> {
    // The form data is encoded twice: `{ a: 1 }` becomes the text '{"a":1}' in `formToSave`,
    // inside a body that is itself JSON. A request without approvers sends an empty list.
    return this.gateway.post(
      this.at(base, gatewayPath`/tax-codes/${taxCode}/fe-forms/${formId}`),
      { formToSave: JSON.stringify(formData), approvers },
      JSON_BODY,
    );
  }
}

/** The form engine of the tenant: what it is to show, and what it makes of the answers. */
@Injectable({ providedIn: 'root' })
export class WithholdingFormsPreviewService extends WithholdingFormsBaseService {
  /**
   * Both this and the gateway address are streams that may give an empty value at first, which is
   * why `getQuestionnaire` filters them before it sends anything.
   */
  private readonly tenantId$ = inject(TenantIdToken);
  private readonly gatewayUrl$ = inject(ApiBaseUrlToken);

  /** The form of that kind which the employee may fill in now, with what is known already. */
  getQuestionnaire(typeOfTax: TypeOfTax): Observable<WithholdingQuestionnaire> {
    const base = isCanadian(typeOfTax) ? this.baseTD1EndpointUrl : this.baseW4EndpointUrl;
    // `take(1)` must stay behind the filter: in front of it, a first pair with an empty value
    // would end the stream without any request. Because of it, a later change of tenant doesn't
    // ask again for a questionnaire already requested.
    return combineLatest([this.gatewayUrl$, this.tenantId$]).pipe(
      filter(([gatewayUrl, tenantId]) => !!gatewayUrl && !!tenantId),
      take(1),
      switchMap(([gatewayUrl, tenantId]) =>
        this.gateway
          .get<Omit<WithholdingQuestionnaire, 'baseUrl'>>(
            this.at(base, gatewayPath`/fe-forms/${typeOfTax}`),
            AS_IT_COMES,
          )
          .pipe(
            map((answer) => {
              // An answer of null and one with an empty `formPath` fail in the same way, before a
              // `baseUrl` is put together for a form that can't be shown.
              if (!answer?.formPath) throw new Error('The answer holds no form to fill in.');
              // the engine's scripts run in the app's own frame: they come from the tenant's gateway and nowhere else
              return { ...answer, baseUrl: urlJoin(gatewayUrl, 'api/v1/form-engine', encodeURIComponent(tenantId!)) };
            }),
          ),
      ),
    );
  }

  /** The filled-in form as it would be kept. */
  getPreviewPdf({ tenantId, formPath, formData }: WithholdingFormPreviewRequest): Observable<ArrayBuffer> {
    // The tenant comes from the request here and not from `tenantId$`, so nothing is waited for.
    // The path is made by `formEnginePath` and takes neither the W4 nor the TD1 prefix.
    return this.gateway
      .makeFile(formEnginePath(tenantId, 'getFormPdf', formPath), formData, {
        ...JSON_BODY,
        headers: { ...JSON_BODY.headers, Accept: 'application/pdf' },
      })
      .pipe(switchMap(toPdfBytes));
  }
}
