import { Injectable, InjectionToken, Injector, inject } from '@angular/core';
import { filter, firstValueFrom } from 'rxjs';
import { PlainStorage, SecureStorage } from '../../platform';
import { LoggerService } from '../logging/logger.service';
import { runningInQuillon } from '../session/session';
import { StateRecord, StorageSyncMetaReducerConfig, cutOut, mergeRestored, valueAt } from './state-paths';
import { RecordStorage, StoredPart } from './stored-part';

/** The key under which both storages hold their part of the state. */
export const syncStorageKey = new InjectionToken<string>('syncStorageKey');

/** A burst of actions costs one write. */
const WRITE_DELAY = 100;

const VITAL_PLAIN_PATHS = ['currentTenant.tenant'];
const TOKEN_PATHS = ['auth.tokens.accessToken', 'auth.tokens.refreshToken'];
const VITAL_SECURE_PATHS = ['auth.codeVerifier', ...TOKEN_PATHS];

/** Plain storage hears of a sign-out at once, secure storage up to a second later. */
const SIGNED_OUT_PATH = 'auth.userLoggedOut';

/** What the host application gives at each start. A second copy would only grow old. */
const GIVEN_BY_HOST = /^(?:core\.)?(?:currentTenant\.tenant|auth\.(?:tokens|userLoggedOut)|featureFlags)\b/;

interface StorageTexts {
  readonly plain: string;
  readonly secure: string;
}
const DEVICE_ERRORS: StorageTexts = {
  plain: 'Error fetching synced state storage',
  secure: 'Error fetching synced state from secure storage',
};
const HOST_ERRORS: StorageTexts = {
  plain: 'Error fetching synced nonsecure state from Quillon persistence',
  secure: 'Error fetching synced state from Quillon persistence',
};

/**
 * What of the state survives a restart: read once at the start, written back from then on. Inside the host application
 * both parts lie in the data that it keeps for the user.
 */
@Injectable({ providedIn: 'root' })
export class StateStorage {
  // The store is built with this service, and the logger reads the store: everything is asked for when it is needed.
  private readonly injector = inject(Injector);
  private readonly key = inject(syncStorageKey);
  private readonly isInHost = inject(runningInQuillon);
  private readonly onWriteError = (error: unknown): void =>
    this.injector.get(LoggerService).error('Error saving state to storage.', { error });

  private readonly plain = new StoredPart({
    key: this.isInHost ? `${this.key}--nonsecure` : this.key,
    storage: () => (this.isInHost ? this.hostStorage : this.plainStorageWithoutEnd()),
    // the company comes from the host, whatever became of this part: it is no reason to write over what is there
    vitalPaths: this.isInHost ? [] : VITAL_PLAIN_PATHS,
    onWriteError: this.onWriteError,
  });
  /** Apart, for the next sign-in takes it away: a storage that is full takes no record, but it lets go of one. */
  private readonly signOut = new StoredPart({
    key: `${this.key}--signed-out`,
    storage: () => {
      const { get, set } = this.plainStorageWhenReady();
      return { get, set: (key, state) => set(key, valueAt(state, SIGNED_OUT_PATH) === true ? state : null) };
    },
    vitalPaths: [],
    onWriteError: this.onWriteError,
  });
  private readonly secure = new StoredPart({
    key: this.isInHost ? `${this.key}--secure` : this.key,
    storage: () => (this.isInHost ? this.hostStorage : this.injector.get(SecureStorage)),
    vitalPaths: VITAL_SECURE_PATHS,
    onWriteError: this.onWriteError,
  });

  /** The host has a place of its own for them, at which its other parts look, too. */
  private readonly hostTokens = new StoredPart({
    key: 'auth.tokens',
    storage: () => ({
      get: async () => ({ auth: { tokens: await (await this.hostData()).getTokens() } }),
      set: async (path, state) => (await this.hostData()).setTokens(valueAt(state, path)),
    }),
    vitalPaths: TOKEN_PATHS,
    onWriteError: this.onWriteError,
  });

  private readonly parts = [this.signOut, this.plain, this.secure, this.hostTokens];

  /** Restored slices whose feature hasn't registered yet. */
  readonly waitingSlices = new Map<string, unknown>();
  private newestState: StateRecord | null = null;
  private timer: ReturnType<typeof setTimeout> | undefined;

  constructor() {
    // what the host couldn't give at the start isn't gone
    this.hostTokens.protect();
  }

  register({ persist = [], secure = [] }: StorageSyncMetaReducerConfig): void {
    const isOurs = (path: string) => !this.isInHost || !GIVEN_BY_HOST.test(path);
    this.plain.register(persist.filter(isOurs));
    this.signOut.register(persist.filter((path) => isOurs(path) && path === SIGNED_OUT_PATH));
    this.secure.register(secure.filter(isOurs));
    if (this.isInHost) this.hostTokens.register(secure.filter((path) => path.startsWith('auth.tokens.')));
  }

  /** Both parts as one record of feature keys and slices. A part that can't be read counts as empty. */
  async restore(): Promise<StateRecord> {
    const [plain, secure] = await Promise.all([this.fetchState(), this.fetchSecureState()]);
    if (this.isInHost) return mergeRestored(plain ?? {}, secure ?? {}) as StateRecord;
    // Without their tenant the tokens lead nowhere. Either the tenant can't be read just now, or the tokens were left
    // by an earlier installation: the key chain of iOS outlives the app. They also outlive a sign-out if the app was
    // closed right after it.
    const isOver = valueAt(plain, SIGNED_OUT_PATH) === true && TOKEN_PATHS.some((path) => valueAt(secure, path));
    if (plain && !isOver && this.plain.holdsSomethingVital(plain)) {
      return mergeRestored(plain, secure ?? {}) as StateRecord;
    }
    if (plain) this.secure.release();
    else this.secure.protect();
    return plain ?? {};
  }

  /** What secure storage holds at the path by now. Other tabs of the browser, or parts of the host, write there, too. */
  readSecured(path: string): Promise<unknown> {
    return (this.isInHost && path === 'auth.tokens' ? this.hostTokens : this.secure).storedAt(path);
  }

  /** Writes the state once no newer one has come for a moment. */
  write(state: StateRecord): void {
    this.newestState = state;
    clearTimeout(this.timer);
    this.timer = setTimeout(() => this.writeNow(state), WRITE_DELAY);
  }

  writeNow(state: StateRecord): void {
    this.newestState = state;
    clearTimeout(this.timer);
    this.timer = undefined;
    this.signOut.write(state);
    this.plain.write(state);
    this.secure.write(state);
    this.hostTokens.write(state);
  }

  /** Settles once everything that the state holds by now is stored: before the page is left, for example. */
  async flush(): Promise<void> {
    if (this.timer !== undefined && this.newestState) this.writeNow(this.newestState);
    await Promise.all(this.parts.map((part) => part.settled()));
  }

  /** The user has left: what was restored for features that nobody has opened yet belongs to no one any more. */
  forgetUser(): void {
    this.waitingSlices.clear();
    for (const part of this.parts) part.release();
    if (!this.newestState) return;
    this.write(this.newestState);
    // the tokens go first: an app that is closed now must not find them beside another company
    this.secure.write(this.newestState);
    void this.secure.settled().then(() => this.newestState && this.writeNow(this.newestState));
  }

  /** There the end of a session stood in earlier versions. */
  private plainStorageWithoutEnd(): RecordStorage {
    const { get, set } = this.plainStorageWhenReady();
    const withoutEnd = (state: unknown) => cutOut({}, [SIGNED_OUT_PATH], state as StateRecord);
    return { get, set: (key, state) => set(key, this.signOut.isUsed ? withoutEnd(state) : state) };
  }

  private plainStorageWhenReady(): RecordStorage {
    const storage = this.injector.get(PlainStorage);
    return {
      get: async (key) => {
        await firstValueFrom(storage.storageReady.pipe(filter((ready) => ready)));
        return storage.get(key);
      },
      set: (key, value) => storage.set(key, value),
    };
  }

  private async fetchState(): Promise<StateRecord | null> {
    try {
      const [plain, signOut] = await Promise.all([this.plain.read(), this.signOut.isUsed ? this.readSignOut() : {}]);
      return mergeRestored(plain, signOut) as StateRecord;
    } catch (error) {
      return this.countAsEmpty('plain', error);
    }
  }

  /** One that can't be read doesn't take the rest along. */
  private async readSignOut(): Promise<StateRecord> {
    try {
      return await this.signOut.read();
    } catch {
      this.signOut.release();
      return {};
    }
  }

  private async fetchSecureState(): Promise<StateRecord | null> {
    try {
      return await this.secure.read();
    } catch (error) {
      return this.countAsEmpty('secure', error);
    }
  }

  private countAsEmpty(part: keyof StorageTexts, error: unknown): null {
    this.injector.get(LoggerService).error((this.isInHost ? HOST_ERRORS : DEVICE_ERRORS)[part], { error });
    if (this.isInHost) void this.tellHost(error);
    return null;
  }

  /** Its scripts come only inside the host. */
  private readonly hostStorage: RecordStorage = {
    get: async (key) => (await this.hostData()).getUserData(key),
    set: async (key, value) => (await this.hostData()).setUserData(key, value),
  };

  private async hostData() {
    const { QuillonDataService } = await import('../quillon/quillon-data.service');
    return this.injector.get(QuillonDataService);
  }

  private async tellHost(error: unknown): Promise<void> {
    const { QuillonPersistService } = await import('../quillon/quillon-persist.service');
    this.injector.get(QuillonPersistService).handleFatalError(error);
  }
}
