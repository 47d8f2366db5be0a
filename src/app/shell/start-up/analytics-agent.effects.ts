import { Injectable, inject } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { tap } from 'rxjs';
import { AddTimeProductsTrackingUrlParams, AppIsReady } from '../../core/app-state';
import { NavigationService } from '../../core/navigation/navigation.service';
import { AnalyticsAgentService } from '../../platform';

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

  readonly addTimeProductsTrackingUrlParams$ = createEffect(
    () =>
      this.actions$.pipe(
        ofType(AddTimeProductsTrackingUrlParams),
        tap(({ payload }) => {
          const last = (['core', 'wfm', 'tavro', 'selmo'] as const).filter((product) => payload[product]).at(-1);
          if (last) this.navigation.replaceQueryParams({ timeProduct: last.toUpperCase() }, false);
        }),
      ),
    { dispatch: false },
  );
}
