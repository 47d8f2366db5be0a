import { NgTemplateOutlet } from '@angular/common';
import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  EventEmitter,
  OnDestroy,
  OnInit,
  Output,
  afterRenderEffect,
  booleanAttribute,
  computed,
  effect,
  inject,
  input,
  linkedSignal,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import { IonCard } from '@ionic/angular/ion-card';
import { IonInfiniteScroll } from '@ionic/angular/ion-infinite-scroll';
import { IonInfiniteScrollContent } from '@ionic/angular/ion-infinite-scroll-content';
import { IonList } from '@ionic/angular/ion-list';
import { TranslocoPipe } from '@jsverse/transloco';
import { FailureBoardComponent } from '../banner/failure-board.component';
import { PageLoad, failuresOf } from '../banner/failures';
import { PageAction } from '../page-action/page-action';
import { KeptPlace } from './kept-place';
import { ListItemActionComponent } from './list-item-action.component';
import { ListPlaceholderComponent } from './list-placeholder.component';
import { ListSpinnerComponent } from './list-spinner.component';
import { AT_ONCE, PullToRefresh } from './pull-to-refresh';

type Completable = Event & { readonly target: { complete(): Promise<void> } };

/**
 * The frame of every paged list. It loads nothing itself: the page owns items and flags, the list turns what the user
 * does into outputs. Rows stay when they can't be loaded anew, and the list says so above them: whoever doesn't find
 * among them what they have just done would do it again.
 */
@Component({
  selector: 'pxa-infinite-list',
  imports: [
    FailureBoardComponent,
    IonCard,
    IonInfiniteScroll,
    IonInfiniteScrollContent,
    IonList,
    ListItemActionComponent,
    ListPlaceholderComponent,
    ListSpinnerComponent,
    NgTemplateOutlet,
    TranslocoPipe,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ng-template #rows><ng-content /></ng-template>
    <ng-template #itemArea>
      @if (wrapInList()) {
        <ion-list [lines]="lines()"><ng-container [ngTemplateOutlet]="rows" /></ion-list>
      } @else {
        <ng-container [ngTemplateOutlet]="rows" />
      }
    </ng-template>
    <ng-template #message>
      @if (failure(); as error) {
        <pxa-list-placeholder
          [error]="error"
          [actions]="actions()"
          [showRetry]="!actions()?.length"
          (retry)="reload.emit()"
          >{{ lblErrorToken() ?? 'mobile.error.landingErrorMessage' | transloco }}</pxa-list-placeholder
        >
      } @else {
        <pxa-list-placeholder kind="empty" [imgSrc]="emptyIllustrationSrc()">{{
          lblEmptyToken() ?? '' | transloco
        }}</pxa-list-placeholder>
      }
    </ng-template>

    @if (hasItems()) {
      @if (areRowsOld()) {
        <pxa-failure-board indented [loads]="rowLoads()" />
      }
      @if (wrapInCard()) {
        <ion-card><ng-container [ngTemplateOutlet]="itemArea" /></ion-card>
      } @else {
        <ng-container [ngTemplateOutlet]="itemArea" />
      }
      @if (moreFailed()) {
        <pxa-list-item-action role="alert" [action]="moreAgain" />
      }
      <ion-infinite-scroll #end [disabled]="!canLoadMore()" (ionInfinite)="requestMore($event)">
        <ion-infinite-scroll-content loadingSpinner="crescent" />
      </ion-infinite-scroll>
    } @else if (loading() && !refreshing()) {
      <pxa-list-spinner rows="6" [wrapInCard]="spinnerWrapInCard()" />
    } @else if (useEmptyTemplate() && !failure()) {
      <ng-container [ngTemplateOutlet]="rows" />
    } @else if (messageWrapInCard()) {
      <ion-card><ng-container [ngTemplateOutlet]="message" /></ion-card>
    } @else {
      <ng-container [ngTemplateOutlet]="message" />
    }
  `,
})
export class InfiniteListComponent implements OnInit, OnDestroy {
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  /** The rows' data, or true when the page only signals that there is content. */
  readonly items = input<unknown>([]);
  readonly hasMore = input(false, { transform: booleanAttribute });
  readonly loading = input(true, { transform: booleanAttribute });
  readonly error = input<unknown>(false);
  readonly wrapInCard = input(false, { transform: booleanAttribute });
  readonly wrapInList = input(false, { transform: booleanAttribute });
  readonly messageWrapInCard = input(false, { transform: booleanAttribute });
  readonly spinnerWrapInCard = input(true, { transform: booleanAttribute });
  readonly lines = input<'full' | 'inset' | 'none'>('none');
  readonly useEmptyTemplate = input(false, { transform: booleanAttribute });
  /** Off where the page around it is refreshed as a whole. */
  readonly hasRefresher = input(true);
  readonly actions = input<readonly PageAction[] | null>();
  readonly lblErrorToken = input<string>();
  readonly lblEmptyToken = input<string>();
  readonly emptyIllustrationSrc = input<string>();

  // Emitters rather than output(): what the list offers depends on whether anybody listens.
  @Output() readonly loadMore = new EventEmitter<void>();
  @Output() readonly refreshData = new EventEmitter<void>();
  @Output() readonly reload = new EventEmitter<void>();
  @Output() readonly loadingCompleted = new EventEmitter<void>();

  protected readonly hasItems = computed(() => {
    const items = this.items();
    return Array.isArray(items) ? items.length > 0 : Boolean(items);
  });
  protected readonly refreshing = signal(false);
  /** While a message is being refreshed it stays: nobody knows yet that there is nothing. */
  protected readonly failure = linkedSignal<{ error: unknown; isWaiting: boolean }, unknown>({
    source: () => ({ error: this.error(), isWaiting: this.loading() && this.refreshing() }),
    computation: ({ error, isWaiting }, before) => (isWaiting && before ? before.value : error),
  });

  /** What was asked for last: the rows, as after a change, or those below them. Null if that was before this visit. */
  private readonly lastLoad = signal<'rows' | 'more' | null>(null);
  private readonly hasPages = computed(() => this.hasMore() && this.loadMore.observed);
  private readonly rowsError = computed(() => {
    // a visit asks anew for rows that have failed, so an older failure is that of a later page, if there is one
    const isOfMore = (this.lastLoad() ?? (this.hasPages() ? 'more' : 'rows')) === 'more';
    return isOfMore ? null : this.error();
  });
  protected readonly rowLoads = computed((): readonly PageLoad[] => [
    { state: { loading: this.loading(), error: this.rowsError() }, load: () => this.loadAnew() },
  ]);
  protected readonly areRowsOld = failuresOf(this.rowLoads).error;
  /** The rows that are there don't tell that those below them are missing. */
  protected readonly moreFailed = computed(
    () => this.lastLoad() === 'more' && !this.loading() && !!this.error() && this.hasPages(),
  );
  protected readonly moreAgain: PageAction = {
    label: { translationKey: 'mobile.error.landingErrorMessage' },
    handler: () => this.askForMore(),
  };

  protected readonly canLoadMore = computed(() => this.hasPages() && !this.moreFailed() && !this.areRowsOld());
  private readonly end = viewChild<unknown, ElementRef<HTMLElement>>('end', { read: ElementRef });

  private pull?: PullToRefresh;
  private place?: Promise<KeptPlace | undefined>;
  private waitingScroll?: Completable;
  /** How far down the rows reached when the last page was asked for without scrolling. */
  private filledTo?: number;
  private wasLoading?: boolean;
  /** The page was asked for more and hasn't said yet that it is loading. */
  private hasAsked = false;

  constructor() {
    effect(() => {
      const loading = this.loading();
      if (loading && !this.wasLoading) this.lastLoad.set(this.hasAsked ? 'more' : 'rows');
      this.hasAsked = false;
      if (!loading && this.wasLoading !== false) untracked(() => this.completeLoading());
      this.wasLoading = loading;
    });
    afterRenderEffect(() => {
      const isLoading = this.loading();
      if (this.items() && !isLoading) void this.place?.then((place) => place?.rowsCame());
    });
    // scrolling alone never finds the end of rows that don't fill the screen
    afterRenderEffect((onCleanup) => {
      const end = this.end()?.nativeElement;
      const isLoading = this.loading();
      if (!end || !this.canLoadMore()) this.filledTo = undefined;
      else if (!isLoading && typeof IntersectionObserver !== 'undefined') {
        const observer = new IntersectionObserver((entries) =>
          this.fillScreen(end, entries.at(-1)?.isIntersecting ?? false),
        );
        observer.observe(end);
        onCleanup(() => observer.disconnect());
      }
    });
  }

  ngOnInit(): void {
    if (this.loadMore.observed) {
      this.place = KeptPlace.of(this.host, () => {
        if (!this.canLoadMore()) return false;
        this.askForMore();
        return true;
      });
    }
    if (!this.refreshData.observed || !this.hasRefresher()) return;
    this.pull = PullToRefresh.attachTo(this.host, () => {
      // its own spinner says so already, and in a tab that nobody has opened yet no load begins
      const isFirstLoad = this.loading() && !this.hasItems();
      this.refreshing.set(!isFirstLoad);
      this.lastLoad.set('rows');
      this.refreshData.emit();
      if (isFirstLoad) this.pull?.complete();
      else this.endWithoutLoad();
    });
  }

  ngOnDestroy(): void {
    this.pull?.remove();
    void this.place?.then((place) => place?.remove());
  }

  protected requestMore(event: Event): void {
    this.waitingScroll = event as Completable;
    this.askForMore();
  }

  /** Scrolling and a screen that isn't full may ask at the same moment. */
  private askForMore(): void {
    if (this.loading() || this.hasAsked) return;
    this.hasAsked = true;
    this.lastLoad.set('more');
    this.loadMore.emit();
    this.endWithoutLoad();
  }

  private loadAnew(): void {
    (this.reload.observed ? this.reload : this.refreshData).emit();
  }

  /** What is at hand already comes at once: the list then never sees a load begin, and so none end. */
  private endWithoutLoad(): void {
    setTimeout(() => {
      if (this.loading()) return;
      this.hasAsked = false;
      if (this.refreshing() || this.waitingScroll) this.completeLoading();
    }, AT_ONCE);
  }

  private fillScreen(end: HTMLElement, isInView: boolean): void {
    // a page that brought no rows would be followed by the next one for ever
    const isStuck = end.offsetTop === this.filledTo;
    this.filledTo = isInView ? end.offsetTop : undefined;
    if (isInView && !isStuck) this.askForMore();
  }

  private completeLoading(): void {
    if (this.refreshing()) this.pull?.complete();
    this.refreshing.set(false);
    void this.waitingScroll?.target.complete();
    this.waitingScroll = undefined;
    this.loadingCompleted.emit();
  }
}
