export type Direction = 'forward' | 'back' | 'root';

export interface CompletedNavigation {
  readonly id: number;
  /** The page's address without its query. */
  readonly path: string;
  readonly direction: Direction;
  /** The new address took the place of the current history entry. */
  readonly replaced: boolean;
  /** Set when the browser's back or forward button led here: the id of the navigation that made the entry. */
  readonly restoredId?: number;
}

interface HistoryEntry {
  readonly id: number;
  readonly path: string;
  /** The page was opened on top of the one before. */
  readonly isOnTop: boolean;
}

/**
 * The pages beneath the current one, as the page stack holds them, beside the browser's history. Where both agree, going
 * back uses the history, so that the browser's own back button never returns to a page that was just left.
 */
export class PageTrail {
  private stack: string[] = [];
  private history: HistoryEntry[] = [];
  private position = -1;

  record(navigation: CompletedNavigation): void {
    this.recordHistory(navigation);
    this.recordStack(navigation);
  }

  get rootPath(): string | undefined {
    return this.stack[0];
  }

  get pathBeneath(): string | undefined {
    return this.stack.at(-2);
  }

  get historyLeadsBeneath(): boolean {
    return this.pathBeneath !== undefined && this.history[this.position - 1]?.path === this.pathBeneath;
  }

  /** Where the browser's buttons lead when they restore this entry: a page comes on top again only if it was there before. */
  directionTo(restoredId: number | undefined): Direction {
    const isAhead = this.history.some(
      ({ id, isOnTop }, place) => id === restoredId && isOnTop && place > this.position,
    );
    return isAhead ? 'forward' : 'back';
  }

  private recordHistory({ id, path, direction, replaced, restoredId }: CompletedNavigation): void {
    const restored = this.history.findIndex((entry) => entry.id === restoredId);
    const current = this.history[this.position];
    // what takes a page's place, or only its address, lies where that lay
    const isOpened = direction === 'forward' || path === current?.path;
    const isOnTop = this.history[restored]?.isOnTop ?? (isOpened && (!replaced || !!current?.isOnTop));
    if (restored >= 0) this.position = restored;
    else if (restoredId !== undefined) [this.history, this.position] = [[], 0];
    else if (!replaced || this.position < 0) {
      this.position += 1;
      this.history.length = this.position;
    }
    this.history[this.position] = { id, path, isOnTop };
  }

  private recordStack({ path, direction, replaced }: CompletedNavigation): void {
    if (path === this.stack.at(-1)) return;
    if (replaced) this.stack.pop();
    const known = this.stack.indexOf(path);
    if (direction === 'root') this.stack = [path];
    else if (known >= 0) this.stack.length = known + 1;
    else if (direction === 'forward') this.stack.push(path);
    else this.stack = [path];
  }
}
