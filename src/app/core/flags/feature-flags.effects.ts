import { Injectable, inject } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import {
  Observable,
  catchError,
  defaultIfEmpty,
  filter,
  finalize,
  map,
  mergeMap,
  of,
  switchMap,
  take,
  takeUntil,
} from 'rxjs';
import { isValidEmployeeId } from '../ids/employee-id';
import { AuthDataService } from '../session/session';
import { FeatureFlagsApiService } from './feature-flags-api.service';
import { EmployeeFlagsRequest, featureFlagsActions } from './feature-flags.actions';
import { selectQualifiedFlags } from './feature-flags.state';

const {
  loadPreloginFeatureFlags,
  loadPreloginFeatureFlagsSuccess,
  loadPreloginFeatureFlagsFailure,
  loadEmployeeFeatureFlags,
  loadEmployeeFeatureFlagsSuccess,
  loadEmployeeFeatureFlagsFailure,
  clearFeatureFlags,
} = featureFlagsActions;

@Injectable()
export class FeatureFlagsEffects {
  private readonly actions$ = inject(Actions);
  private readonly api = inject(FeatureFlagsApiService);
  private readonly store = inject(Store);
  private readonly auth = inject(AuthDataService);
  /** An answer that arrives after the flags were cleared belongs to the tenant or user before. */
  private readonly cleared$ = this.actions$.pipe(ofType(clearFeatureFlags));

  /** switchMap: the newest load knows the newest tenant. */
  readonly loadPreloginFeatureFlag$ = createEffect(() =>
    this.actions$.pipe(
      ofType(loadPreloginFeatureFlags),
      switchMap(() =>
        this.api.getPreLogin().pipe(
          map((payload) => loadPreloginFeatureFlagsSuccess({ payload })),
          defaultIfEmpty(loadPreloginFeatureFlagsFailure({ payload: 'No pre-login feature flags.' })),
          catchError((payload: unknown) => of(loadPreloginFeatureFlagsFailure({ payload }))),
          takeUntil(this.cleared$),
        ),
      ),
    ),
  );

  /** By employee and flag: several parts of a page may ask for the same. */
  private readonly awaited = new Set<string>();

  /** mergeMap: the loads of several employees run side by side, each writes its own records. */
  readonly loadEmployeeFeatureFlag$ = createEffect((selectFlagsOfEmployee = selectQualifiedFlags) =>
    this.actions$.pipe(
      ofType(loadEmployeeFeatureFlags),
      filter(({ payload }) => isValidEmployeeId(payload.employeeId) && !!payload.featureFlags?.length),
      mergeMap(({ payload: { employeeId, featureFlags } }) =>
        this.store.select(selectFlagsOfEmployee(employeeId)).pipe(
          take(1),
          map((known) =>
            featureFlags.filter((id) => !known?.[id]?.loadedOn && !this.awaited.has(`${employeeId} ${id}`)),
          ),
          filter((missing) => missing.length > 0),
          mergeMap((missing) => this.askOnce(employeeId, missing)),
        ),
      ),
    ),
  );

  /** The next person on the device must not inherit what this one may do. */
  readonly forgetUserFlags$ = createEffect(() =>
    this.auth.onLogout().pipe(mergeMap(() => [clearFeatureFlags(), loadPreloginFeatureFlags()])),
  );

  private askOnce(employeeId: string, featureFlags: readonly string[]) {
    const keys = featureFlags.map((id) => `${employeeId} ${id}`);
    for (const key of keys) this.awaited.add(key);
    return this.getEmployeeFeatureFlags({ employeeId, featureFlags }).pipe(
      finalize(() => keys.forEach((key) => this.awaited.delete(key))),
    );
  }

  getEmployeeFeatureFlags({
    employeeId,
    featureFlags: ids,
  }: EmployeeFlagsRequest): Observable<
    ReturnType<typeof loadEmployeeFeatureFlagsSuccess | typeof loadEmployeeFeatureFlagsFailure>
  > {
    return this.api.getQualifiedFeatureFlags(employeeId, ids).pipe(
      map((featureFlags) => loadEmployeeFeatureFlagsSuccess({ payload: { employeeId, featureFlags } })),
      catchError((error: unknown) => {
        const featureFlags = ids.map((id) => ({ id, employeeId, value: false as const }));
        return of(loadEmployeeFeatureFlagsFailure({ payload: { employeeId, featureFlags, error } }));
      }),
      takeUntil(this.cleared$),
    );
  }
}
