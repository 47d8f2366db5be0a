import { Injectable, inject } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { Store, createAction } from '@ngrx/store';
import { EMPTY, combineLatest, exhaustMap, filter, firstValueFrom, map, switchMap, tap } from 'rxjs';
import { PageTitleService } from '../../../core/browser/page-title.service';
import { navigatedToPage } from '../../../core/navigation/navigated-to-page';
import { RouterNavigated } from '../../../core/navigation/navigation.actions';
import { AlertsService } from '../../../core/overlays/alerts.service';
import { TimeOffService } from '../products/time-off.service';
import { SetLastSelectedTimeProduct } from '../products/time-products.state';
import { TIME_OFF_PAGE } from './time-off.pages';

export const ShowTimeProductSelector = createAction('[Time Off Hub] Show Time Product Selector');

/** Whoever has two products says once with which of them they work. */
@Injectable()
export class TimeOffHubEffects {
  private readonly actions$ = inject(Actions);
  private readonly store = inject(Store);
  private readonly products = inject(TimeOffService);
  private readonly alerts = inject(AlertsService);
  private readonly titles = inject(PageTitleService);

  readonly setTitle$ = createEffect(
    () =>
      this.actions$.pipe(
        navigatedToPage(TIME_OFF_PAGE),
        tap(() => this.titles.setTitleByKey('mobile.home.timeOff')),
      ),
    { dispatch: false },
  );
  /** Only as long as one's own hub is on show: nobody is asked anywhere else, nor after a sign-out. */
  readonly showTimeProductSelector$ = createEffect(() =>
    this.actions$.pipe(
      ofType(RouterNavigated),
      map(({ payload: { routerState } }) => {
        const isOwn = !routerState.queryParams['eeid'];
        return isOwn && routerState.componentTree.some(({ component }) => component === TIME_OFF_PAGE);
      }),
      switchMap((isHub) =>
        isHub ? combineLatest([this.products.hasMultipleTimeProducts(), this.products.choice$]) : EMPTY,
      ),
      filter(([hasMultiple, choice]) => hasMultiple && !choice),
      map(() => ShowTimeProductSelector()),
    ),
  );
  /** exhaustMap: one question at a time. */
  readonly showTimeProductSelectorModal$ = createEffect(
    () =>
      this.actions$.pipe(
        ofType(ShowTimeProductSelector),
        exhaustMap(() => this.ask()),
      ),
    { dispatch: false },
  );

  private async ask(): Promise<void> {
    const [items, current] = await Promise.all([
      firstValueFrom(this.products.getEnabledTimeProductOptionItems()),
      firstValueFrom(this.products.choice$),
    ]);
    const preselected = current ?? items[0]?.value;
    const lastSelectedProduct = await this.alerts.choose(
      { header: 'mobile.time.selectAnOption' },
      items.map(({ value, label }) => ({ value, label: label.value, checked: value === preselected })),
      { confirm: 'pellix.OK' },
    );
    if (lastSelectedProduct) this.store.dispatch(SetLastSelectedTimeProduct({ payload: { lastSelectedProduct } }));
  }
}
