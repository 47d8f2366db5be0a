import { Location } from '@angular/common';
import { ChangeDetectionStrategy, Component, ElementRef, HostAttributeToken, NgZone, inject } from '@angular/core';
import { ActivatedRoute, Router } from '@angular/router';
import { IonRouterOutlet } from '@ionic/angular/ion-router-outlet';
import { withoutDetail } from '../../core/navigation/detail-pane';
import { expectPage } from './page-slide';

type RouterOfStack = Pick<Router, 'createUrlTree' | 'serializeUrl' | 'getCurrentNavigation'>;

/**
 * The stack of the main pages. It knows a page again by its address, in which the page beside it has no part: coming back
 * to a page whose detail pane has changed meanwhile would otherwise make it anew.
 */
@Component({
  // it takes the place of the element's own component
  // eslint-disable-next-line @angular-eslint/component-selector
  selector: 'ion-router-outlet',
  // as the outlet that it extends
  changeDetection: ChangeDetectionStrategy.Default,
  providers: [{ provide: IonRouterOutlet, useExisting: PageOutletComponent }],
  template: '<ng-container #outletContent />',
})
export class PageOutletComponent extends IonRouterOutlet {
  constructor() {
    const router = inject(Router);
    const addresses: RouterOfStack = {
      createUrlTree: (...place) => withoutDetail(router.createUrlTree(...place)),
      serializeUrl: (url) => router.serializeUrl(url),
      getCurrentNavigation: () => router.currentNavigation(),
    };
    super(
      inject(new HostAttributeToken('name'), { optional: true }) ?? '',
      '',
      inject(Location),
      inject(ElementRef),
      addresses as Router,
      inject(NgZone),
      inject(ActivatedRoute),
    );
    this.stackWillChange.subscribe(({ enteringView }) => expectPage(this.nativeEl, enteringView.element));
    this.stackDidChange.subscribe(() => this.coverOtherPages());
  }

  /** Whoever taps on before a page has come changes pages in a row, and these changes may overtake each other. */
  private coverOtherPages(): void {
    const shown = this.activatedView?.element;
    if (!shown) return;
    for (const page of this.nativeEl.querySelectorAll(':scope > .ion-page')) {
      page.classList.toggle('ion-page-hidden', page !== shown);
      if (page === shown) page.removeAttribute('aria-hidden');
      else page.setAttribute('aria-hidden', 'true');
    }
    this.activatedComponentRef?.changeDetectorRef.reattach();
  }
}
