import type { Answer } from './answer';
import type { Received } from './area';
import type { World } from './world';

/** With the setting `readLag`, the gateway's reads come from a copy of its data, which follows a save only after that time. */
export class ReadCopy {
  private readonly reads = new Map<string, () => Promise<Answer>>();
  private readonly held = new Map<string, Answer>();
  private savedAt = -Infinity;

  constructor(private readonly world: Pick<World, 'clock' | 'settings'>) {}

  async answer({ method, path, query }: Received, user: string, ask: () => Promise<Answer>): Promise<Answer> {
    const { clock, settings } = this.world;
    if (!settings.readLag) return ask();
    const now = clock.now().getTime();
    const isBehind = now - this.savedAt < settings.readLag;
    if (method === 'GET') {
      const read = `${user} ${path}?${query}`;
      this.reads.set(read, ask);
      return (isBehind && this.held.get(read)) || ask();
    }
    this.savedAt = now;
    if (!isBehind) await this.holdAll();
    return ask();
  }

  /** All that was ever asked is answered as it is now. */
  private async holdAll(): Promise<void> {
    this.held.clear();
    for (const [read, ask] of this.reads) {
      const answer = await ask().catch(() => undefined);
      if (answer) this.held.set(read, answer);
    }
  }
}
