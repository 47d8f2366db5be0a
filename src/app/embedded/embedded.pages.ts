import { Injector } from '@angular/core';
import { Observable, catchError, from, of, startWith, switchMap } from 'rxjs';
import { FeatureFlagDirectory as flag } from '../core/flags/feature-flag-directory';
import { FeatureFlagsService } from '../core/flags/feature-flags.service';
import { PageMetadata } from '../core/pages/page-metadata';
import { QuicklinkEntry } from '../core/pages/quick-link';
import { runningInQuillon } from '../core/session/session';

export const QARN_APP_CONTAINER_PAGE = 'QarnAppContainerPage';

/** Any of them says that the user keeps time with the workforce application. */
export const WEB_SIGN_ON_FLAGS: readonly string[] = [
  flag.QARN_MOBILE_ACCESS_VIEW,
  flag.QARN_MYSELF_TIME_DASHBOARD_VIEW,
  flag.QARN_MYSELF_PUNCH_VIEW,
  flag.QARN_MYSELF_TIME_OFF_VIEW,
  flag.QARN_MYSELF_TIMECARD_VIEW,
  flag.QARN_MYSELF_CALENDAR_VIEW,
  flag.QARN_TEAM_SCHEDULE_VIEW,
  flag.QARN_TEAM_TIMECARDS_VIEW,
  flag.QARN_DATAVIEW_LIBRARY_VIEW,
  flag.QARN_ATTENDANCE_VIEW,
];

const loadNavigation = async (injector: Injector) => {
  const { QarnNavigationService } = await import('./navigation/qarn-navigation.service');
  return injector.get(QarnNavigationService);
};

/** Whoever has none of it downloads nothing of it. */
const isWebSignOnOffered = (injector: Injector): Observable<boolean> => {
  // the host has the workforce application beside this one
  if (injector.get(runningInQuillon)) return of(false);
  return injector
    .get(FeatureFlagsService)
    .hasAny(WEB_SIGN_ON_FLAGS)
    .pipe(
      switchMap((isUser) =>
        isUser
          ? from(loadNavigation(injector)).pipe(
              switchMap((navigation) => navigation.shouldShowWebQuicklink()),
              startWith(false),
              catchError(() => of(false)),
            )
          : of(false),
      ),
    );
};

export const EMBEDDED_PAGES = [
  {
    id: QARN_APP_CONTAINER_PAGE,
    route: 'qarn/:featureName',
    featureFlags: { required: [flag.QARN_TENANT_HAS_EMBEDDED_APP] },
  },
] as const satisfies readonly PageMetadata[];

export const EMBEDDED_QUICKLINKS: readonly QuicklinkEntry[] = [
  {
    id: 'workforce-web',
    translationKey: 'pellix.TimeAndAttendance',
    icon: 'open-outline',
    isAvailable$Fn: isWebSignOnOffered,
    action: (injector) => loadNavigation(injector).then((navigation) => navigation.openWebUrl()),
    defaultOn: true,
  },
];
