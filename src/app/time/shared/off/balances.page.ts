/*
 * Shows the balances part of the time-off view and reports once which time products the user has.
 * The template leaves the content to the shared part component, which gets the view made here; the
 * constructor sets the title and sends the tracking parameters.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { combineLatest, take } from 'rxjs';
import { AddTimeProductsTrackingUrlParams } from '../../../core/app-state';
import { PageTitleService } from '../../../core/browser/page-title.service';
import { FeatureFlagsService } from '../../../core/flags/feature-flags.service';
import { workforceTime } from '../../workforce';
import { TimeOffService } from '../products/time-off.service';
import { shownTimeOff } from './shown-time-off';
import { TimeOffPartComponent } from './time-off-part.component';

/** What the user has left, of every kind. */
@Component({
  selector: 'pxa-balances-page',
  imports: [TimeOffPartComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page' },
  template: `<pxa-time-off-part titleKey="mobile.core.balances" part="balances" [view]="view" />`,
})
export class BalancesPageComponent {
  protected readonly view = shownTimeOff();

  constructor() {
    inject(PageTitleService).setTitleByKey('mobile.core.balances');
    const store = inject(Store);
    const products = inject(TimeOffService);
    // Nothing is dispatched until all four answers are there. take(1) then ends the subscription,
    // so a right that changes later isn't reported while this page stays.
    combineLatest({
      core: products.canViewCore$,
      wfm: inject(FeatureFlagsService).hasAny(workforceTime.off.flags),
      selmo: products.canViewSelmo$,
      tavro: products.canViewTavro$,
    })
      .pipe(take(1))
      .subscribe((payload) => store.dispatch(AddTimeProductsTrackingUrlParams({ payload })));
  }
}
