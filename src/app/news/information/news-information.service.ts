import { Injectable, Signal, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { Observable, defer, map, take } from 'rxjs';
import { RemoteCollection } from '../../core/lists/remote-collection';
import { RemoteValue } from '../../core/lists/remote-value';
import { newsInformationActions as actions } from './news-information.actions';
import { NewsContentBox, NewsInfoFile, NewsInfoFileKey, NewsInfoItem } from './news-information.model';
import {
  newsInformationFeature,
  selectBoxList,
  selectContentBox,
  selectItem,
  selectItemsOfBox,
  selectOpenedFile,
  selectPicture,
} from './news-information.state';

/** What the pages of news ask and order. */
@Injectable({ providedIn: 'root' })
export class NewsInformationService {
  private readonly store = inject(Store);

  readonly summary = this.store.selectSignal(newsInformationFeature.selectSummary);
  readonly latest = this.store.selectSignal(newsInformationFeature.selectLatest);
  readonly openedFile = this.store.selectSignal(selectOpenedFile);

  /** Undefined until it is known. */
  contentBoxById(id: number): Signal<NewsContentBox | undefined> {
    return this.store.selectSignal(selectContentBox(id));
  }
  listOfContentBox(id: number): Signal<RemoteCollection<NewsInfoItem>> {
    return this.store.selectSignal(selectBoxList(id));
  }
  newsInfoItemsByContentBoxId(id: number): Signal<readonly NewsInfoItem[]> {
    return this.store.selectSignal(selectItemsOfBox(id));
  }
  newsInfoItemById(id: number): Signal<RemoteValue<NewsInfoItem>> {
    return this.store.selectSignal(selectItem(id));
  }
  /** Null until it is there. Asks for one that nobody has asked for yet; after a failure for each that looks. */
  getPictureOnce(key: NewsInfoFileKey & { readonly path: string }): Observable<NewsInfoFile | null> {
    const picture$ = this.store.select(selectPicture(key));
    return defer(() => {
      picture$.pipe(take(1)).subscribe(({ value, loading }) => {
        if (!value && !loading) this.store.dispatch(actions.loadPicture(key));
      });
      return picture$.pipe(map(({ value }) => value));
    });
  }

  loadSummary(): void {
    this.store.dispatch(actions.loadSummary());
  }
  loadLatest(): void {
    this.store.dispatch(actions.loadLatest());
  }
  /** The next page, or anew from the first. */
  loadContentBoxItems(contentBoxId: number, refresh = false): void {
    this.store.dispatch(actions.loadContentBoxItems({ contentBoxId, refresh }));
  }
  loadContentItem(itemId: number): void {
    this.store.dispatch(actions.loadContentItem({ itemId }));
  }
  showContentItem(itemId: number): void {
    this.store.dispatch(actions.showContentItem({ itemId }));
  }
  navigateToCategoryPage(contentBoxId: number): void {
    this.store.dispatch(actions.openContentBox({ contentBoxId }));
  }
  /** The attachment of an item. */
  downloadAttachment({ contentId, url }: NewsInfoItem): void {
    this.store.dispatch(actions.openFile({ contentId, reference: url ?? '' }));
  }
  /** A file that the text of an item names. */
  downloadEmbeddedFile(contentId: number, path: string, fileName?: string): void {
    this.store.dispatch(actions.openFile({ contentId, path, reference: path, fileName }));
  }
  cancelDownload(itemId: number): void {
    this.store.dispatch(actions.cancelDownload({ itemId }));
  }
}
