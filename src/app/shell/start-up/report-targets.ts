import { Provider, inject } from '@angular/core';
import { combineLatest, map } from 'rxjs';
import { RuntimeAppConfigService } from '../../core/configuration/runtime-app-config.service';
import { AuthDataService, TenantIdToken } from '../../core/session/session';
import { REPORT_TARGETS, ReportTargets } from '../../platform';
import { provideReports } from '../../platform/posted-reports';

function reportTargets(): ReportTargets {
  const config = inject(RuntimeAppConfigService);
  return {
    analyticsUrl: config.get('analyticsUrl'),
    crashReportUrl: config.get('crashReportUrl'),
    visitor: combineLatest([inject(AuthDataService).getAccessToken(), inject(TenantIdToken)]).pipe(
      map(([token, tenant]) => ({ user: token?.sub ?? null, tenant })),
    ),
  };
}

export const provideReportTargets = (): Provider[] => [
  { provide: REPORT_TARGETS, useFactory: reportTargets },
  ...provideReports(),
];
