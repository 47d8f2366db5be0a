import { createFocusTrap } from 'focus-trap';
import { isTabbable, tabbable } from 'tabbable';
import { moveFocusTo } from './focus';
import { watchFrameworkOverlays } from './framework-overlays';

/**
 * An element with slots but without a shadow root tells the page only of what the page put into it. Tab reaches all
 * that is drawn.
 */
const withAllThatIsDrawn = {
  getShadowRoot: (element: Element) => {
    const children = (element as { __children?: HTMLCollection }).__children;
    return children ? ({ children } as unknown as ShadowRoot) : undefined;
  },
};

export interface OverlayTrap {
  activate(): void;
  /** Also gives the focus back, or on to what the user has tapped beside the overlay. */
  release(tapped?: Element | null): void;
}

export interface OverlayTrapOptions {
  initialFocusSelector?: string;
  disableInitialFocus?: boolean;
  /** What opened the overlay; without it, whatever had the focus before. */
  returnTo?: () => Element | null | undefined;
}

/**
 * Keeps the focus inside while an overlay is open. Taps beside it reach what lies there. The container is a plain
 * element with `tabindex="-1"` inside the overlay, not the overlay itself.
 */
export function createOverlayTrap(container: HTMLElement, options: () => OverlayTrapOptions): OverlayTrap {
  let giveBack: ReturnType<typeof rememberFocus> | undefined;
  let endWatch: (() => void) | undefined;
  const wanted = () => {
    const { initialFocusSelector } = options();
    return initialFocusSelector ? container.querySelector<HTMLElement>(initialFocusSelector) : null;
  };
  const trap = createFocusTrap(container, {
    allowOutsideClick: true,
    escapeDeactivates: false,
    fallbackFocus: container,
    returnFocusOnDeactivate: false,
    tabbableOptions: withAllThatIsDrawn,
    initialFocus: () => (options().disableInitialFocus || wanted() ? false : undefined),
    onPostActivate: () => void (options().disableInitialFocus || moveFocusTo(wanted())),
  });
  return {
    activate: () => {
      if (trap.active || !container.isConnected) return; // gone before it was open: Tab would lead nowhere
      giveBack = rememberFocus(container, () => options().returnTo?.());
      trap.activate();
      // an alert over this overlay needs the focus for itself
      endWatch = watchFrameworkOverlays((_, isOpen) => void (isOpen ? trap.pause() : trap.unpause()));
    },
    release: (tapped) => {
      if (!trap.active) return;
      endWatch?.();
      trap.deactivate();
      giveBack?.(tapped);
    },
  };
}

/** An icon inside a button was tapped: the button takes the focus. */
function focusableAround(start: Element | null | undefined): HTMLElement | undefined {
  for (let element = start; element && element !== document.body; element = element.parentElement) {
    if ('setFocus' in element || isTabbable(element)) return element as HTMLElement;
  }
  return undefined;
}

/** Call it before the overlay takes the focus. The returned function gives it back, unless the user moved on. */
export function rememberFocus(
  overlay: Element,
  returnTo: () => Element | null | undefined = () => null,
): (tapped?: Element | null) => void {
  const before = document.activeElement;
  return (tapped) => {
    const now = document.activeElement;
    if (now && now !== document.body && !overlay.contains(now)) return;
    void moveFocusTo(focusableAround(tapped) ?? focusableAround(returnTo()) ?? focusableAround(before));
  };
}

/** The first element that Tab would reach, also inside shadow roots, else the container itself. */
export function focusFirstIn(container: HTMLElement): void {
  const [first = container] = tabbable(container, withAllThatIsDrawn);
  (first as HTMLElement).focus({ preventScroll: true });
}
