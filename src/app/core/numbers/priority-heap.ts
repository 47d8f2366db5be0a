/** Gives back what was put in, the first under the comparator first: the largest, unless another order is given. */
export class PriorityHeap<T> {
  private readonly values: T[] = [];

  constructor(private readonly comesFirst: (a: T, b: T) => boolean = (a, b) => a > b) {}

  size(): number {
    return this.values.length;
  }

  isEmpty(): boolean {
    return this.values.length === 0;
  }

  /** The first value; it stays. */
  peek(): T | undefined {
    return this.values[0];
  }

  /** Gives the new size. */
  push(...values: readonly T[]): number {
    for (const value of values) {
      this.values.push(value);
      this.moveUp(this.values.length - 1);
    }
    return this.size();
  }

  /** Takes the first value out. */
  pop(): T | undefined {
    const first = this.values[0];
    const last = this.values.pop();
    if (this.values.length > 0) {
      this.values[0] = last as T;
      this.moveDown(0);
    }
    return first;
  }

  private moveUp(position: number): void {
    const parent = Math.floor((position + 1) / 2) - 1;
    if (parent < 0 || !this.isBefore(position, parent)) return;
    this.swap(position, parent);
    this.moveUp(parent);
  }

  private moveDown(position: number): void {
    const [left, right] = [2 * position + 1, 2 * position + 2];
    const child = right < this.values.length && this.isBefore(right, left) ? right : left;
    if (child >= this.values.length || !this.isBefore(child, position)) return;
    this.swap(position, child);
    this.moveDown(child);
  }

  private isBefore(a: number, b: number): boolean {
    return this.comesFirst(this.values[a], this.values[b]);
  }

  private swap(a: number, b: number): void {
    [this.values[a], this.values[b]] = [this.values[b], this.values[a]];
  }
}
