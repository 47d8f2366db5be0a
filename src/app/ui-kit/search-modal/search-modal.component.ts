import { ChangeDetectionStrategy, Component, computed, inject, input, signal, viewChild } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { TranslocoPipe } from '@jsverse/transloco';
import { Observable, of, switchMap } from 'rxjs';
import { ModalController } from '../../core/overlays/modal-controller';
import { OrvoIcon } from '../../../ds/orvo-icon';
import { InfiniteListComponent } from '../list/infinite-list.component';
import { ListItemActionComponent } from '../list/list-item-action.component';
import { ListPlaceholderComponent } from '../list/list-placeholder.component';
import { ListSpinnerComponent } from '../list/list-spinner.component';
import { PageAction } from '../page-action/page-action';
import { HighlightPipe } from '../pipes/markup.pipes';
import { LocalizedStringPipe } from '../pipes/text.pipes';
import { RowComponent } from '../rows/row.component';
import { RowsComponent } from '../rows/rows.component';
import { SearchBarComponent } from '../search-bar/search-bar.component';
import { SheetComponent } from '../sheet/sheet.component';
import { SearchConfig, SearchResult } from './search-modal.model';

@Component({
  selector: 'pxa-search-modal',
  imports: [
    HighlightPipe,
    InfiniteListComponent,
    ListItemActionComponent,
    ListPlaceholderComponent,
    ListSpinnerComponent,
    LocalizedStringPipe,
    OrvoIcon,
    RowComponent,
    RowsComponent,
    SearchBarComponent,
    SheetComponent,
    TranslocoPipe,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page' },
  template: `
    <pxa-sheet [sheetTitle]="'pellix.Search' | transloco">
      <pxa-search-bar
        [filterEnabled]="false"
        [placeHolderKey]="config().placeHolder?.translationKey"
        (inputChanged)="search($event)"
      />
      @if (text()) {
        <pxa-infinite-list
          lblEmptyToken="selmo.mob_no_records_found"
          [items]="results()"
          [loading]="!!loading()"
          [hasMore]="!!hasMore()"
          [error]="error()"
          (loadMore)="config().searchResults.loadMore?.()"
          (reload)="searchAgain()"
        >
          <ul pxaRows>
            @for (result of results(); track result.value) {
              <li>
                <button pxaRow type="button" (click)="choose(result)">
                  @if (result.icon; as icon) {
                    <orvo-icon rowIcon aria-hidden="true" [name]="icon" />
                  }
                  <span [innerHTML]="result.label | pxaLocalizedString | pxaHighlight: text()"></span>
                  @if (result.subLabel; as line) {
                    <span rowLine>{{ line | pxaLocalizedString }}</span>
                  }
                </button>
              </li>
            }
          </ul>
          <!-- what is there may come from one of several sources -->
          @if (loading()) {
            <pxa-list-spinner wrapInCard rows="1" />
          } @else if (error()) {
            <pxa-list-item-action role="alert" [action]="again" />
          }
        </pxa-infinite-list>
      } @else if (recent()?.length) {
        <ul pxaRows data-automation="recent-searches">
          @for (result of recent(); track result.value) {
            <li>
              <button pxaRow type="button" (click)="choose(result)">{{ result.label | pxaLocalizedString }}</button>
            </li>
          }
        </ul>
      } @else if (recentTexts()?.length) {
        <ul pxaRows data-automation="recent-searches">
          @for (text of recentTexts(); track text) {
            <li>
              <button pxaRow type="button" (click)="searchFor(text)">
                <orvo-icon rowIcon aria-hidden="true" name="time-outline" />
                {{ text }}
              </button>
            </li>
          }
        </ul>
      } @else if (config().hint; as hint) {
        <pxa-list-placeholder kind="empty">{{ hint | pxaLocalizedString }}</pxa-list-placeholder>
      }
    </pxa-sheet>
  `,
})
export class SearchModalComponent {
  private readonly modals = inject(ModalController);
  readonly config = input.required<SearchConfig>();

  protected readonly text = signal('');
  private readonly source = computed(() => this.config().searchResults);
  protected readonly results = this.latest((source) => source.items());
  protected readonly loading = this.latest((source) => source.loading());
  protected readonly error = this.latest((source) => source.error());
  protected readonly hasMore = this.latest((source) => source.hasMore?.() ?? of(false));
  protected readonly recent = toSignal(
    toObservable(this.config).pipe(switchMap(({ recentSearches }) => recentSearches ?? of([]))),
  );
  protected readonly recentTexts = toSignal(
    toObservable(this.config).pipe(switchMap(({ recentTexts }) => recentTexts ?? of([]))),
  );
  private readonly bar = viewChild.required(SearchBarComponent);

  /** Called by the modal once it stands. */
  ionViewDidEnter(): void {
    void this.bar().setFocus();
  }

  protected readonly again: PageAction = {
    label: { translationKey: 'mobile.error.landingErrorMessage' },
    handler: () => this.searchAgain(),
  };

  protected search(event: Event): void {
    this.ask((event.target as HTMLInputElement).value ?? '');
  }

  protected searchFor(text: string): void {
    this.bar().write(text);
    this.ask(text);
  }

  private ask(text: string): void {
    this.text.set(text.trim());
    this.config().onSearch(this.text());
  }

  protected searchAgain(): void {
    const { searchResults, onSearch } = this.config();
    if (searchResults.refreshData) searchResults.refreshData();
    else onSearch(this.text());
  }

  protected choose(result: SearchResult): void {
    void this.modals.dismiss(result);
  }

  private latest<T>(read: (source: SearchConfig['searchResults']) => Observable<T>) {
    return toSignal(toObservable(this.source).pipe(switchMap(read)));
  }
}
