import type { ServiceName } from './addresses';

export interface Entry {
  readonly n: number;
  readonly at: string;
  readonly service: ServiceName;
  readonly method: string;
  readonly path: string;
  readonly query: Readonly<Record<string, string>>;
  readonly headers: Readonly<Record<string, string>>;
  /** Parsed when it is JSON or a form, else the text. */
  readonly body: unknown;
  /** 0 until the request is answered, and for ever when it hangs or its line was cut. */
  status: number;
}

const LIMIT = 20_000;

/** Every request that a peer received, oldest first. Numbers go on after a reset, so a remembered number stays right. */
export class Journal {
  private entries: Entry[] = [];
  private last = 0;

  add(entry: Omit<Entry, 'n'>): Entry {
    const added = { n: ++this.last, ...entry };
    this.entries.push(added);
    if (this.entries.length > LIMIT) this.entries.splice(0, LIMIT / 10);
    return added;
  }

  since(n: number): readonly Entry[] {
    return this.entries.filter((entry) => entry.n > n);
  }

  clear(): void {
    this.entries = [];
  }
}
