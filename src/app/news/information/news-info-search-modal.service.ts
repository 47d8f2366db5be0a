import { Injectable, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { ContentSearchService } from '../../core/news/content-search.service';
import {
  ClearNewsAndInformationShared,
  ContentSearchResult,
  ContentSearchResultType,
} from '../../core/news/content-search.state';
import { SearchModalService } from '../../ui-kit/search-modal/search-modal.service';
import { NewsInformationService } from './news-information.service';

/** Searches within one content box, or everywhere. */
@Injectable({ providedIn: 'root' })
export class NewsInfoSearchModalService {
  private readonly search = inject(ContentSearchService);
  private readonly modal = inject(SearchModalService);
  private readonly news = inject(NewsInformationService);
  private readonly store = inject(Store);

  showSearch(contentBoxId?: number): void {
    // the last search may have been another box's
    this.store.dispatch(ClearNewsAndInformationShared());
    const { openSearchResult, ...config } = this.search.getSearchConfig(contentBoxId, (value, type) => {
      if (type === ContentSearchResultType.CONTENTBOX) this.news.navigateToCategoryPage(Number(value));
      else this.news.showContentItem(Number(value));
    });
    void this.modal.show<ContentSearchResult>({
      ...config,
      onSelect: ({ value, type }) => openSearchResult?.(value, type),
    });
  }
}
