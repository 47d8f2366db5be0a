import { signal } from '@angular/core';

type Marks = Readonly<Record<string, boolean>>;

/** Which meetings somebody else is writing in, and which are free again since the user saw that. */
export class CheckinLocks {
  private readonly isCheckinsLocked = signal<Marks>({});
  private readonly isCheckinsPreviouslyLocked = signal<Marks>({});

  isLocked(id: string): boolean {
    return this.isCheckinsLocked()[id] ?? false;
  }
  wasLocked(id: string): boolean {
    return this.isCheckinsPreviouslyLocked()[id] ?? false;
  }

  mark(id: string, isLocked: boolean): void {
    if (this.isLocked(id) && !isLocked) this.isCheckinsPreviouslyLocked.update((marks) => ({ ...marks, [id]: true }));
    this.isCheckinsLocked.update((marks) => ({ ...marks, [id]: isLocked }));
  }
  /** The user has seen it. */
  forgetPrevious(id: string): void {
    this.isCheckinsPreviouslyLocked.update((marks) => ({ ...marks, [id]: false }));
  }
}
