import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  EventEmitter,
  OnDestroy,
  OnInit,
  Output,
  booleanAttribute,
  effect,
  inject,
  input,
} from '@angular/core';
import { IonInfiniteScroll } from '@ionic/angular/ion-infinite-scroll';
import { IonInfiniteScrollContent } from '@ionic/angular/ion-infinite-scroll-content';
import { TranslocoPipe } from '@jsverse/transloco';
import { OrvoButton } from '../../../ds/orvo-button';
import { ListSpinnerComponent } from '../list/list-spinner.component';
import { AT_ONCE, PullToRefresh } from '../list/pull-to-refresh';

/** The body of a `kelq-page`: loading, failed, empty, or its content. */
@Component({
  selector: 'kelq-content-area',
  imports: [IonInfiniteScroll, IonInfiniteScrollContent, ListSpinnerComponent, OrvoButton, TranslocoPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (!contentLoaded()) {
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
      <ion-infinite-scroll [disabled]="!hasMoreContent()" (ionInfinite)="infiniteScroll.emit($event)">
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

  private pull?: PullToRefresh;

  constructor() {
    let wasLoading = false;
    effect(() => {
      const isLoading = this.isLoading();
      if (wasLoading && !isLoading) this.pull?.complete();
      wasLoading = isLoading;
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
}
