/*
 * Declares the page that hosts the workforce application, with its route and the flag it requires,
 * and lists the view flags that mark a user of that application. The route table is built from the
 * same page list.
 */
import { FeatureFlagDirectory as flag } from '../core/flags/feature-flag-directory';
import { PageMetadata } from '../core/pages/page-metadata';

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

/**
 * `as const` keeps the ids as literal types, while `satisfies` still checks each entry against
 * PageMetadata.
 */
export const EMBEDDED_PAGES = [
  {
    id: QARN_APP_CONTAINER_PAGE,
    route: 'qarn/:featureName',
    featureFlags: { required: [flag.QARN_TENANT_HAS_EMBEDDED_APP] },
  },
] as const satisfies readonly PageMetadata[];
