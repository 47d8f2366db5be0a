import { Injectable, Provider, inject } from '@angular/core';
import { combineLatest, firstValueFrom } from 'rxjs';
import { AnalyticsAgentService, AnalyticsEvent, CrashReports, REPORT_TARGETS } from './reports';

/** A report that doesn't arrive is lost: reports must never disturb the user. */
function post(url: string | null, report: unknown): void {
  if (!url) return;
  // without a content type of its own, the request needs no question beforehand
  fetch(url, { method: 'POST', body: JSON.stringify(report), keepalive: true }).catch(() => undefined);
}

/** Records what happens in the app and posts it to the configured service. */
@Injectable()
export class PostedAnalytics extends AnalyticsAgentService {
  private readonly targets = inject(REPORT_TARGETS);
  private initialized = false;

  initialize(): void {
    this.initialized = true;
    this.send({ type: 'initialize' });
  }
  isInitialized(): boolean {
    return this.initialized;
  }
  track(event: AnalyticsEvent): void {
    this.send({ type: 'track', ...event });
  }
  trackError(): void {
    this.send({ type: 'error' });
  }

  private send(record: Readonly<Record<string, unknown>>): void {
    if (!this.initialized) return;
    firstValueFrom(combineLatest([this.targets.analyticsUrl, this.targets.visitor]))
      .then(([url, visitor]) => post(url, { ...record, ...visitor }))
      .catch(() => undefined);
  }
}

@Injectable()
export class PostedCrashReports extends CrashReports {
  private readonly targets = inject(REPORT_TARGETS);

  report(error: unknown): void {
    const { name, message, stack } = error instanceof Error ? error : new Error(String(error));
    firstValueFrom(this.targets.crashReportUrl)
      .then((url) => post(url, { name, message, stack, at: new Date().toISOString() }))
      .catch(() => undefined);
  }
}

/** `REPORT_TARGETS` must be provided as well. */
export const provideReports = (): Provider[] => [
  { provide: AnalyticsAgentService, useClass: PostedAnalytics },
  { provide: CrashReports, useClass: PostedCrashReports },
];
