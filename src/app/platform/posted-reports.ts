import { Injectable, Provider, inject } from '@angular/core';
import { combineLatest, firstValueFrom } from 'rxjs';
import { AppLifecycle } from './app-lifecycle';
import { maskSecrets } from './mask-secrets';
import { AnalyticsAgentService, AnalyticsEvent, CrashReports, REPORT_TARGETS } from './reports';

/** A report that doesn't arrive is lost: reports must never disturb the user. */
function post(url: string | null, report: unknown): void {
  if (!url) return;
  // without a content type of its own the request needs no preflight
  fetch(url, { method: 'POST', body: JSON.stringify(report, maskSecrets), keepalive: true }).catch(() => undefined);
}

/** Elements report by the dozen when a page opens: their records travel together. */
const GATHERING_TIME = 2_000;

/** Records what happens in the app and posts it to the configured service. */
@Injectable()
class PostedAnalytics extends AnalyticsAgentService {
  private readonly targets = inject(REPORT_TARGETS);
  private initialized = false;
  private gathered: Readonly<Record<string, unknown>>[] = [];

  constructor() {
    super();
    // there may be no later moment
    inject(AppLifecycle).pause.subscribe(() => this.send());
  }

  initialize(): void {
    this.initialized = true;
    this.record({ type: 'initialize' });
  }
  isInitialized(): boolean {
    return this.initialized;
  }
  track(event: AnalyticsEvent): void {
    this.record({ type: 'track', ...event });
  }
  trackError(): void {
    this.record({ type: 'error' });
  }

  private record(event: Readonly<Record<string, unknown>>): void {
    if (!this.initialized) return;
    if (this.gathered.length === 0) setTimeout(() => this.send(), GATHERING_TIME);
    this.gathered.push({ ...event, at: new Date().toISOString() });
  }

  private send(): void {
    const events = this.gathered;
    if (events.length === 0) return;
    this.gathered = [];
    firstValueFrom(combineLatest([this.targets.analyticsUrl, this.targets.visitor]))
      .then(([url, visitor]) => post(url, { ...visitor, events }))
      .catch(() => undefined);
  }
}

@Injectable()
class PostedCrashReports extends CrashReports {
  private readonly targets = inject(REPORT_TARGETS);

  report(error: unknown): void {
    // failed requests look like errors without being any
    const { name, message = String(error), stack } = (error ?? {}) as Partial<Error>;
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
