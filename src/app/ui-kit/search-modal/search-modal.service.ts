import { Injectable, inject } from '@angular/core';
import { Observable } from 'rxjs';
import { ModalController } from '../../core/overlays/modal-controller';
import { OverlayOpener } from '../../core/overlays/overlay-opener.service';
import { LocalizedString } from '../../core/text/localized-string';

export interface SearchResult {
  readonly value: unknown;
  readonly label: LocalizedString;
  readonly subLabel?: LocalizedString;
  readonly icon?: string;
}

/** What a page lets the user search: it looks for the text and owns what was found. */
export interface SearchConfig<T extends SearchResult = SearchResult> {
  readonly onSearch: (text: string) => unknown;
  readonly searchResults: {
    items(): Observable<readonly T[] | null | undefined>;
    loading(): Observable<boolean>;
    error(): Observable<unknown>;
    hasMore?(): Observable<boolean>;
    loadMore?(): void;
    /** Searches for the same once more. */
    refreshData?(): void;
  };
  readonly onSelect?: (result: T) => unknown;
  /** Offered while nothing is typed. */
  readonly recentSearches?: Observable<readonly T[] | null | undefined>;
  readonly placeHolder?: LocalizedString;
}

/** A search over the whole screen. Choosing a result closes it. */
@Injectable({ providedIn: 'root' })
export class SearchModalService {
  private readonly modals = inject(ModalController);
  private readonly overlays = inject(OverlayOpener);
  private open?: HTMLIonModalElement;

  show<T extends SearchResult>(config: SearchConfig<T>): Promise<void> {
    return this.overlays.open(async () => {
      const { SearchModalComponent } = await import('./search-modal.component');
      const modal = await this.modals.create({
        component: SearchModalComponent,
        componentProps: { config },
        cssClass: 'fullscreen-modal',
      });
      this.open = modal;
      void modal.onDidDismiss<T>().then(({ data }) => {
        if (this.open === modal) this.open = undefined;
        if (data) config.onSelect?.(data);
      });
      return modal;
    });
  }

  dismiss(): void {
    void this.open?.dismiss();
  }
}
