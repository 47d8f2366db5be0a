import { StateRecord, cutOut, featureOf, isRecord, valueAt } from './state-paths';

export interface RecordStorage {
  get(key: string): Promise<unknown>;
  set(key: string, value: unknown): Promise<void>;
}

export interface StoredPartOptions {
  readonly key: string;
  readonly storage: () => RecordStorage;
  /** Paths of which at least one has a value while the part holds anything worth keeping. */
  readonly vitalPaths: readonly string[];
  readonly onWriteError: (error: unknown) => void;
}

/** Neither a hanging storage nor a locked one may keep the application from starting, or the user from signing in. */
const PATIENCE = 5_000;
const STEPS = 10;

/** A storage that is busy or locked takes the same state a moment later. */
const TRIES = 3;
const PAUSE = 1_000;
/** After a sign-out no next change may come: the tokens must go all the same. Each next pause is twice as long. */
const LONG_PAUSE = 15_000;

/** Left over from an earlier layout of the state: taken back on a restore, but never written again. */
const LEGACY_FEATURE = 'core';

/** The part of the state that one storage keeps, as one record under one key. */
export class StoredPart {
  private readonly paths: string[] = [];
  /** As it was read: the values of features that haven't been opened since the start. */
  private unclaimed: StateRecord = {};
  private isUnreadable = false;

  private next: StateRecord | null = null;
  private writing: Promise<void> | null = null;
  /** What the storage holds, or will hold once the queue is empty. */
  private latest: string | null = null;
  private longPause = LONG_PAUSE;

  constructor(private readonly options: StoredPartOptions) {}

  /** Paths are only ever added: a feature that was opened once keeps its place. */
  register(paths: readonly string[]): void {
    this.paths.push(...paths.filter((path) => !this.paths.includes(path)));
  }

  get isUsed(): boolean {
    return this.paths.length > 0;
  }

  /** Fails when the record can't be read. What is stored then stays as it is until there is something to replace it. */
  async read(): Promise<StateRecord> {
    try {
      const stored = await withinLimit(this.readOnce().catch(() => this.readOnce()));
      this.unclaimed = stored;
      this.latest = JSON.stringify(stored);
      return stored;
    } catch (error) {
      this.isUnreadable = true;
      throw error;
    }
  }

  /** What lies at the path by now: another tab of the browser may have written it. */
  async storedAt(path: string): Promise<unknown> {
    return valueAt(await withinLimit(this.readOnce()), path);
  }

  holdsSomethingVital(record: StateRecord): boolean {
    return this.options.vitalPaths.some((path) => (valueAt(record, path) ?? null) !== null);
  }

  /** Keeps what is stored although it wasn't restored. */
  protect(): void {
    this.unclaimed = {};
    this.isUnreadable = true;
  }

  /** The stored values belong to nobody any more: the next write leaves only what the state holds. */
  release(): void {
    this.unclaimed = {};
    this.isUnreadable = false;
  }

  /** One write at a time, and only the newest state waits: the last one written is the last one there was. */
  write(state: StateRecord): void {
    if (!this.isUsed) return;
    const record = this.cutOutOf(state);
    if (this.isUnreadable && !this.holdsSomethingVital(record)) return;
    this.isUnreadable = false;
    const text = JSON.stringify(record);
    if (text === this.latest) return;
    this.latest = text;
    this.next = record;
    this.writing ??= this.emptyQueue();
  }

  /** Settles when nothing waits to be written, or when the storage has had its time. */
  async settled(): Promise<void> {
    if (this.writing) await withinLimit(this.writing).catch(() => undefined);
  }

  private async readOnce(): Promise<StateRecord> {
    const stored = (await this.options.storage().get(this.options.key)) ?? {};
    if (!isRecord(stored)) throw new Error('The stored state is damaged.');
    return stored;
  }

  private cutOutOf(state: StateRecord): StateRecord {
    const { [LEGACY_FEATURE]: _, ...waiting } = this.unclaimed;
    const paths = this.paths.filter((path) => featureOf(path) in state || !(featureOf(path) in waiting));
    return cutOut(state, paths, waiting);
  }

  private async emptyQueue(): Promise<void> {
    for (let tries = 1; this.next; tries++) {
      const record = this.next;
      this.next = null;
      try {
        await this.options.storage().set(this.options.key, record);
        tries = 0;
        this.longPause = LONG_PAUSE;
      } catch (error) {
        this.options.onWriteError(error);
        if (tries < TRIES) {
          await new Promise((resolve) => setTimeout(resolve, PAUSE));
          this.next ??= record;
        }
        // left to the next change
        else if (!this.next) {
          this.latest = null;
          if (this.options.vitalPaths.length > 0 && !this.holdsSomethingVital(record)) this.tryLater(record);
        }
      }
    }
    this.writing = null;
  }

  private tryLater(record: StateRecord): void {
    setTimeout(() => {
      // a newer state may have come, or be on its way
      if (this.latest !== null || this.writing) return;
      this.latest = JSON.stringify(record);
      this.next = record;
      this.writing = this.emptyQueue();
    }, this.longPause);
    this.longPause *= 2;
  }
}

/**
 * Counted in steps. After a sleep of the device or a long task the whole time is over at once, while the answer stands
 * in the queue right behind the timer.
 */
function withinLimit<T>(work: Promise<T>): Promise<T> {
  let timer: ReturnType<typeof setInterval>;
  const limit = new Promise<never>((_, reject) => {
    let steps = 0;
    timer = setInterval(() => {
      if (++steps === STEPS) reject(new Error(`The storage didn't answer within ${PATIENCE} ms.`));
    }, PATIENCE / STEPS);
  });
  return Promise.race([work, limit]).finally(() => clearInterval(timer));
}
