import { Injectable, Injector, Provider, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { Observable, firstValueFrom, of, timeout } from 'rxjs';
import { AppLifecycle, DeviceInformation } from '../../platform';
import { maskText } from '../../platform/mask-secrets';
import type { HostWindow } from '../../platform/quillon';
import { getSupportCode } from '../app-state/app.reducer';
import { ENVIRONMENT } from '../configuration/environment';
import { LoggingUrlToken, TenantIdToken, runningInQuillon } from '../session/session';
import { LogLevel, LogRecord, describeError, postLogRecord, writeDown } from './log-record';

/** Takes the messages that pass the logger's level. Where none is provided, nothing is written. */
export abstract class LogWriter {
  /** Never fails. */
  abstract write(level: LogLevel, text: string, error: unknown, context?: Readonly<Record<string, unknown>>): void;
}

/** A record waits this long for what the tenant adds to it. */
const TENANT_LIMIT = 15_000;
const firstOr = <T>(source: Observable<T> | null, instead: T): Promise<T> =>
  firstValueFrom((source ?? of(instead)).pipe(timeout({ first: TENANT_LIMIT, with: () => of(instead) })));

/** Sends each message at once to the tenant's logger, past the interceptors: a failed log must not be logged. */
@Injectable()
class RemoteLogWriter extends LogWriter {
  private readonly environment = inject(ENVIRONMENT);
  private readonly device = inject(DeviceInformation);
  private readonly lifecycle = inject(AppLifecycle);
  // the store itself logs, so it is asked for only when a message is written
  private readonly injector = inject(Injector);
  private readonly isInHost = inject(runningInQuillon);

  write(level: LogLevel, text: string, error: unknown, context?: Readonly<Record<string, unknown>>): void {
    this.send(level, text, error, context).catch(() => undefined);
  }

  private async send(lvl: LogLevel, msg: string, error: unknown, context?: object): Promise<void> {
    const timestamp = new Date().toISOString();
    // written down now: the objects may have changed by the time the address is known
    const details = writeDown({ ...context, ...describeError(error) });
    if (this.isInHost) this.writeToHost(lvl, msg, details).catch(() => undefined);
    const [url, tenantId, supportCode, { model, platform, version, manufacturer, ua }, installed] = await Promise.all([
      firstOr(this.injector.get(LoggingUrlToken, null), this.environment.logging.defaultUrl),
      firstOr(this.injector.get(TenantIdToken, null), null),
      firstValueFrom(this.injector.get(Store).select(getSupportCode)),
      this.device.details(),
      this.lifecycle.installedVersion(),
    ]);
    postLogRecord(url, {
      msg,
      supportCode,
      correlationId: null,
      build: installed?.build ?? null,
      tenantId,
      device: { model, platform, version, manufacturer, ua },
      version: this.environment.version,
      app: this.environment.appName,
      type: 'msg',
      log_context: JSON.parse(details) as LogRecord['log_context'],
      lvl,
      timestamp,
    });
  }

  /** The host application has a log of its own, with what all its parts say. */
  private async writeToHost(level: LogLevel, text: string, details: string): Promise<void> {
    const { QuillonCommon } = await import('../../platform/quillon');
    const supportCode = await firstValueFrom(this.injector.get(Store).select(getSupportCode));
    const logContext = JSON.parse(details) as unknown;
    await QuillonCommon.LOG[level](window as HostWindow, { message: maskText(text), supportCode, logContext });
  }
}

export const provideRemoteLogger = (): Provider => ({ provide: LogWriter, useClass: RemoteLogWriter });
