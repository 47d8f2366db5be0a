/*
 * Animates an element's height between zero and its natural size, and reports the end through a
 * callback. Both directions measure first, set a starting height, wait two frames and then set the
 * target. A movement carries on only while it is the element's latest, so a new call silently
 * cancels the steps left over from the one before.
 */
import { whenSettled } from './when-settled';

/** Taller content takes longer, but ever less so: 36 px 192 ms, 360 px 327 ms. */
export function heightTransitionDuration(height: number): number {
  // Without this line an empty element would take 40 ms, from the constant 4 alone.
  if (height === 0) return 0;
  const steps = height / 36;
  return Math.round(10 * (4 + 15 * steps ** 0.25 + steps / 5));
}

const movementDuration = (height: number): number =>
  matchMedia('(prefers-reduced-motion: reduce)').matches ? 0 : heightTransitionDuration(height);

/**
 * The browser has to render the starting height before the target is set; otherwise it sees a
 * single change and nothing moves.
 */
const afterTwoFrames = (run: () => void) => requestAnimationFrame(() => requestAnimationFrame(run));

const latest = new WeakMap<HTMLElement, symbol>();

/** Who turns a panel back halfway ends the first movement: that must neither hide the panel nor report its end. */
function startMovement(element: HTMLElement): (run: () => void) => () => void {
  const movement = Symbol();
  latest.set(element, movement);
  return (run) => () => {
    if (latest.get(element) === movement) run();
  };
}

function prepare(element: HTMLElement, milliseconds: number): void {
  element.style.setProperty('overflow-anchor', 'none');
  element.style.transitionProperty = 'height';
  element.style.transitionDuration = `${milliseconds}ms`;
}

function clear(element: HTMLElement): void {
  for (const property of ['height', 'overflow-anchor', 'transition-property', 'transition-duration']) {
    element.style.removeProperty(property);
  }
}

export function collapseHeight(element: HTMLElement | null | undefined, done?: () => void): void {
  if (!element) return;
  const unlessTurnedBack = startMovement(element);
  const { height } = element.getBoundingClientRect();
  const duration = movementDuration(height);
  // CSS can't animate from "auto", so the measured height is written out in pixels.
  element.style.height = `${height}px`;
  prepare(element, duration);
  const hide = () => {
    element.style.display = 'none';
    clear(element);
    done?.();
  };
  const move = () => {
    // Guarded a second time, because the panel can also be turned back after the move has begun.
    whenSettled(element, duration, unlessTurnedBack(hide));
    element.style.height = '0px';
  };
  afterTwoFrames(unlessTurnedBack(move));
}

export function expandHeight(element: HTMLElement | null | undefined, animate = true, done?: () => void): void {
  if (!element) return;
  const unlessTurnedBack = startMovement(element);
  // A hidden element measures 0, so it must be displayed, with its height free, before it is
  // measured.
  element.style.removeProperty('display');
  element.style.height = 'auto';
  const { height } = element.getBoundingClientRect();
  if (!animate) {
    done?.();
    return;
  }
  element.style.height = '0px';
  const duration = movementDuration(height);
  prepare(element, duration);
  const release = () => {
    clear(element);
    done?.();
  };
  const move = () => {
    whenSettled(element, duration, unlessTurnedBack(release));
    // An element that measured 0 gets "auto", so content that arrives meanwhile isn't cut off.
    element.style.height = height ? `${height}px` : 'auto';
  };
  afterTwoFrames(unlessTurnedBack(move));
}
