/*
 * Reads knowledge base articles and categories from the gateway, as cursor pages or as single
 * records. Both services build a path and leave the call itself to the base class
 * HrsdGatewayService.
 */
import { Injectable } from '@angular/core';
import { Observable } from 'rxjs';
import { gatewayPath } from '../../core/http/gateway-address';
import { HrsdGatewayService } from './hrsd-gateway.service';
import { ArticleFilter, HrsdArticle, HrsdCategory, HrsdPage } from './hrsd.records';

/** A shorter text finds nothing: without it the service would give all articles. */
export const ARTICLE_SEARCH_FROM = 3;

@Injectable({ providedIn: 'root' })
export class HrsdArticlesService extends HrsdGatewayService {
  /**
   * Text below ARTICLE_SEARCH_FROM goes out as undefined: `ab` has 2 characters and is dropped,
   * `abc` is sent. The call is still made, then without a search, so a caller that wants nothing
   * found for short text must check the length beforehand.
   */
  getArticles(filter: ArticleFilter, perPage?: number, cursor?: string | null): Observable<HrsdPage<HrsdArticle>> {
    const { searchText, sort } = filter;
    return this.getPage(gatewayPath`api/v2/employee/knowledge-base-articles`, {
      perPage,
      embeddedInfo: filter.embeddedInfo,
      featuredOnEmployeeHomepage: filter.featuredOnEmployeeHomepage,
      permanentOnEmployeeHomepage: filter.permanentOnEmployeeHomepage,
      onceOnEmployeeHomepage: filter.onceOnEmployeeHomepage,
      categoriesIds: filter.categoriesIds,
      searchText: searchText && searchText.length >= ARTICLE_SEARCH_FROM ? searchText : undefined,
      sort: sort || undefined,
      cursor,
    });
  }

  getArticleDetails(id: string): Observable<HrsdArticle> {
    return this.get(gatewayPath`api/v2/employee/knowledge-base-articles/${id}`);
  }
}

@Injectable({ providedIn: 'root' })
export class HrsdCategoriesService extends HrsdGatewayService {
  /**
   * Without a cursor this asks from the start of the list; the nextCursor of one page is the
   * cursor for the following one.
   */
  getCategories(perPage?: number, cursor?: string | null): Observable<HrsdPage<HrsdCategory>> {
    return this.getPage(gatewayPath`api/v2/employee/knowledge-base-categories`, { perPage, cursor });
  }

  getCategoryDetail(id: string): Observable<HrsdCategory> {
    return this.get(gatewayPath`api/v2/employee/knowledge-base-categories/${id}`);
  }
}
