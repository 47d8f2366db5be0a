/** Reports a change once typing pauses, or at once where waiting would lose it: on Enter, or when the focus leaves. */
export class ChangeReport {
  private timer?: ReturnType<typeof setTimeout>;

  constructor(private readonly send: () => void) {}

  after(milliseconds: number): void {
    clearTimeout(this.timer);
    if (milliseconds > 0) this.timer = setTimeout(() => this.now(), milliseconds);
    else this.now();
  }

  /** Sends what still waits. */
  flush(): void {
    if (this.timer !== undefined) this.now();
  }

  cancel(): void {
    clearTimeout(this.timer);
    this.timer = undefined;
  }

  private now(): void {
    this.cancel();
    this.send();
  }
}
