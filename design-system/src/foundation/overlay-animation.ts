/** The verbs of the animation engine that overlays use. */
export interface OverlayAnimation {
  addElement(element: Element | null | undefined): OverlayAnimation;
  addAnimation(animations: OverlayAnimation | OverlayAnimation[]): OverlayAnimation;
  easing(curve: string): OverlayAnimation;
  duration(milliseconds: number): OverlayAnimation;
  fromTo(property: string, from: number | string, to: number | string): OverlayAnimation;
  beforeAddClass(name: string): OverlayAnimation;
  afterAddClass(name: string): OverlayAnimation;
  afterRemoveClass(name: string): OverlayAnimation;
}

export interface RunningAnimation extends OverlayAnimation {
  play(): Promise<void>;
  destroy(): void;
}

export type AnimationConstructor = new () => OverlayAnimation;

export interface AnimationOptions {
  /** What opened the overlay: placing the overlay beside it is part of the enter animation. */
  targetSource?: Element;
  scrollingElementId?: string;
  position?: unknown;
  mobileBreakpoint?: unknown;
}

/** Makes an overlay's movement. The root is the overlay's shadow root, or the overlay itself when it has none. */
export type AnimationBuilder = (
  Animation: AnimationConstructor,
  root: HTMLElement | ShadowRoot,
  options: AnimationOptions,
) => OverlayAnimation | Promise<OverlayAnimation>;

let engine: Promise<AnimationConstructor> | undefined;

/** The engine comes with the first overlay that opens. */
export function loadAnimationEngine(): Promise<AnimationConstructor> {
  engine ??= import('./animation-engine').then(
    ({ Animation }) => Animation as unknown as AnimationConstructor,
    (error: unknown) => {
      engine = undefined; // no connection just now: the next overlay asks again
      throw error;
    },
  );
  return engine;
}

type Fade = [selector: string, from: number, to: number];

/** Fades of an overlay's parts, those that aren't drawn left out, as one movement of its host. */
export function fadeParts(
  Animation: AnimationConstructor,
  root: HTMLElement | ShadowRoot,
  fades: Fade[],
): OverlayAnimation {
  const parts = fades.flatMap(([selector, from, to]) => {
    const part = root.querySelector(selector);
    return part ? [new Animation().addElement(part).fromTo('opacity', from, to)] : [];
  });
  return new Animation().addElement(root instanceof ShadowRoot ? root.host : root).addAnimation(parts);
}
