import { TestBed } from '@angular/core/testing';
import { Store, provideState, provideStore } from '@ngrx/store';
import { Subject, tap } from 'rxjs';
import { Action } from '@ngrx/store';
import { expect, it } from 'vitest';
import { AppNavigationReady, AppPlatformResume } from '../app-state/app.actions';
import { pageShown } from './navigation.fixtures';
import { navigationFeature } from './navigation.state';
import { usesPage } from './uses-page';

it('a page is used when it opens, and when the app comes to the front while it is there', () => {
  TestBed.configureTestingModule({ providers: [provideStore(), provideState(navigationFeature)] });
  const store = TestBed.inject(Store);
  const actions$ = new Subject<Action>();
  let uses = 0;
  TestBed.runInInjectionContext(() => usesPage('PayHubPage'))(
    actions$.pipe(tap((action) => store.dispatch(action))),
  ).subscribe(() => uses++);

  const usesAfter = (action: Action) => {
    actions$.next(action);
    return uses;
  };
  usesAfter(AppNavigationReady());
  expect([pageShown('PayHubPage'), AppPlatformResume()].map(usesAfter)).toEqual([1, 2]);
  expect([pageShown('HomePage'), AppPlatformResume()].map(usesAfter)).toEqual([2, 2]);
});
