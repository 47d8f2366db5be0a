import { Injectable, inject } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { filter, map, tap } from 'rxjs';
import { AddTimeProductsTrackingUrlParams, AppIsReady } from '../../core/app-state';
import { NavigationService } from '../../core/navigation/navigation.service';
import { AnalyticsAgentService } from '../../platform';

/** In the order of their numbers. */
const TIME_PRODUCTS = ['core', 'wfm', 'tavro', 'selmo'] as const;

@Injectable()
export class AnalyticsAgentEffects {
  private readonly actions$ = inject(Actions);
  private readonly agent = inject(AnalyticsAgentService);
  private readonly navigation = inject(NavigationService);

  readonly initializeAnalyticsAgentOnAppReady$ = createEffect(
    () =>
      this.actions$.pipe(
        ofType(AppIsReady),
        tap(() => {
          this.agent.initialize();
          // the elements of the design system look for it here
          const orvoUsageAgent = {
            isReady: () => this.agent.isInitialized(),
            track: (eventName: string, properties: Record<string, string>) =>
              this.agent.track({ eventName, properties }),
          };
          Object.assign(window, { orvoUsageAgent });
        }),
      ),
    { dispatch: false },
  );

  /** The agent tells the products apart by the address. A user who has several counts for the last. */
  readonly addTimeProductUrlPram$ = createEffect(
    () =>
      this.actions$.pipe(
        ofType(AddTimeProductsTrackingUrlParams),
        map(({ payload }) => TIME_PRODUCTS.filter((product) => payload[product]).at(-1)),
        filter((product) => product !== undefined),
        tap((product) => this.navigation.replaceQueryParams({ timeProduct: product.toUpperCase() }, false)),
      ),
    { dispatch: false },
  );
}
