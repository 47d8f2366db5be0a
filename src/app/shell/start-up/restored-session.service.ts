import { Injectable, inject } from '@angular/core';
import { Actions, ofType } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import {
  EMPTY,
  Observable,
  ReplaySubject,
  catchError,
  defaultIfEmpty,
  exhaustMap,
  filter,
  of,
  switchMap,
  take,
  takeUntil,
  timeout,
} from 'rxjs';
import { AppNetworkStatusChange } from '../../core/app-state';
import { homePageInit } from '../../core/employee-data/myself/myself.actions';
import { MyselfDataService } from '../../core/employee-data/myself/myself-data.service';
import { FeatureFlagsService } from '../../core/flags/feature-flags.service';
import { featureFlagsFeature } from '../../core/flags/feature-flags.state';
import { AuthDataService, runningInQuillon } from '../../core/session/session';

/** With the flags of the last run the home page can stand; fresh ones are worth only a short wait. */
const WAIT_WITH_STORED_FLAGS = 1_000;
/** Without any flag no page would open. */
const WAIT_WITHOUT_FLAGS = 10_000;

/** Brings a session of an earlier run up to date: rights may have changed, and the employee's record isn't stored. */
@Injectable({ providedIn: 'root' })
export class RestoredSession {
  private readonly store = inject(Store);
  private readonly flags = inject(FeatureFlagsService);
  private readonly myself = inject(MyselfDataService);
  private readonly actions$ = inject(Actions);
  private readonly session = inject(AuthDataService);
  private readonly isInHost = inject(runningInQuillon);

  /** Emits once the user's pages can be offered. What comes later still counts. */
  prepare(): Observable<void> {
    this.myself.postLoginLoadMyself();
    // it gives the rights as well; they are asked about once the first page stands
    if (this.isInHost) return of(undefined);
    const fresh = new ReplaySubject<void>(1);
    this.flags.loadPostLoginFeatureFlags().subscribe(fresh);
    fresh.subscribe({ error: () => this.askAgain() });
    return this.store.select(featureFlagsFeature.selectPostloginLoaded).pipe(
      take(1),
      switchMap((areStored) => fresh.pipe(timeout(areStored ? WAIT_WITH_STORED_FLAGS : WAIT_WITHOUT_FLAGS))),
      catchError(() => of(undefined)),
      // the session may end over the question; the sign-in page then waits for the application
      defaultIfEmpty(undefined),
      take(1),
    );
  }

  /** The rights of the last run hold only until the gateway can be asked. exhaustMap: one question at a time. */
  private askAgain(): void {
    this.actions$
      .pipe(
        ofType(homePageInit, AppNetworkStatusChange),
        filter((action) => !('online' in action) || action.online),
        exhaustMap(() => this.flags.loadPostLoginFeatureFlags().pipe(catchError(() => EMPTY))),
        take(1),
        takeUntil(this.session.onLogoutOrTenantCleared()),
      )
      .subscribe();
  }
}
