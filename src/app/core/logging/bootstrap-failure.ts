import { describeBrowser } from '../../platform/browser/describe-browser';
import { environment } from '../configuration/environment';
import { describeError, postLogRecord } from './log-record';

/** The application didn't start, so there is no logger, no tenant and no support code: the record says what is left. */
export function reportBootstrapFailure(error: unknown): void {
  postLogRecord(environment.logging.defaultUrl, {
    msg: 'Bootstrap: failed to bootstrap App!',
    supportCode: null,
    correlationId: null,
    build: null,
    tenantId: null,
    device: describeBrowser(navigator.userAgent),
    version: environment.version,
    app: environment.appName,
    type: 'msg',
    log_context: describeError(error),
    lvl: 'error',
    timestamp: new Date().toISOString(),
  });
}
