/*
 * Runs the HTTP layer in a test against Angular's testing backend, with session, logger, analytics
 * and gateway address as objects the test holds. The same instances are provided and returned, so
 * a test steers a case through them and then reads what the layer did to them. `answerRepeatedly`
 * plays the server for requests that are sent again after a wait.
 */
import { TestRequest, provideHttpClientTesting } from '@angular/common/http/testing';
import { EnvironmentProviders, Provider } from '@angular/core';
import { provideStore } from '@ngrx/store';
import { BehaviorSubject } from 'rxjs';
import { vi } from 'vitest';
import { AnalyticsAgentService } from '../../platform';
import { LogLevel, LogOptions, LoggerService } from '../logging/logger.service';
import { ApiBaseUrlToken, AuthDataService } from '../session/session';
import { FakeSession } from '../session/session.fixtures';
import { provideGatewayHttp } from './gateway-http.providers';

export const GATEWAY = 'https://gateway.example/mobile';

export class RecordingLogger extends LoggerService {
  readonly records: { level: LogLevel; text: string; options?: LogOptions }[] = [];

  override message(level: LogLevel, text: string, options?: LogOptions): void {
    this.records.push({ level, text, options });
  }
  lines(): string[] {
    return this.records.map(({ level, text }) => `${level} ${text}`);
  }
}

class CountingAnalytics extends AnalyticsAgentService {
  errors = 0;
  initialize(): void {}
  isInitialized(): boolean {
    return true;
  }
  track(): void {}
  trackError(): void {
    this.errors++;
  }
}

/** The whole HTTP layer over a tenant's gateway whose answers the test gives. */
export function gatewayForTests() {
  const session = new FakeSession();
  const logger = new RecordingLogger();
  const analytics = new CountingAnalytics();
  const gatewayUrl = new BehaviorSubject(GATEWAY);
  // For one token the later provider wins, so the test's own objects must stay behind
  // `provideGatewayHttp()`.
  const providers: (Provider | EnvironmentProviders)[] = [
    provideStore(),
    provideGatewayHttp(),
    provideHttpClientTesting(),
    { provide: AuthDataService, useValue: session },
    { provide: LoggerService, useValue: logger },
    { provide: AnalyticsAgentService, useValue: analytics },
    { provide: ApiBaseUrlToken, useValue: gatewayUrl },
  ];
  return { session, logger, analytics, gatewayUrl, providers };
}

/** Answers what was sent and each repetition that follows; gives how many requests that were. */
export function answerRepeatedly(sent: () => readonly TestRequest[], answer: (request: TestRequest) => void): number {
  let count = 0;
  // Needs fake timers, and a `sent` that hands out each request once, as
  // `HttpTestingController.match` does; otherwise a request is answered and counted twice. The
  // rounds begin at 0, 4, 8, 12 and 16 seconds, so a repeat that waits up to 3 seconds is there in
  // the next round.
  for (let i = 0; i < 5; i++) {
    for (const request of sent()) {
      count++;
      answer(request);
    }
    vi.advanceTimersByTime(4_000);
  }
  return count;
}
