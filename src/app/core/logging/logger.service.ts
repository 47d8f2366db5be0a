import { Injectable, inject } from '@angular/core';
import { ENVIRONMENT } from '../configuration/environment';
import { LogLevel } from './log-record';
import { LogWriter } from './log-writer';

export type { LogLevel };
export interface LogOptions {
  readonly error?: unknown;
  readonly context?: Readonly<Record<string, unknown>>;
}

const LEVELS: readonly LogLevel[] = ['debug', 'info', 'warn', 'error'];

/** An error may stand in the place of the options. */
const isOptions = (value: object): value is LogOptions =>
  Object.getPrototypeOf(value) === Object.prototype && Object.keys(value).every((key) => /^(error|context)$/.test(key));

/** The one logger of the application. A log call never fails towards its caller. */
@Injectable({
  providedIn: 'root',
  useFactory: () => {
    const logger = new LoggerService();
    logger.level = inject(ENVIRONMENT).logging.level;
    logger.writer = inject(LogWriter, { optional: true });
    return logger;
  },
})
export class LoggerService {
  /** The lowest level that is sent. */
  level: LogLevel = 'info';
  /** Where no writer is provided, nothing is written. */
  writer: LogWriter | null = null;

  debug(text: string, options?: LogOptions | Error): void {
    this.message('debug', text, options);
  }
  info(text: string, options?: LogOptions | Error): void {
    this.message('info', text, options);
  }
  warn(text: string, options?: LogOptions | Error): void {
    this.message('warn', text, options);
  }
  error(text: string, options?: LogOptions | Error): void {
    this.message('error', text, options);
  }
  message(level: LogLevel, text: string, options: LogOptions | Error = {}): void {
    if (LEVELS.indexOf(level) < LEVELS.indexOf(this.level)) return;
    const { error, context } = isOptions(options) ? options : { error: options };
    this.writer?.write(level, text, error, context);
  }
}
