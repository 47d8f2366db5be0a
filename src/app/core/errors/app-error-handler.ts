import { ErrorHandler, Injectable, Injector, Provider, inject } from '@angular/core';
import { CrashReports } from '../../platform';
import { LoggerService } from '../logging/logger.service';

/** So browsers tell that they draw the rest of a change a moment later. */
const HARMLESS = /ResizeObserver loop/;

/** Errors that nobody caught. The user sees nothing of them. */
@Injectable()
export class AppErrorHandler implements ErrorHandler {
  private readonly injector = inject(Injector);

  handleError(error: unknown): void {
    if (error instanceof Error && HARMLESS.test(error.message)) return;
    // the handler exists before anything that the logger needs
    this.injector.get(LoggerService).error('unhandled error', { error });
    this.injector.get(CrashReports, null)?.report(error);
  }
}

export const provideErrorReporting = (): Provider[] => [{ provide: ErrorHandler, useClass: AppErrorHandler }];
