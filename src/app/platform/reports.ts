import { InjectionToken } from '@angular/core';
import { Observable } from 'rxjs';

export interface AnalyticsEvent {
  readonly eventName: string;
  readonly properties?: Readonly<Record<string, unknown>>;
}

/** The product-analytics and in-app-guide agent. No call fails towards its caller. */
export abstract class AnalyticsAgentService {
  /** Starts the agent with the user and the tenant. A repeated call tells it of a change. */
  abstract initialize(): void;
  abstract isInitialized(): boolean;
  /** Dropped while the agent isn't started. */
  abstract track(event: AnalyticsEvent): void;
  abstract trackError(): void;
}

/** Collects what went wrong for the makers of the app. */
export abstract class CrashReports {
  abstract report(error: unknown): void;
}

export interface ReportTargets {
  /** Null: no such service is configured, and nothing is sent. */
  readonly analyticsUrl: Observable<string | null>;
  readonly crashReportUrl: Observable<string | null>;
  readonly visitor: Observable<{ readonly user: string | null; readonly tenant: string | null }>;
}

/** Where reports go and whom they concern; known to the rooms above this one. */
export const REPORT_TARGETS = new InjectionToken<ReportTargets>('REPORT_TARGETS');
