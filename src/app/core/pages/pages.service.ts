import { Injectable } from '@angular/core';
import { NEVER, Observable } from 'rxjs';
import { PageFeatureFlags, PageMetadata } from './page-metadata';

export interface PageIndexEntry {
  readonly pageId: string;
  readonly label?: string;
  readonly searchKeywords?: string;
}

/** Turns page ids into routes and tells whether a page is enabled for the current user. */
@Injectable({ providedIn: 'root' })
export class PagesService {
  getFeatureFlags(_pageIdOrRoute: string): PageFeatureFlags | undefined {
    return undefined;
  }
  isPageEnabled(_pageIdOrRoute: string): Observable<boolean> {
    return NEVER;
  }
  getRoute(_pageId: string): string | undefined {
    return undefined;
  }
  getPageByPageName(_pageId: string): PageMetadata | undefined {
    return undefined;
  }
  getTabPages(): readonly PageMetadata[] {
    return [];
  }
  searchIndex(_text: string): Observable<readonly PageIndexEntry[]> {
    return NEVER;
  }
  initializePageDataIndex(): void {}
}
