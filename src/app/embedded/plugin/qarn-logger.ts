/*
 * Hands messages on to the app's `LoggerService`: the four level methods meet in `write`, which
 * adds the prefix and passes the context along.
 */
import { Injectable, inject } from '@angular/core';
import { LogLevel, LoggerService } from '../../core/logging/logger.service';

type Context = Readonly<Record<string, unknown>>;

/** The logger that the plug-in library is given. */
@Injectable({ providedIn: 'root' })
export class QarnLogger {
  private readonly logger = inject(LoggerService);

  debug(message: string, context?: Context): void {
    this.write('debug', message, context);
  }
  info(message: string, context?: Context): void {
    this.write('info', message, context);
  }
  warn(message: string, context?: Context): void {
    this.write('warn', message, context);
  }
  error(message: string, context?: Context): void {
    this.write('error', message, context);
  }

  /**
   * With the filename "a.ts" the message "ready" becomes "QarnLogger: [a.ts] ready"; without one,
   * or with one that isn't a text, the brackets are left out.
   */
  constructMessage(message: string, context?: Context): string {
    const file = context?.['filename'];
    return typeof file === 'string' ? `QarnLogger: [${file}] ${message}` : `QarnLogger: ${message}`;
  }

  private write(level: LogLevel, message: string, context?: Context): void {
    this.logger.message(level, this.constructMessage(message, context), { context });
  }
}
