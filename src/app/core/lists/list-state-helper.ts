import {
  BehaviorSubject,
  EMPTY,
  Observable,
  Subscription,
  distinctUntilChanged,
  map,
  of,
  shareReplay,
  switchMap,
  take,
  tap,
} from 'rxjs';
import { LocalizedString } from '../text/localized-string';

export interface OptionItem<V = unknown> {
  readonly value: V;
  readonly label: LocalizedString;
}

export interface PageResult<T> {
  readonly data: readonly T[];
  readonly nextPage: number;
  readonly hasMore: boolean;
}

/** A list that grows page by page around one function that loads them. A page makes its own. */
export class ListStateHelper<T, V = T> {
  private entries: readonly T[] = [];
  private nextPage = 1;
  /** What is shown until the first page comes isn't part of the new list. */
  private isAnew = false;
  private loadPage: (page: number) => Observable<PageResult<T>> = () => EMPTY;
  private running?: Subscription;
  private readonly source$ = new BehaviorSubject<Observable<readonly T[]>>(of([]));
  private readonly hasMore$ = new BehaviorSubject(false);
  private readonly loading$ = new BehaviorSubject(false);
  private readonly error$ = new BehaviorSubject<unknown>(null);
  private readonly items$ = this.source$.pipe(
    switchMap((source) => source),
    tap((entries) => (this.entries = entries)),
    map((entries) => this.toItems(entries)),
    shareReplay({ bufferSize: 1, refCount: true }),
  );

  items(): Observable<readonly OptionItem<V>[]> {
    return this.items$;
  }
  hasMore(): Observable<boolean> {
    return this.hasMore$;
  }
  loading(): Observable<boolean> {
    return this.loading$.pipe(distinctUntilChanged());
  }
  /** The last failure, or null. */
  error(): Observable<unknown> {
    return this.error$;
  }

  setItems(source: Observable<readonly T[]>): void {
    this.startOver();
    this.source$.next(source);
  }

  setLoadMoreFn(loadPage: (page: number) => Observable<PageResult<T>>): void {
    this.loadPage = loadPage;
  }

  loadMore(): void {
    if (this.loading$.value) return;
    this.loading$.next(true);
    this.error$.next(null);
    this.running = this.loadPage(this.nextPage)
      .pipe(take(1))
      .subscribe({
        next: ({ data, nextPage, hasMore }) => {
          this.nextPage = nextPage;
          this.entries = this.isAnew ? data : [...this.entries, ...data];
          this.isAnew = false;
          this.source$.next(of(this.entries));
          this.hasMore$.next(hasMore);
        },
        error: (error: unknown) => {
          this.loading$.next(false);
          this.error$.next(error ?? true);
        },
        complete: () => this.loading$.next(false),
      });
  }

  /** A page on its way belongs to the list that was: its answer no longer counts. */
  refreshData(): void {
    this.startOver();
    this.isAnew = true;
    this.loadMore();
  }

  protected toItems(entries: readonly T[]): readonly OptionItem<V>[] {
    return entries.map((entry) => ({ value: entry as unknown as V, label: { value: String(entry) } }));
  }

  private startOver(): void {
    this.running?.unsubscribe();
    this.loading$.next(false);
    this.entries = [];
    this.isAnew = false;
    this.nextPage = 1;
  }
}

export interface CodeDescription {
  readonly code?: string | null;
  readonly description?: string | null;
}

/** The entries of a code table. */
export class CodeDescriptionListStateHelper extends ListStateHelper<CodeDescription, string> {
  constructor(private readonly options: { readonly displayCodeInLabel: boolean } = { displayCodeInLabel: true }) {
    super();
  }

  protected override toItems(entries: readonly CodeDescription[]): readonly OptionItem<string>[] {
    return entries.filter(Boolean).map(({ code, description }) => {
      const parts = this.options.displayCodeInLabel ? [code, description] : [description || code];
      return { value: code ?? '', label: { value: parts.filter(Boolean).join(' - ') } };
    });
  }
}
