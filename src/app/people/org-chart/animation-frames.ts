/** The time constant of everything that runs out, in ms. */
const EASES_OVER = 125;
/** What is left then is done in one step, in pixels. */
const CLOSE_ENOUGH = 5;

/** The screen's frames and the clock that goes with them; a test brings its own. */
export interface FrameSource {
  now(): number;
  request(frame: () => void): number;
  cancel(handle: number): void;
  /** The user wants nothing to move by itself. */
  isStill(): boolean;
}

export const screenFrames = (window: Window): FrameSource => ({
  now: () => window.performance.now(),
  request: (frame) => window.requestAnimationFrame(frame),
  cancel: (handle) => window.cancelAnimationFrame(handle),
  isStill: () => window.matchMedia('(prefers-reduced-motion: reduce)').matches,
});

interface Glide {
  /** The way to go, in pixels. */
  readonly distance: number;
  /** It ends after this time, however far it is, in ms. */
  readonly limit: number;
  /** The way gone so far. */
  readonly move: (way: number) => void;
  readonly end: () => void;
}

interface Course {
  readonly duration: number;
  /** From 0 to 1, in equal steps of time. */
  readonly move: (part: number) => void;
  readonly end: () => void;
}

/** Animations by name: each has at most one frame ahead of it, and a new one under the same name ends the old. */
export class AnimationFrames<Name extends string> {
  private readonly rafHandles = new Map<Name, number>();

  constructor(private readonly source: FrameSource) {}

  next(name: Name, frame: () => void): void {
    this.cancel(name);
    const handle = this.source.request(() => {
      this.rafHandles.delete(name);
      frame();
    });
    this.rafHandles.set(name, handle);
  }

  cancel(...names: readonly Name[]): void {
    for (const name of names) {
      const handle = this.rafHandles.get(name);
      if (handle !== undefined) this.source.cancel(handle);
      this.rafHandles.delete(name);
    }
  }

  cancelAll(): void {
    this.cancel(...this.rafHandles.keys());
  }

  /** Quick at first, then slower and slower. */
  glide(name: Name, { distance, limit, move, end }: Glide): void {
    const start = this.source.now();
    const step = () => {
      const time = this.source.now() - start;
      const left = distance * Math.exp(-time / EASES_OVER);
      if (this.source.isStill() || Math.abs(left) <= CLOSE_ENOUGH || time >= limit) {
        move(distance);
        end();
      } else {
        move(distance - left);
        this.next(name, step);
      }
    };
    this.next(name, step);
  }

  run(name: Name, { duration, move, end }: Course): void {
    const start = this.source.now();
    const step = () => {
      const part = (this.source.now() - start) / duration;
      if (this.source.isStill() || part >= 1) {
        move(1);
        end();
      } else {
        move(part);
        this.next(name, step);
      }
    };
    this.next(name, step);
  }
}
