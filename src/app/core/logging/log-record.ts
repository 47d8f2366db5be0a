import { HttpErrorResponse } from '@angular/common/http';
import { maskSecrets, maskText } from '../../platform/mask-secrets';

export type LogLevel = 'debug' | 'info' | 'warn' | 'error';

/** One record as the remote logger takes it. */
export interface LogRecord {
  readonly msg: string;
  readonly supportCode: string | null;
  readonly correlationId: string | null;
  readonly build: string | null;
  readonly tenantId: string | null;
  readonly device: {
    readonly model: string | null;
    readonly platform: string | null;
    readonly version: string | null;
    readonly manufacturer: string | null;
    readonly ua: string;
  } | null;
  readonly version: string;
  readonly app: string;
  readonly type: 'msg';
  readonly log_context: Readonly<Record<string, unknown>>;
  readonly lvl: LogLevel;
  readonly timestamp: string;
}

/** An answer that could not be read may still hold anything about a person: its text stays on the device. */
const forLog = (key: string, value: unknown): unknown =>
  value instanceof HttpErrorResponse && value.status < 400 ? { ...value, error: undefined } : maskSecrets(key, value);

/** The value as JSON without its secrets; what JSON can't hold is at least named. */
export function writeDown(value: unknown, indentation?: number): string {
  try {
    return JSON.stringify(value, forLog, indentation);
  } catch {
    return JSON.stringify({ unreadable: String(value) });
  }
}

/** An `Error` has no members that JSON sees: what it says stands beside it. */
export function describeError(error: unknown): Readonly<Record<string, unknown>> {
  if (error === undefined) return {};
  const text = { error: writeDown(error, 2) };
  return error instanceof Error ? { ...text, message: error.message, stack: error.stack } : text;
}

/** Without a content type of its own the request needs no preflight. Nobody waits for the answer. */
export function postLogRecord(baseUrl: string, record: LogRecord): void {
  const body = JSON.stringify({ ...record, msg: maskText(record.msg) }, maskSecrets);
  fetch(`${baseUrl.replace(/\/+$/, '')}/bulk/`, { method: 'POST', body, keepalive: true, priority: 'low' }).catch(
    () => undefined,
  );
}
