/*
 * Works out and applies the inline styles that slide a drawer in or out, and answers questions
 * about breakpoints, sides and the page's header. A movement measures the host, derives a duration
 * from the distance, sets the styles and tidies up in `finish`, which calls `done` last. Without
 * animation all of that happens before the function returns; with it, `finish` is handed to
 * `whenSettled`.
 */
import { breakpoints } from '../../foundation/breakpoints';
import { heightTransitionDuration } from '../../foundation/height-transition';
import { whenSettled } from '../../foundation/when-settled';

export type DrawerPosition = 'left' | 'right' | 'top' | 'bottom';
/** "push" takes room beside the content, "overlay" lies over it. */
export type DrawerState = 'push' | 'overlay' | 'full-screen';
/** A shared width by its name, or pixels. */
export type Breakpoint = keyof typeof breakpoints | number;

/**
 * An attribute can deliver a number as text: "1000" matches no name and becomes 1000.
 */
export const breakpointWidth = (breakpoint: Breakpoint): number =>
  breakpoints[breakpoint as keyof typeof breakpoints] ?? Number(breakpoint);

export const isHorizontal = (position: DrawerPosition): boolean => position === 'left' || position === 'right';

export interface DrawerMovement {
  open: boolean;
  position: DrawerPosition;
  state: DrawerState;
  animate: boolean;
  /** Against the window, not the container, unless the drawer pushes. */
  overWindow: boolean;
}

const closedTransform = {
  left: 'translateX(-100%)',
  right: 'translateX(100%)',
  top: 'translateY(-100%)',
  bottom: 'translateY(100%)',
};

/** Gives the milliseconds that the movement takes. */
export function applyDrawerTransition(host: HTMLElement, movement: DrawerMovement, done: () => void): number {
  const { open, position, state, animate, overWindow } = movement;
  const { style } = host;
  const horizontal = isHorizontal(position);
  const box = host.getBoundingClientRect();
  const fullScreen = state === 'full-screen';
  // A closed drawer keeps its transform and becomes hidden, which also takes its links out of the
  // tab order. An open one loses it, because even a zero translate would make the drawer the
  // containing block for fixed elements inside.
  const finish = () => {
    Object.assign(style, { transition: '', minWidth: '', minHeight: '', visibility: open ? '' : 'hidden' });
    if (open) style.transform = '';
    done();
  };

  if (fullScreen && open) Object.assign(style, { minWidth: '100%', minHeight: '100%' });
  // The box was measured before the minimum sizes were set, so full screen takes the window's
  // length instead.
  const ownDistance = horizontal ? box.width : box.height;
  const distance = fullScreen ? (horizontal ? innerWidth : innerHeight) : ownDistance;
  const duration = heightTransitionDuration(distance);
  Object.assign(style, {
    position: overWindow && state !== 'push' ? 'fixed' : 'absolute',
    transition: animate ? `transform ${duration}ms cubic-bezier(0, 0, 0.2, 1) 0ms` : 'transform 0.01s',
    visibility: '',
    opacity: animate || open ? '1.0' : '0',
    pointerEvents: open ? 'auto' : 'none',
    transform: open ? (horizontal ? 'translateX(0%)' : 'translateY(0%)') : closedTransform[position],
  });
  if (!animate) finish();
  else whenSettled(host, duration, finish, 'transform');
  return animate ? duration : 0;
}

/** Looks out of shadow roots too: other elements draw drawers of their own. */
export function mainHeaderAround(drawer: Element): HTMLElement | null {
  const page = drawer.closest('.ion-page');
  // The nearest page decides, even if it has no header; the search leaves a shadow root only when
  // no page was found inside it.
  if (page) return page.querySelector('ion-header');
  const root = drawer.getRootNode();
  return root instanceof ShadowRoot ? mainHeaderAround(root.host) : null;
}
