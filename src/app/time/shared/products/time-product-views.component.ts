/*
 * Loads the user's products whenever the input changes and keeps them in `shown`, from which the
 * template draws all headers and then one scrolling content with the bodies. Each of these views
 * gets its product's own injector, and so reaches the state and effects provided there. Once a
 * product refuses, its refusal page replaces everything. Scroll events are passed on to the drawn
 * views that can take them.
 */
import { NgComponentOutlet } from '@angular/common';
import {
  ChangeDetectionStrategy,
  Component,
  booleanAttribute,
  computed,
  effect,
  inject,
  input,
  signal,
  viewChildren,
} from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { Store } from '@ngrx/store';
import { loadShownProducts } from './shared-time-page';
import { TimePageProduct, TimePageViews } from './time-pages';
import { LoadedProduct, TimeProductLoader } from './time-product-loader.service';

interface FollowsScrolling {
  scrolling(event: Event): void;
}
/**
 * An outlet without a component gives null, which `?.` turns into false.
 */
const followsScrolling = (view: unknown): view is FollowsScrolling =>
  typeof (view as Partial<FollowsScrolling> | null)?.scrolling === 'function';

/** Fills a page with what the user's products show there: their headers, and below them their contents. */
@Component({
  selector: 'pxa-time-product-views',
  imports: [IonContent, NgComponentOutlet],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (refusal(); as page) {
      <ng-container *ngComponentOutlet="page" />
    } @else {
      @for (product of shown(); track product.product.id) {
        <ng-container *ngComponentOutlet="product.views.header; environmentInjector: product.injector" />
      }
      <ion-content class="lum-list" [scrollEvents]="scrollEvents()" (ionScroll)="scrolling($event)">
        @for (product of shown(); track product.product.id) {
          <ng-container *ngComponentOutlet="product.views.body; environmentInjector: product.injector" />
        }
      </ion-content>
    }
  `,
  styles: `
    :host {
      display: contents;
    }
  `,
})
export class TimeProductViewsComponent {
  readonly products = input.required<readonly TimePageProduct[]>();
  /** A content that has the operation `scrolling` hears of each. */
  readonly scrollEvents = input(false, { transform: booleanAttribute });

  private readonly store = inject(Store);
  private readonly loader = inject(TimeProductLoader);
  /**
   * Finds the outlets of the headers as well as the bodies, so a header with a `scrolling` method
   * is told too.
   */
  private readonly outlets = viewChildren<NgComponentOutlet<unknown>>(NgComponentOutlet);
  /**
   * Empty until the first load ends: until then the content stands there without views.
   */
  protected readonly shown = signal<readonly LoadedProduct<TimePageViews>[]>([]);
  /**
   * Depends on `shown` and on each state it reads, so it follows the store. The first refusal in
   * product order wins, even if other products would let the user in; undefined means that the
   * views are drawn.
   */
  protected readonly refusal = computed(() => {
    const refusals = this.shown().flatMap(({ views }) => views.refusal ?? []);
    return refusals.find(({ isShown }) => this.store.selectSignal(isShown)())?.page;
  });

  constructor() {
    // `products()` is read before anything is awaited, so the effect tracks it. What the route's
    // guard has already loaded comes from the loader's map, with the same injectors.
    effect(() => void loadShownProducts(this.loader, this.products()).then((loaded) => this.shown.set(loaded)));
  }

  protected scrolling(event: Event): void {
    this.outlets()
      .map(({ componentInstance }) => componentInstance)
      .filter(followsScrolling)
      .forEach((view) => view.scrolling(event));
  }
}
