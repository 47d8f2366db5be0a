import { Injectable, inject } from '@angular/core';
import { urlJoin } from '../../core/http/url-join';
import { LoggerService } from '../../core/logging/logger.service';
import { AppLoadingService } from '../../core/overlays/app-loading.service';
import { QuillonDataService } from '../../core/quillon/quillon-data.service';
import { QuillonPersistService } from '../../core/quillon/quillon-persist.service';
import { AuthDataService } from '../../core/session/session';
import { QuillonProductId } from '../../platform/quillon';
import { Observable, defer, firstValueFrom } from 'rxjs';

const STORAGE_KEYS = 'mrdn_storage_keys';
const KEY_PREFIX = 'personalization';

export enum ResetSettingsCategory {
  SCHEDULE = 'schedule',
  TIMEKEEPING = 'timekeeping',
  FORECAST = 'forecast',
  OTHERSETTINGS = 'otherSettings',
}
const { OTHERSETTINGS, ...NAMED } = ResetSettingsCategory;

/** The keys of one kind of settings. */
export interface ResetListEntry {
  readonly key: ResetSettingsCategory;
  readonly value: readonly string[];
}

interface WorkforceUser {
  readonly tenantId: string | number;
  readonly personId: string | number;
}

const isWorkforceUser = (value: unknown): value is WorkforceUser => {
  const { tenantId, personId } = (value ?? {}) as Partial<WorkforceUser>;
  return !!tenantId && !!personId;
};

/** Whether the text stands in the key and ends there: person 1 isn't person 10. */
function holds(key: string, text: string): boolean {
  for (let at = key.indexOf(text); at >= 0; at = key.indexOf(text, at + 1)) {
    if (!/[\p{L}\p{N}]/u.test(key.charAt(at + text.length))) return true;
  }
  return false;
}

/** By kind, in a fixed order; a kind without keys is left out, and so is what belongs to somebody else. */
export function toResetList(keys: readonly string[], { tenantId, personId }: WorkforceUser): ResetListEntry[] {
  const owner = `${tenantId}:${personId}`;
  const kindOf = (key: string) =>
    Object.values(NAMED).find((kind) => holds(key, `${KEY_PREFIX}:${kind}:${owner}`)) ??
    (holds(key, `${KEY_PREFIX}${owner}`) ? OTHERSETTINGS : undefined);
  const own = [...new Set(keys)];
  return Object.values(ResetSettingsCategory)
    .map((kind) => ({ key: kind, value: own.filter((key) => kindOf(key) === kind) }))
    .filter(({ value }) => value.length > 0);
}

/** Settings that the workforce product keeps in the host application. Every call fails when the host doesn't answer. */
@Injectable({ providedIn: 'root' })
export class ResetSettingsService {
  private readonly data = inject(QuillonDataService);
  private readonly persist = inject(QuillonPersistService);
  private readonly loading = inject(AppLoadingService);
  private readonly logger = inject(LoggerService);
  private userData: WorkforceUser | null = null;
  /** Counts the sign-outs: an answer that comes after one isn't for the next user. */
  private session = 0;

  constructor() {
    // the next user isn't offered the settings of this one
    inject(AuthDataService)
      .onLogoutOrTenantCleared()
      .subscribe(() => {
        this.userData = null;
        this.session++;
      });
  }

  async getGlobalKeys(): Promise<readonly string[]> {
    const stored$ = defer(() => this.data.getGlobalData<unknown>(STORAGE_KEYS));
    const keys = await this.watched(stored$, 'getGlobalKeys');
    return Array.isArray(keys) ? keys.filter((key) => typeof key === 'string') : [];
  }

  async getResetList(keys: readonly string[]): Promise<readonly ResetListEntry[]> {
    if (keys.length === 0) return [];
    const user = await this.getUserInfo();
    return user ? toResetList(keys, user) : [];
  }

  /** A key leaves the list only when its setting is gone. */
  async resetData(key: string, remaining: readonly string[]): Promise<void> {
    await this.data.deleteGlobalData(key);
    await this.data.setGlobalData(STORAGE_KEYS, remaining);
  }

  /** Null where the company doesn't have the product. Only an answer that names somebody is remembered. */
  private async getUserInfo(): Promise<WorkforceUser | null> {
    if (this.userData) return this.userData;
    const { session } = this;
    const { attributes } = await this.watched(this.persist.getCurrentTenant(), 'getCurrentTenant');
    const vanityUrl = attributes[QuillonProductId.Meridane]?.vanityUrl;
    if (!vanityUrl) return null;
    const user$ = defer(() => this.askFourTimes(urlJoin(vanityUrl, '/get/UserInfo')));
    const user = await this.watched(user$, 'getUserInfo');
    if (!isWorkforceUser(user)) throw new Error('The workforce product names nobody.');
    if (session === this.session) this.userData = user;
    return user;
  }

  /** The host can take seconds to answer: the frame shows that something is under way. */
  private watched<T>(source: Observable<T>, name: string): Promise<T> {
    return firstValueFrom(this.loading.watchObservable(source, `ResetSettings.${name}`));
  }

  private async askFourTimes(url: string, triesLeft = 3): Promise<unknown> {
    try {
      const { body } = await this.data.httpRequest({ url, method: 'GET' });
      return JSON.parse(body) as unknown;
    } catch (error) {
      if (triesLeft === 0) {
        this.logger.error('error: getUserInfo error ', { error });
        throw error;
      }
      return this.askFourTimes(url, triesLeft - 1);
    }
  }
}
