import { EnvironmentProviders, Injectable, inject, makeEnvironmentProviders } from '@angular/core';
import { Actions, createEffect, ofType, provideEffects } from '@ngrx/effects';
import { Store, provideState } from '@ngrx/store';
import { Observable, catchError, map, of, switchMap } from 'rxjs';
import { FeatureFlagDirectory as flag } from '../../core/flags/feature-flag-directory';
import { FeatureFlagStoreDataService } from '../../core/flags/feature-flags-data.service';
import { gatewayPath } from '../../core/http/gateway-address';
import { GatewayRequest } from '../../core/http/gateway-request';
import { LoggerService } from '../../core/logging/logger.service';
import * as state from './web-permissions.state';

/** The news, as the suite numbers its features. */
export const NEWS_RERID = 4559;
/** The flag that a permission stands for. */
const FLAG_OF_PERMISSION: readonly (readonly [rerId: number, type: state.PermissionType, flag: string])[] = [
  [NEWS_RERID, 'read', flag.CORE_NEWS_INFORMATION_VIEW],
];
/** Behind the address of the page itself, not on the gateway. */
const baseUrl = '/services';

/** What the suite's own authorization says. */
@Injectable({ providedIn: 'root' })
export class WebPermissionsApiService {
  private readonly gateway = inject(GatewayRequest);
  private readonly logger = inject(LoggerService);

  getPermissions(rerIds: readonly number[]): Observable<readonly state.FeaturePermissions[]> {
    return this.gateway
      .search<{ readonly authz?: readonly state.FeaturePermissions[] } | null>(
        gatewayPath`unified/v1/authz/permissions`,
        { authz: [...rerIds] },
        { baseUrl, onFailure: (error) => this.logger.error('Unable to retrieve permissions', { error }) },
      )
      .pipe(
        map((answer) => {
          if (!Array.isArray(answer?.authz)) throw new Error('The answer holds no permissions.');
          return answer.authz as readonly state.FeaturePermissions[];
        }),
      );
  }

  getUserQualifiedRolesForEmployee(eeid: string, coid: string, rerId: number): Observable<state.EmployeeAccessRights> {
    const onFailure = (error: unknown) =>
      this.logger.error('Unable to retrieve user qualified roles for employee', { error });
    const path = gatewayPath`unified/v1/authz/rerids/${rerId}/employees/${eeid}/companies/${coid}/roles`;
    return this.gateway.get(path, { baseUrl, onFailure });
  }
}

@Injectable()
export class WebPermissionsEffects {
  private readonly actions$ = inject(Actions);
  private readonly api = inject(WebPermissionsApiService);

  readonly loadWebPermissions$ = createEffect(() =>
    this.actions$.pipe(
      ofType(state.LoadEmployeeWebPermissions),
      switchMap(({ rerIds }) =>
        this.api.getPermissions(rerIds).pipe(
          map((featurePermissions) => state.LoadEmployeeWebPermissionsSuccess({ featurePermissions })),
          catchError((payload: unknown) => of(state.LoadEmployeeWebPermissionsFail({ payload }))),
        ),
      ),
    ),
  );
  readonly loadUserQualifiedRolesForEmployee$ = createEffect(() =>
    this.actions$.pipe(
      ofType(state.LoadEmployeeWebAccessRights),
      switchMap(({ eeid, coid, rerId }) =>
        this.api.getUserQualifiedRolesForEmployee(eeid, coid, rerId).pipe(
          map((roles) => state.LoadEmployeeWebAccessRightsSuccess({ eeid, coid, roles })),
          catchError((payload: unknown) => of(state.LoadEmployeeWebAccessRightsFail({ payload }))),
        ),
      ),
    ),
  );
}

@Injectable({ providedIn: 'root' })
export class WebPermissionsService {
  private readonly store = inject(Store);

  loadPermissions(rerIds: readonly number[]): void {
    this.store.dispatch(state.LoadEmployeeWebPermissions({ rerIds }));
  }
  getPermissions$(): Observable<readonly state.FeaturePermissions[]> {
    return this.store.select(state.webPermissionsFeature.selectFeatures);
  }
  loadUserQualifiedRolesForEmployee(eeid: string, coid: string, rerId: number): void {
    this.store.dispatch(state.LoadEmployeeWebAccessRights({ eeid, coid, rerId }));
  }
  getUserQualifiedRolesForEmployee$(eeid: string, coid: string): Observable<state.EmployeeAccessRights | undefined> {
    return this.store.select(state.selectRoles({ eeid, coid }));
  }
  getEmployeeQualifiedForUserRole$(eeid: string, coid: string, permission: string): Observable<boolean> {
    return this.store.select(state.selectIsQualified({ eeid, coid }, permission));
  }
}

/** The flags that follow from the suite's permissions. They hang on the user alone, whomever a page is about. */
@Injectable({ providedIn: 'root' })
export class WebPermissionFeatureFlagsDataService extends FeatureFlagStoreDataService {
  private readonly permissions = inject(WebPermissionsService);

  override readonly getFeatureFlagValues$ = this.permissions
    .getPermissions$()
    .pipe(
      map((features) =>
        Object.fromEntries(
          FLAG_OF_PERMISSION.map(([rerId, type, id]) => [id, this.getPermission(features, rerId, type)]),
        ),
      ),
    );

  getQualifiedFeatureFlagValueByEmployeeId$(_employeeId: string, id: string): Observable<boolean> {
    return this.getFeatureFlagValues$.pipe(map((values) => values[id] ?? false));
  }

  getPermission(features: readonly state.FeaturePermissions[], rerId: number, type: state.PermissionType): boolean {
    return features.find((feature) => feature.rerId === rerId)?.permissions?.[type] ?? false;
  }
}

export const provideWebPermissions = (): EnvironmentProviders =>
  makeEnvironmentProviders([provideState(state.webPermissionsFeature), provideEffects(WebPermissionsEffects)]);
