import { Injectable, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { Observable, ReplaySubject, catchError, defaultIfEmpty, of, switchMap, take, timeout } from 'rxjs';
import { MyselfDataService } from '../../core/employee-data/myself/myself-data.service';
import { FeatureFlagsService } from '../../core/flags/feature-flags.service';
import { featureFlagsFeature } from '../../core/flags/feature-flags.state';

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

  /** Emits once the user's pages can be offered. What comes later still counts. */
  prepare(): Observable<void> {
    this.myself.postLoginLoadMyself();
    const fresh = new ReplaySubject<void>(1);
    this.flags.loadPostLoginFeatureFlags().subscribe(fresh);
    return this.store.select(featureFlagsFeature.selectPostloginLoaded).pipe(
      take(1),
      switchMap((areStored) => fresh.pipe(timeout(areStored ? WAIT_WITH_STORED_FLAGS : WAIT_WITHOUT_FLAGS))),
      catchError(() => of(undefined)),
      // the session may end over the question; the sign-in page then waits for the application
      defaultIfEmpty(undefined),
      take(1),
    );
  }
}
