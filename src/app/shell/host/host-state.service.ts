/*
 * Builds the part of the app's state that the host supplies at start. The company is read first,
 * because it decides where the session comes from; support data and session are then read side by
 * side and merged onto it. A part that fails is logged, reported to the host and left out, so the
 * caller gets a smaller state instead of an error.
 */
import { Injectable, inject } from '@angular/core';
import { LoggerService } from '../../core/logging/logger.service';
import { QuillonDataService } from '../../core/quillon/quillon-data.service';
import { QuillonPersistService } from '../../core/quillon/quillon-persist.service';
import { StateRecord, isRecord, mergeRestored } from '../../core/storage-sync/state-paths';
import { DataKeys, QuillonCommon, QuillonProductId } from '../../platform/quillon';

/**
 * A number or an empty text counts as missing: '3084' stays, 3084 becomes undefined.
 */
const textOr = (value: unknown): string | undefined => (typeof value === 'string' && value ? value : undefined);
const recordOr = (value: unknown): StateRecord => (isRecord(value) ? value : {});

/** What the host application gives the app at its start, in the shape of the state. It is input from outside. */
@Injectable({ providedIn: 'root' })
export class HostState {
  private readonly data = inject(QuillonDataService);
  private readonly persist = inject(QuillonPersistService);
  private readonly logger = inject(LoggerService);

  /** Never fails. The company counts also where nobody is signed in: a sign-in may be on its way. */
  async getQuillonStateOverrides(): Promise<StateRecord> {
    // `null` is a third answer beside true and false: the company could not be read, so no session
    // is looked for below.
    const { company, hasHalvo } = await this.company().catch((error: unknown) => {
      this.report(error);
      return { company: {}, hasHalvo: null };
    });
    if (hasHalvo === null) return company;
    // `allSettled` lets one part survive the failure of the other, and keeps their order for the
    // merge. `sessionElsewhere` returns a plain value, which counts as fulfilled.
    const parts = await Promise.allSettled([this.support(), hasHalvo ? this.session() : this.sessionElsewhere()]);
    return parts.reduce<StateRecord>((state, part) => {
      if (part.status === 'fulfilled') return mergeRestored(state, part.value) as StateRecord;
      this.report(part.reason);
      return state;
    }, company);
  }

  private async company(): Promise<{ company: StateRecord; hasHalvo: boolean }> {
    const tenant = await this.data.getCurrentTenant();
    if (!tenant) throw new Error('[app.effects] Current tenant received from Quillon is undefined');
    const { products = [], attributes } = tenant;
    if (!products.includes(QuillonProductId.Halvo)) return { company: {}, hasHalvo: false };
    // The attributes come either as base64-encoded JSON or already decoded. `recordOr` then
    // replaces what isn't a record by an empty one, so a missing entry gives undefined fields
    // instead of an exception.
    const decoded = typeof attributes === 'string' ? QuillonCommon.UTIL.b64DecodeJSON(attributes) : attributes;
    const { tmsTenant, companyAccessCode } = recordOr(recordOr(decoded)[QuillonProductId.Halvo]);
    return { company: { currentTenant: { tenant: tmsTenant, accessCode: textOr(companyAccessCode) } }, hasHalvo: true };
  }

  private async support(): Promise<StateRecord> {
    const { supportCode, isDiagnosticMode } = recordOr(await this.data.getGlobalData(DataKeys.COMMON.support));
    // Strict comparison: 'true' or 1 from the host leaves the diagnostic mode off.
    return { app: { supportCode: textOr(supportCode), isDiagnosticMode: isDiagnosticMode === true } };
  }

  private async session(): Promise<StateRecord> {
    // All three records are required. `Promise.all` rejects with the first failure, so a user
    // without any of them causes one report, not three, and no session is restored.
    const [tokens, flags, language] = await Promise.all([
      this.given(DataKeys.HALVO.tokens, '[app.effects] Halvo auth tokens received from Quillon are undefined'),
      this.given(DataKeys.HALVO.featureFlags, '[app.effects] Halvo feature flags received from Quillon are undefined'),
      this.given(DataKeys.COMMON.i18n, '[app.effects] Halvo language code received from Quillon are undefined'),
    ]);
    const preferences = {
      isoCultureCode: textOr(language['isoCultureCode']),
      legacyPellixLanguageCode: textOr(recordOr(language[QuillonProductId.Halvo])['legacyPellixLanguageCode']),
    };
    // after a sign-out the host keeps a record without tokens
    if (!tokens['accessToken'] && !tokens['refreshToken']) return { auth: { preferences } };
    // Flags that aren't booleans are dropped: `{ PAY: true, DAMAGED: 'yes' }` becomes `{ PAY: true
    // }`.
    const values = Object.fromEntries(Object.entries(flags).filter(([, value]) => typeof value === 'boolean'));
    return {
      auth: { tokens, isAuthCodeFlowComplete: true, preferences },
      featureFlags: { values, preloginLoaded: true, postloginLoaded: true },
    };
  }

  /** A company that has only the host's other products: its people are signed in there. */
  private sessionElsewhere(): StateRecord {
    // No tokens are read on this path, so the sign-in is stated outright, and the flags count as
    // loaded though no values are given.
    return {
      auth: { isLoggedIn: true, isAuthCodeFlowComplete: true },
      featureFlags: { preloginLoaded: true, postloginLoaded: true },
    };
  }

  private async given(key: string, complaint: string): Promise<StateRecord> {
    const value = await this.data.getUserData(key);
    if (!isRecord(value)) throw new Error(complaint);
    return value;
  }

  private report(error: unknown): void {
    this.logger.error('Error fetching synced state from Quillon persistence', { error });
    this.persist.handleFatalError(error);
  }
}
