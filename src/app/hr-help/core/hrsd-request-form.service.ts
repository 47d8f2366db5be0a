/*
 * Finds the request forms that match a filter and loads the full definition of a single one. The
 * list gives summaries without their cursor, so a caller that wants another page must have the
 * cursor from elsewhere.
 */
import { Injectable } from '@angular/core';
import { Observable, map } from 'rxjs';
import { gatewayPath } from '../../core/http/gateway-address';
import { HrsdGatewayService } from './hrsd-gateway.service';
import { HrsdRequestForm, HrsdRequestFormSummary } from './request-form.records';

/** A shorter text finds nothing: without it the service would give all forms. */
export const FORM_SEARCH_FROM = 4;

export interface RequestFormsFilter {
  readonly perPage?: number;
  /** The category's slug. */
  readonly categoryId?: string;
  readonly isDefault?: boolean;
  readonly sort?: string;
  readonly featured?: boolean;
  readonly nextCursor?: string;
  readonly languageCode?: string;
  readonly searchText?: string;
}

@Injectable({ providedIn: 'root' })
export class HrsdRequestFormService extends HrsdGatewayService {
  getRequestForms(filter: RequestFormsFilter): Observable<readonly HrsdRequestFormSummary[]> {
    const { perPage, categoryId, isDefault, sort, featured, nextCursor, languageCode, searchText } = filter;
    // A search needs a language and at least four characters: 'visa' with 'en-us' is sent, while
    // 'tax' leaves out both parameters and gives the unsearched list. Callers have to hold back
    // shorter texts themselves.
    const isSearch = !!languageCode && !!searchText && searchText.length >= FORM_SEARCH_FROM;
    // Empty texts and 0 become undefined, but isDefault and featured go on as they are: false is
    // an answer of its own, and || would lose it.
    return this.getPage<HrsdRequestFormSummary>(gatewayPath`api/v2/employee/request-forms`, {
      perPage: perPage || undefined,
      categoryId: categoryId || undefined,
      isDefault,
      sort: sort || undefined,
      featured,
      nextCursor: nextCursor || undefined,
      ...(isSearch && { languageCode, searchText }),
    }).pipe(map(({ items }) => items));
  }

  getRequestFormDetail(formId: string): Observable<HrsdRequestForm> {
    return this.get(gatewayPath`api/v2/employee/request-forms/${formId}`);
  }
}
