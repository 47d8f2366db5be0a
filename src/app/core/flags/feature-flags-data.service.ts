import { Injectable, InjectionToken, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { Observable, catchError, distinctUntilChanged, filter, map, of } from 'rxjs';
import { LoggerService } from '../logging/logger.service';
import { FeatureFlagDirectory } from './feature-flag-directory';
import { QualifiedFeatureFlag } from './feature-flag.model';
import { featureFlagsFeature, selectQualifiedFlags } from './feature-flags.state';

/** Where `FeatureFlagsService` reads its values. An area may provide its own together with a service of its own. */
export interface FeatureFlagsDataService {
  readonly getFeatureFlagValues$: Observable<Readonly<Record<string, boolean>>>;
  getQualifiedFeatureFlagByEmployeeId$(employeeId: string, flag: string): Observable<QualifiedFeatureFlag | undefined>;
  getQualifiedFeatureFlagValueByEmployeeId$(employeeId: string, flag: string): Observable<boolean>;
}

@Injectable({ providedIn: 'root' })
export class FeatureFlagStoreDataService {
  protected readonly store = inject(Store);
  readonly getFeatureFlagValues$ = this.store.select(featureFlagsFeature.selectHoldingValues);

  getQualifiedFeatureFlagByEmployeeId$(employeeId: string, flag: string): Observable<QualifiedFeatureFlag | undefined> {
    return this.store.select(selectQualifiedFlags(employeeId)).pipe(
      map((flags) => flags?.[flag]),
      distinctUntilChanged(),
    );
  }
}

@Injectable({ providedIn: 'root' })
export class FeatureFlagQualifiedDataService extends FeatureFlagStoreDataService implements FeatureFlagsDataService {
  private readonly logger = inject(LoggerService);

  /** Says nothing until that employee's flag has been loaded. */
  getQualifiedFeatureFlagValueByEmployeeId$(employeeId: string, flag: string): Observable<boolean> {
    return this.getQualifiedFeatureFlagByEmployeeId$(employeeId, flag).pipe(
      filter((record) => record !== undefined && !record.loading),
      map((record) => record?.value ?? false),
      distinctUntilChanged(),
      catchError((error: unknown) => {
        this.logger.warn(`FeatureFlagsService isOnForEmployee(): Error checking flags ${JSON.stringify(flag)}`, {
          error,
        });
        return of(false);
      }),
    );
  }
}

/** Every flag on, for builds that show the pages without a server. */
@Injectable({ providedIn: 'root' })
export class NoopFeatureFlagsDataService implements FeatureFlagsDataService {
  readonly getFeatureFlagValues$ = of(
    Object.fromEntries(Object.keys(FeatureFlagDirectory).map((id): [string, boolean] => [id, true])),
  );

  constructor() {
    inject(LoggerService).warn('NoopFeatureFlagsDataService - All feature flags enabled');
  }

  getQualifiedFeatureFlagByEmployeeId$(employeeId: string, id: string): Observable<QualifiedFeatureFlag> {
    return of({ id, employeeId, value: true, loading: false, loadedOn: Date.now() });
  }

  getQualifiedFeatureFlagValueByEmployeeId$(_employeeId: string, _flag: string): Observable<boolean> {
    return of(true);
  }
}

export const FEATURE_FLAGS_DATA = new InjectionToken<FeatureFlagsDataService>('featureFlagsData', {
  providedIn: 'root',
  factory: () => inject(FeatureFlagQualifiedDataService),
});
