import { SelectorOption } from './selector.model';

type Compare = (value: unknown) => unknown;

/**
 * What is chosen in a list that arrives in pages and is searched: a value counts as soon as its option has been seen,
 * also when the present search doesn't show it.
 */
export class ChosenOptions {
  private readonly seen = new Map<unknown, SelectorOption>();
  private readonly keys: readonly unknown[];

  constructor(
    values: readonly unknown[],
    private readonly compare: Compare = (value) => value,
  ) {
    this.keys = values.map((value) => compare(value));
  }

  get count(): number {
    return this.keys.length;
  }

  has({ value }: SelectorOption): boolean {
    return this.keys.includes(this.compare(value));
  }

  remember(options: readonly SelectorOption[]): void {
    for (const option of options) this.seen.set(this.compare(option.value), option);
  }

  /** In the order in which they were chosen; without those that were never delivered. */
  toOptions(): readonly SelectorOption[] {
    return this.keys.flatMap((key) => this.seen.get(key) ?? []);
  }

  toggled(option: SelectorOption): ChosenOptions {
    const key = this.compare(option.value);
    return this.withKeys(this.has(option) ? this.keys.filter((other) => other !== key) : [...this.keys, key]);
  }

  only(option: SelectorOption): ChosenOptions {
    return this.withKeys([this.compare(option.value)]);
  }

  private withKeys(keys: readonly unknown[]): ChosenOptions {
    const next = new ChosenOptions([], this.compare);
    Object.assign(next, { keys, seen: this.seen });
    return next;
  }
}
