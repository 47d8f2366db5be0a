import { StoredOfflinePunch, tdorDatabase, valueOf } from '../../platform/plugins/tdor-database';
import { QARN_MESSAGE_SOURCE, ServerEndpoint } from '../frame/protocol';
import { EmbeddedAppStrings } from '../strings/embedded-app-strings';
import { directRequest } from './direct-request';
import { TimeZoneTransition, punchDateTime } from './punch-time';
import { refusedAmong, rememberRefused } from './refused-punches';
import { HttpHeader, RelayFailure, WindowRelay } from './window-relay';

export enum OfflineSaveCode {
  SUCCESS_PUNCHES_SAVED = 'SUCCESS_PUNCHES_SAVED',
  SUCCESS_PUNCH_SAVED = 'SUCCESS_PUNCH_SAVED',
  SUCCESS_NO_SAVE_REQUIRED = 'SUCCESS_NO_SAVE_REQUIRED',
}
export interface OfflineSaveResult {
  readonly code: OfflineSaveCode;
  readonly internalMessage: 'success';
  /** The server has taken only some. */
  readonly is207: boolean;
  readonly count: number;
}

/** What proves to the server whose request it is. */
export interface HeaderSource {
  readonly xsrf?: string;
}
interface SyncAnswer {
  readonly offlineSyncResult?: {
    readonly errorCode?: string;
    /** The places of the punches that the server didn't take. */
    readonly rejected?: readonly number[];
  };
}
interface Clock {
  readonly serverTime: string;
  readonly defaultOffset: number;
  readonly transitions: readonly TimeZoneTransition[];
}
type Log = (level: 'info' | 'error', text: string, tag: string) => void;

const TAG = 'tdorSavePunches';
/** The server refuses the whole of it for good. */
const REJECTED = 'OFFLINE_PUNCHES_REJECTED';
const TRUSTED = ['true', 'yes'];

const headersFrom = ({ xsrf }: HeaderSource): readonly HttpHeader[] => [
  { name: 'Content-Type', value: 'application/json' },
  ...(xsrf ? [{ name: 'X-XSRF-TOKEN', value: xsrf }] : []),
];

/** What the library shows of an upload by itself, for an application that has no notices of its own. */
export interface UploadNotices {
  progress(title: string, message: string): void;
  closeProgress(): void;
  tell(title: string, message: string): void;
}

/** Brings punches to the server: through the page of the workforce application where there is one, else directly. */
export class OfflinePunchUpload {
  constructor(
    private readonly relay: WindowRelay,
    private readonly iframeWindow: Window | null,
    private readonly log: Log,
    /** Where the library tells of the upload by itself. */
    private readonly notices: UploadNotices | null = null,
  ) {}

  async saveOfflinePunches(
    { serverTime, defaultOffset, transitions }: Clock,
    locale: string | null,
    serverUrl: string,
    headerSource: HeaderSource,
  ): Promise<OfflineSaveResult> {
    const strings = EmbeddedAppStrings.getLanguageValues(locale);
    const stored = await tdorDatabase.getOfflinePunches({ serverTime });
    if (!stored.status) {
      this.notices?.closeProgress();
      this.notices?.tell(strings.INJECT_ERROR, strings.INJECT_FAILED_PUNCH_RETRIEVE);
      throw new Error('saveOfflinePunches failed to retrieve punches from database');
    }
    const all = valueOf<readonly StoredOfflinePunch[]>(stored, []);
    const refused = await refusedAmong(all);
    const punches = all.filter((punch) => !refused.includes(punch));
    if (punches.length === 0) {
      this.notices?.closeProgress();
      return { code: OfflineSaveCode.SUCCESS_NO_SAVE_REQUIRED, internalMessage: 'success', is207: false, count: 0 };
    }
    const answer = await this.OfflinePunchPoster(
      punches,
      defaultOffset,
      transitions,
      true,
      serverUrl,
      headerSource,
      locale,
    ).catch((error: unknown): SyncAnswer => {
      // another try would end the same way: its user has to know
      if (errorCodeOf(error) === REJECTED) return { offlineSyncResult: { errorCode: REJECTED } };
      throw error;
    });
    const is207 = !!answer.offlineSyncResult?.errorCode;
    await this.forget(punches, answer);
    if (is207) this.notices?.tell(strings.INJECT_ERROR, strings.INJECT_POST_PARTIAL_SUCCESS);
    else {
      this.log('info', 'successfully posted punches.', TAG);
      this.notices?.tell(strings.INJECT_SUCCESS, strings.INJECT_POST_SUCCESS);
    }
    const code = punches.length > 1 ? OfflineSaveCode.SUCCESS_PUNCHES_SAVED : OfflineSaveCode.SUCCESS_PUNCH_SAVED;
    return { code, internalMessage: 'success', is207, count: punches.length };
  }

  async OfflinePunchPoster(
    punches: readonly StoredOfflinePunch[],
    defaultOffset: number,
    transitions: readonly TimeZoneTransition[],
    isFirstRun: boolean,
    serverUrl: string,
    headerSource: HeaderSource,
    locale: string | null = null,
  ): Promise<SyncAnswer> {
    const strings = EmbeddedAppStrings.getLanguageValues(locale);
    const endpoint = isFirstRun ? ServerEndpoint.OFFLINE_SYNC : ServerEndpoint.PUNCH_IMPORT;
    this.log('info', 'posting offline punches to server.', TAG);
    this.log('info', `${isFirstRun ? 'First run using new api' : 'Second run using old api'}: ${endpoint}`, TAG);
    this.notices?.progress(strings.INJECT_PLEASE_WAIT, strings.INJECT_POSTING_PUNCHES);
    const headers = headersFrom(headerSource);
    const body = {
      punches: punches.map(({ punchXferJson, punchTime, punchValid }) => ({
        ...(JSON.parse(punchXferJson) as object),
        punchDtm: punchDateTime(transitions, defaultOffset, Number(punchTime), (text) => this.log('info', text, TAG)),
        ...(!TRUSTED.includes(punchValid) && { unverifiedPunchTime: true }),
      })),
      useTransactionAssistant: 'true',
      functionArea: 'OFFLINE_DATA',
      managerRole: 'false',
    };
    const tellFailure = () => this.notices?.tell(strings.INJECT_ERROR, strings.INJECT_POST_ERROR);

    if (this.iframeWindow) {
      try {
        const answer = await this.relay.callApi(
          this.iframeWindow,
          QARN_MESSAGE_SOURCE,
          serverUrl,
          endpoint,
          'POST',
          headers,
          body,
        );
        return JSON.parse(answer) as SyncAnswer;
      } catch (error) {
        if (errorCodeOf(error) === REJECTED) tellFailure();
        throw error;
      }
    }

    try {
      const options = { headers, body: JSON.stringify(body) };
      const log = (text: string) => this.log('info', text, 'apiCalls');
      const request = await directRequest(endpoint, 'POST', options, serverUrl, log);
      return JSON.parse(request.responseText) as SyncAnswer;
    } catch (error) {
      const { status = 0, responseText = '' } = error as Partial<XMLHttpRequest>;
      if (isFirstRun && (status === 403 || status === 404)) {
        this.log(
          'error',
          'failed to post offline punches using offline sync endpoint. Retrying with old punch import endpoint.',
          TAG,
        );
        return this.OfflinePunchPoster(punches, defaultOffset, transitions, false, serverUrl, headerSource, locale);
      }
      this.log('error', this.describe(status, responseText), TAG);
      tellFailure();
      throw error;
    }
  }

  private describe(status: number, responseText: string): string {
    if (status !== 400) return `failed to post offline punches. Status: ${status}`;
    try {
      return `failed to post offline punches. Status: ${status} Error code: ${codeIn(responseText)}`;
    } catch (exception) {
      return `failed to post offline punches. Status:${status}Exception: ${String(exception)}`;
    }
  }

  /**
   * What the server has answered must not go out again; what it has refused stays. Where it doesn't say which, all stay: the
   * refused one would be lost.
   */
  private async forget(punches: readonly StoredOfflinePunch[], { offlineSyncResult }: SyncAnswer): Promise<void> {
    const { errorCode, rejected } = offlineSyncResult ?? {};
    const refused = punches.filter((_, place) => rejected?.includes(place) ?? !!errorCode);
    await rememberRefused(refused);
    const ids = punches.filter((punch) => !refused.includes(punch)).flatMap(({ id }) => id ?? []);
    if (ids.length > 0) await tdorDatabase.deleteOfflinePunches(ids);
  }
}

function codeIn(responseText: string): string | undefined {
  const { body, errorCode } = JSON.parse(responseText) as { body?: { errorCode?: string }; errorCode?: string };
  return body?.errorCode ?? errorCode;
}

/** Of a request through the page, or of a direct one. */
function errorCodeOf(error: unknown): unknown {
  if (error instanceof RelayFailure) {
    const result = error.reply.result as { payload?: { body?: { errorCode?: unknown } } } | undefined;
    return result?.payload?.body?.errorCode;
  }
  try {
    return codeIn((error as Partial<XMLHttpRequest>).responseText ?? '');
  } catch {
    return undefined;
  }
}
