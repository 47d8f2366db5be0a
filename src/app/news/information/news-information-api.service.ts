import { HttpResponse } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { Observable, from, map, switchMap } from 'rxjs';
import { ENVIRONMENT } from '../../core/configuration/environment';
import { listIn } from '../../core/http/expected-answer';
import { GatewayPath, gatewayPath } from '../../core/http/gateway-address';
import { GatewayRequest } from '../../core/http/gateway-request';
import { getFileNameFromDispositionHeader, normalizeContentType } from '../../core/http/file-name';
import { sanitizeMarkup } from '../../ui-kit/pipes/markup.pipes';
import { NewsContentBox, NewsInfoFile, NewsInfoItem, NewsInfoSummarySection } from './news-information.model';

function titledIn<T extends { readonly title: string }>(answer: T | null): T {
  if (!answer?.title) throw new Error('The answer holds no news.');
  return answer;
}

/** Once for each answer: while a page is drawn there is no time for it. */
function itemsIn(answer: readonly NewsInfoItem[] | null): readonly NewsInfoItem[] {
  const holder = document.createElement('template');
  return listIn(answer).map((item) => {
    holder.innerHTML = sanitizeMarkup(item.text, 'NO_HTML');
    return { ...item, words: holder.content.textContent ?? '' };
  });
}

/** What the company has to tell: items in content boxes, with their files. */
@Injectable({ providedIn: 'root' })
export class NewsInformationApiService {
  private readonly gateway = inject(GatewayRequest);
  private readonly pageSize = inject(ENVIRONMENT).defaultPageSize;

  /** The newest items of each box. */
  getSummary(items: number): Observable<readonly NewsInfoSummarySection[]> {
    return this.gateway
      .get<NewsInfoSummarySection[] | null>(gatewayPath`api/v1/news-information/summary`, { params: { items } })
      .pipe(
        map(listIn),
        map((sections) => sections.map((section) => ({ ...section, content: itemsIn(section.content) }))),
      );
  }

  getLatestItems(items: number): Observable<readonly NewsInfoItem[]> {
    return this.gateway
      .get<NewsInfoItem[] | null>(gatewayPath`api/v1/news-information/latest`, { params: { items } })
      .pipe(map(itemsIn));
  }

  getNewsInfoItemsByContentBox(
    contentBoxId: number,
    page: number,
    limit?: number,
  ): Observable<readonly NewsInfoItem[]> {
    return this.gateway
      .get<NewsInfoItem[] | null>(gatewayPath`api/v1/news-information/content-boxes/${contentBoxId}/items`, {
        params: { page, limit: limit || this.pageSize },
      })
      .pipe(map(itemsIn));
  }

  getContentBoxById(id: number): Observable<NewsContentBox> {
    return this.gateway
      .get<NewsContentBox | null>(gatewayPath`api/v1/news-information/content-boxes/${id}`)
      .pipe(map(titledIn));
  }

  getContentById(id: number): Observable<NewsInfoItem> {
    return this.gateway
      .get<NewsInfoItem | null>(gatewayPath`api/v1/news-information/content/${id}`)
      .pipe(map(titledIn));
  }

  /** One that the text of an item names. */
  downloadFileFromPath(contentId: number, path: string, fileName?: string): Observable<NewsInfoFile> {
    return this.downloadFile(
      gatewayPath`api/v1/news-information/content/${contentId}/files`,
      contentId,
      path,
      fileName,
    );
  }

  downloadAttachment(contentId: number, reference: string): Observable<NewsInfoFile> {
    return this.downloadFile(
      gatewayPath`api/v1/news-information/content/${contentId}/attachment`,
      contentId,
      reference,
    );
  }

  /** However long it takes: files are large, and the user can give it up. */
  private downloadFile(path: GatewayPath, contentId: number, file: string, name?: string): Observable<NewsInfoFile> {
    return this.gateway
      .getFileResponse(path, { params: { path: file }, headers: { timeout: 'none' } })
      .pipe(switchMap((response) => from(this.toFile(response, contentId, name))));
  }

  private async toFile({ headers, body }: HttpResponse<Blob>, contentId: number, name?: string): Promise<NewsInfoFile> {
    const disposition = headers.get('Content-Disposition');
    if (!disposition || !body) throw new Error('Non-file response received.');
    const sentName = getFileNameFromDispositionHeader(disposition);
    return {
      contentId,
      fileName: name || sentName,
      contentType: normalizeContentType(sentName, headers.get('Content-Type')),
      contentLength: headers.get('Content-Length'),
      data: await body.arrayBuffer(),
    };
  }
}
