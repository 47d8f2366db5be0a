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
  effect,
  inject,
  input,
  viewChild,
} from '@angular/core';
import { IonInfiniteScroll } from '@ionic/angular/ion-infinite-scroll';
import { IonInfiniteScrollContent } from '@ionic/angular/ion-infinite-scroll-content';
import { TranslocoPipe } from '@jsverse/transloco';
import { OrvoButton } from '../../../ds/orvo-button';
import { ListSpinnerComponent } from '../list/list-spinner.component';
import { AT_ONCE, PullToRefresh } from '../list/pull-to-refresh';

/** Its elements have their height by then. */
const DRAWN_AFTER = 500;

/** The body of a `kelq-page`: loading, failed, empty, or its content. */
@Component({
  selector: 'kelq-content-area',
  imports: [IonInfiniteScroll, IonInfiniteScrollContent, ListSpinnerComponent, OrvoButton, TranslocoPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (!contentLoaded() || (hasNoContent() && hasError())) {
      @if (hasError()) {
        <div class="message" role="alert">
          <p>{{ errorMessage() || ('mobile.common.error.somethingWentWrong' | transloco) }}</p>
          @if (errorRetry.observed) {
            <orvo-button emphasis="low" (click)="errorRetry.emit()">{{
              'mobile.common.tryAgain' | transloco
            }}</orvo-button>
          }
        </div>
      } @else {
        <pxa-list-spinner rows="6" wrapInCard />
      }
    } @else if (!hasNoContent()) {
      <ng-content />
      <ion-infinite-scroll #end [disabled]="!hasMoreContent()" (ionInfinite)="infiniteScroll.emit($event)">
        <ion-infinite-scroll-content loadingSpinner="crescent" />
      </ion-infinite-scroll>
    } @else {
      <div class="message">
        <ng-content select="[empty-state-illustration]" />
        @if (noContentMessage(); as text) {
          <p>{{ text }}</p>
        }
      </div>
    }
  `,
  styles: `
    :host {
      display: block;
    }
    .message {
      display: flex;
      flex-direction: column;
      align-items: center;
      padding: var(--orvo_sys_space_xl);
      text-align: center;
    }
  `,
})
export class KelqContentAreaComponent implements OnInit, OnDestroy {
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  readonly isLoading = input(false, { transform: booleanAttribute });
  readonly contentLoaded = input(false, { transform: booleanAttribute });
  readonly hasNoContent = input(false, { transform: booleanAttribute });
  readonly hasError = input(false, { transform: booleanAttribute });
  readonly hasMoreContent = input(false, { transform: booleanAttribute });
  readonly noContentMessage = input<string | null>();
  readonly errorMessage = input<string | null>();

  // Emitters rather than output(): what the page can do depends on whether anybody listens.
  @Output() readonly infiniteScroll = new EventEmitter<CustomEvent>();
  @Output() readonly pullToRefresh = new EventEmitter<void>();
  @Output() readonly errorRetry = new EventEmitter<void>();

  private readonly end = viewChild<unknown, ElementRef<HTMLElement>>('end', { read: ElementRef });
  private pull?: PullToRefresh;
  /** How far down the content reached when more was asked for without scrolling. */
  private filledTo?: number;

  constructor() {
    let wasLoading = false;
    effect(() => {
      const isLoading = this.isLoading();
      if (wasLoading && !isLoading) this.pull?.complete();
      wasLoading = isLoading;
    });
    // scrolling alone never finds the end of content that doesn't fill the screen
    afterRenderEffect((onCleanup) => {
      const end = this.end()?.nativeElement;
      const canGoOn = this.hasMoreContent() && !this.hasError();
      const isLoading = this.isLoading();
      if (!end || !canGoOn) this.filledTo = undefined;
      else if (!isLoading && typeof IntersectionObserver !== 'undefined') {
        let timer: ReturnType<typeof setTimeout> | undefined;
        const observer = new IntersectionObserver((entries) => {
          clearTimeout(timer);
          const isInView = entries.at(-1)?.isIntersecting ?? false;
          timer = setTimeout(() => this.fillScreen(end, isInView), DRAWN_AFTER);
        });
        observer.observe(end);
        onCleanup(() => {
          observer.disconnect();
          clearTimeout(timer);
        });
      }
    });
  }

  ngOnInit(): void {
    if (!this.pullToRefresh.observed) return;
    this.pull = PullToRefresh.attachTo(this.host, () => {
      this.pullToRefresh.emit();
      setTimeout(() => this.isLoading() || this.pull?.complete(), AT_ONCE);
    });
  }
  ngOnDestroy(): void {
    this.pull?.remove();
  }

  private fillScreen(end: HTMLElement, isInView: boolean): void {
    // a page that brought nothing would be followed by the next one for ever
    const isStuck = end.offsetTop === this.filledTo;
    this.filledTo = isInView ? end.offsetTop : undefined;
    if (isInView && !isStuck) end.dispatchEvent(new CustomEvent('ionInfinite'));
  }
}
