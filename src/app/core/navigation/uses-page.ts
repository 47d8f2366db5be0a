import { inject } from '@angular/core';
import { ofType } from '@ngrx/effects';
import { Action, Store } from '@ngrx/store';
import { Observable, OperatorFunction, filter, map, merge, withLatestFrom } from 'rxjs';
import { AppPlatformResume } from '../app-state/app.actions';
import { navigatedToPage } from './navigated-to-page';
import { navigationFeature } from './navigation.state';

/**
 * Applied to the action stream in the fields of an effects class: emits when the page is opened, and when the app comes
 * to the front again while the page is still there. What it shows may be of another day by then.
 */
export function usesPage(pageId: string): OperatorFunction<Action, void> {
  const visits = navigatedToPage(pageId);
  const shown$ = inject(Store).select(navigationFeature.selectRouterState);
  return (actions$: Observable<Action>) =>
    merge(
      actions$.pipe(visits),
      actions$.pipe(
        ofType(AppPlatformResume),
        withLatestFrom(shown$),
        filter(([, { componentTree }]) => componentTree.some(({ component }) => component === pageId)),
      ),
    ).pipe(map(() => undefined));
}
