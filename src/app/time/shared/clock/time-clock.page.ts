import { NgComponentOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { Store } from '@ngrx/store';
import { AddTimeProductsTrackingUrlParams } from '../../../core/app-state';
import { PageTitleService } from '../../../core/browser/page-title.service';
import { getGeolocationShowRequirementSplash } from '../../../core/location/geolocation.store';
import { UiKitSharedModule } from '../../../ui-kit/ui-kit.module';
import { OwnClocks } from './own-clocks.service';

/** Where people punch in and out, each with the clock of the product that they have. */
@Component({
  selector: 'pxa-time-clock',
  imports: [NgComponentOutlet, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page' },
  template: `
    @if (clocks()[0]; as shown) {
      <ng-container
        *ngComponentOutlet="
          shown.views.clock;
          environmentInjector: shown.injector;
          inputs: { isPlaceMissing: isPlaceMissing() }
        "
      />
    } @else {
      <pxa-app-bar defaultHref="/home" [pageTitle]="'mobile.home.timeClock' | transloco" />
    }
  `,
})
export class TimeClockPage {
  private readonly store = inject(Store);
  private readonly own = inject(OwnClocks);
  protected readonly clocks = toSignal(this.own.clocks$, { initialValue: [] });

  /** Every product that the user has may ask for the place, also one whose clock isn't on show. */
  private readonly isPlaceNeeded = toSignal(this.own.any((clock) => clock.needsPlace));
  private readonly hasNoPlace = this.store.selectSignal(getGeolocationShowRequirementSplash);
  protected readonly isPlaceMissing = computed(() => !!this.isPlaceNeeded() && this.hasNoPlace());

  constructor() {
    inject(PageTitleService).setTitleByKey('mobile.home.timeClock');
  }

  /** Only now does the address belong to this page. */
  ionViewDidEnter(): void {
    const ids = this.clocks().map(({ product: { id } }) => (id === 'workforce' ? 'wfm' : id));
    this.store.dispatch(AddTimeProductsTrackingUrlParams({ payload: Object.fromEntries(ids.map((id) => [id, true])) }));
  }
}
