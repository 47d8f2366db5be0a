import { Injectable } from '@angular/core';

export type LogLevel = 'debug' | 'info' | 'warn' | 'error';
export interface LogOptions {
  readonly error?: unknown;
  readonly context?: Readonly<Record<string, unknown>>;
}

/** The one logger of the application. A log call never fails towards its caller. */
@Injectable({ providedIn: 'root' })
export class LoggerService {
  debug(text: string, options?: LogOptions): void {
    this.message('debug', text, options);
  }
  info(text: string, options?: LogOptions): void {
    this.message('info', text, options);
  }
  warn(text: string, options?: LogOptions): void {
    this.message('warn', text, options);
  }
  error(text: string, options?: LogOptions): void {
    this.message('error', text, options);
  }
  message(_level: LogLevel, _text: string, _options?: LogOptions): void {
    // TODO(frame): posts the record to the remote logger
  }
}
