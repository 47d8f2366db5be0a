import { Injectable, inject } from '@angular/core';
import { Actions, ofType } from '@ngrx/effects';
import { Action, Store } from '@ngrx/store';
import {
  Observable,
  combineLatest,
  defer,
  distinctUntilChanged,
  finalize,
  map,
  switchMap,
  take,
  takeUntil,
  tap,
} from 'rxjs';
import { FeatureFlagsApiService } from './feature-flags-api.service';
import { FEATURE_FLAGS_DATA } from './feature-flags-data.service';
import { featureFlagsActions } from './feature-flags.actions';
import { featureFlagsFeature } from './feature-flags.state';

/** Whether a feature is offered to the user. Every stream gives the current value at once and then every change. */
@Injectable({ providedIn: 'root' })
export class FeatureFlagsService {
  private readonly store = inject(Store);
  private readonly actions$ = inject(Actions);
  private readonly api = inject(FeatureFlagsApiService);
  private readonly data = inject(FEATURE_FLAGS_DATA);
  /** By employee. */
  private readonly wanted = new Map<string, Set<string>>();

  /** True when every given flag is on; an empty list is on. */
  isOn(flags: string | readonly string[]): Observable<boolean> {
    const ids = typeof flags === 'string' ? [flags] : flags;
    return this.fromValues((isOn) => ids.every(isOn));
  }

  hasAny(flags: readonly string[]): Observable<boolean> {
    return this.fromValues((isOn) => flags.some(isOn));
  }

  getEnabledFlags(flags: readonly string[]): Observable<string[]> {
    return this.data.getFeatureFlagValues$.pipe(
      map((values) => flags.filter((id) => values[id] === true)),
      distinctUntilChanged((before, now) => before.join() === now.join()),
    );
  }

  /** May the signed-in user do this to that person? Says nothing until that flag has been loaded for them. */
  isOnForEmployee(flag: string, employeeId: string): Observable<boolean> {
    return this.data.getQualifiedFeatureFlagValueByEmployeeId$(employeeId, flag);
  }

  /** May the user do one of these to that person? Asks for what isn't known, and says nothing until it is. */
  hasAnyForEmployee(flags: readonly string[], employeeId: string): Observable<boolean> {
    const records = flags.map((id) => this.data.getQualifiedFeatureFlagByEmployeeId$(employeeId, id));
    return combineLatest(records).pipe(
      take(1),
      // what is known is drawn at once
      switchMap((known) => (known.every((record) => record?.loadedOn) ? [undefined] : this.ask(employeeId, flags))),
      switchMap(() => combineLatest(flags.map((id) => this.isOnForEmployee(id, employeeId)))),
      map((rights) => rights.includes(true)),
      distinctUntilChanged(),
    );
  }

  getIsQualifiedFeatureFlagByEmployeeIdLoaded(flag: string, employeeId: string): Observable<boolean> {
    return this.data.getQualifiedFeatureFlagByEmployeeId$(employeeId, flag).pipe(
      map((record) => record?.loading === false),
      distinctUntilChanged(),
    );
  }

  loadEmployeeFeatureFlags(employeeId: string, featureFlags: readonly string[]): void {
    this.store.dispatch(featureFlagsActions.loadEmployeeFeatureFlags({ payload: { employeeId, featureFlags } }));
  }

  loadPreLoginFeatureFlags(): void {
    this.store.dispatch(featureFlagsActions.loadPreloginFeatureFlags());
  }

  /**
   * Loads the signed-in user's flags, emits once when they are stored, fails when the load fails. Ends without a value
   * when the user was signed out meanwhile.
   */
  loadPostLoginFeatureFlags(): Observable<void> {
    return defer(() => {
      let settled = false;
      const settle = (action: Action): void => {
        settled = true;
        this.store.dispatch(action);
      };
      this.store.dispatch(featureFlagsActions.loadPostloginFeatureFlags());
      return this.api.get().pipe(
        takeUntil(this.actions$.pipe(ofType(featureFlagsActions.clearFeatureFlags))),
        tap({
          next: (payload) => settle(featureFlagsActions.loadPostloginFeatureFlagsSuccess({ payload })),
          error: (payload: unknown) => settle(featureFlagsActions.loadPostloginFeatureFlagsFailure({ payload })),
        }),
        finalize(() => {
          if (!settled) settle(featureFlagsActions.loadPostloginFeatureFlagsCancelled());
        }),
        map(() => undefined),
      );
    });
  }

  /** Sets the given flags and keeps all others. */
  setFeatureFlags(payload: readonly { readonly id: string; readonly value: boolean }[]): void {
    this.store.dispatch(featureFlagsActions.setFeatureFlags({ payload }));
  }

  clearFeatureFlags(): void {
    this.store.dispatch(featureFlagsActions.clearFeatureFlags());
  }

  /** Each time a set of flags has finished loading, or single flags were overridden: what was decided by flags is stale. */
  onAnyFeatureFlagsLoaded(): Observable<void> {
    return this.actions$.pipe(
      ofType(
        featureFlagsActions.loadPreloginFeatureFlagsSuccess,
        featureFlagsActions.loadPostloginFeatureFlagsSuccess,
        featureFlagsActions.loadEmployeeFeatureFlagsSuccess,
        featureFlagsActions.setFeatureFlags,
        featureFlagsActions.clearFeatureFlags,
      ),
      map(() => undefined),
    );
  }

  getFeatureFlagsIsLoading(): Observable<boolean> {
    return this.store.select(featureFlagsFeature.selectLoading);
  }

  getFeatureFlagPreloginLoaded(): Observable<boolean> {
    return this.store.select(featureFlagsFeature.selectPreloginLoaded);
  }

  getFeatureFlagPreloginError(): Observable<unknown> {
    return this.store.select(featureFlagsFeature.selectPreloginError);
  }

  /** One load for all that is wanted while a page is drawn: each load is news to everything that goes by a flag. */
  private async ask(employeeId: string, flags: readonly string[]): Promise<void> {
    const wanted = this.wanted.get(employeeId) ?? new Set<string>();
    this.wanted.set(employeeId, wanted);
    for (const id of flags) wanted.add(id);
    await Promise.resolve();
    if (this.wanted.get(employeeId) !== wanted) return;
    this.wanted.delete(employeeId);
    this.loadEmployeeFeatureFlags(employeeId, [...wanted]);
  }

  private fromValues(answer: (isOn: (id: string) => boolean) => boolean): Observable<boolean> {
    return this.data.getFeatureFlagValues$.pipe(
      map((values) => answer((id) => values[id] === true)),
      distinctUntilChanged(),
    );
  }
}
