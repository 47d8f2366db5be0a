import { Injectable, inject } from '@angular/core';
import { gql } from 'apollo-angular';
import { Observable, map, of, switchMap } from 'rxjs';
import { recordIn } from '../../core/http/expected-answer';
import { PerformanceGraphQLClient } from './performance-graphql.client';
import { PerformanceUserService } from './performance-user.service';
import { PerformancePermission } from './performance.model';

export interface PermissionConfig {
  readonly additionalPermissions: readonly PerformancePermission[];
  /** The page for those who lack them. */
  readonly noAccessPage?: string;
}

export const checkInPermissionsOnlyConfig: PermissionConfig = {
  additionalPermissions: [PerformancePermission.NU_PERFORMANCE_CHECK_IN],
};
export const checkInPermissionsConfig: PermissionConfig = {
  ...checkInPermissionsOnlyConfig,
  noAccessPage: 'CheckinsNoAccessPage',
};

export const feedbackPermissionsConfig: PermissionConfig = {
  additionalPermissions: [PerformancePermission.NU_PERFORMANCE_CONTINUOUS_FEEDBACK],
  noAccessPage: 'FeedbackNoAccessPage',
};
export const nudgePermissionsConfig: PermissionConfig = {
  additionalPermissions: [PerformancePermission.NU_PERFORMANCE_NUDGE],
};

/** What the company's switch for continuous performance turns off. */
const OF_CONTINUOUS_PERFORMANCE = [PerformancePermission.NU_PERFORMANCE_CONTINUOUS_FEEDBACK];

interface Permissions {
  readonly permissionsByUserIds?: {
    readonly permissionsList?: readonly { readonly id: string; readonly permissions?: readonly string[] | null }[];
  } | null;
  readonly getTenantConfig?: {
    readonly continuousPerformanceConfig?: { readonly continuousPerformanceEnabled?: boolean | null } | null;
  } | null;
}
const PERMISSIONS = gql<Permissions, { userUuids: readonly string[]; tenantId: string }>`
  query permissionsAndPermissionConfig($userUuids: [String]!, $tenantId: String!) {
    permissionsByUserIds(userUuids: $userUuids) {
      permissionsList {
        id
        permissions
      }
    }
    getTenantConfig(id: $tenantId) {
      continuousPerformanceConfig {
        continuousPerformanceEnabled
      }
    }
  }
`;

/** Who may use what of the performance service. It decides itself: the app's flags say nothing of it. */
@Injectable({ providedIn: 'root' })
export class PerformancePermissionService {
  private readonly client = inject(PerformanceGraphQLClient);
  private readonly users = inject(PerformanceUserService);

  currentUserHasPerformancePermissions(config: PermissionConfig): Observable<boolean> {
    return this.users
      .getCurrentUser()
      .pipe(switchMap((id) => (id ? this.userHasPerformancePermissions(id, config) : of(false))));
  }

  userHasPerformancePermissions(userUuid: string, config: PermissionConfig): Observable<boolean> {
    return this.peopleWithPermissions([userUuid], config).pipe(map((people) => people.has(userUuid)));
  }

  /** Those of the given people who have them all, in one question. */
  peopleWithPermissions(
    userUuids: readonly string[],
    { additionalPermissions }: PermissionConfig,
  ): Observable<ReadonlySet<string>> {
    return this.users.getBusinessId().pipe(
      switchMap((businessId) =>
        this.client.query({
          query: PERMISSIONS,
          variables: { userUuids, tenantId: businessId ?? '' },
          fetchPolicy: 'network-only',
        }),
      ),
      map(({ data }) => {
        const { permissionsByUserIds, getTenantConfig } = recordIn(data, 'permissionsByUserIds', 'getTenantConfig');
        const isEnabled = getTenantConfig?.continuousPerformanceConfig?.continuousPerformanceEnabled ?? false;
        const isOff = !isEnabled && additionalPermissions.some((one) => OF_CONTINUOUS_PERFORMANCE.includes(one));
        const known = isOff ? [] : (permissionsByUserIds?.permissionsList ?? []);
        const allowed = known.filter(({ permissions }) =>
          additionalPermissions.every((one) => permissions?.includes(one)),
        );
        return new Set(allowed.map(({ id }) => id));
      }),
    );
  }
}
