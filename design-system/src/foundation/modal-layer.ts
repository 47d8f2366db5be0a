import { joinFrameworkOverlays } from './framework-overlays';
import { type OverlayTrap, createOverlayTrap, focusFirstIn, rememberFocus } from './overlay-focus';
import { keepUsable, makeRestInert, moveToBody } from './overlay-surroundings';

export interface ModalLayerOptions {
  /** Stays where it stands in the document. */
  disableAppend: boolean;
  disableInert: boolean;
  trapFocus: boolean;
  initialFocusSelector?: string;
  disableInitialFocus?: boolean;
  /** What opened it gets the focus back. */
  opener?: Element | null;
}

/** What a dialog and a modal do to the page while they are open. */
export class ModalLayer {
  private readonly trap: OverlayTrap;
  private readonly undo: (() => void)[] = [];
  private moveBack?: () => void;
  private giveFocusBack?: () => void;

  constructor(
    private readonly host: HTMLElement,
    private readonly wrapper: HTMLElement,
    private readonly options: () => ModalLayerOptions,
  ) {
    this.trap = createOverlayTrap(wrapper, () => ({ ...options(), returnTo: () => options().opener }));
  }

  /** The overlay is laid out, but not yet seen. */
  enter(): void {
    const { disableAppend, disableInert, trapFocus } = this.options();
    const returnTo = () => this.options().opener;
    if (!trapFocus) this.giveFocusBack = rememberFocus(this.host, returnTo);
    if (!disableAppend) this.moveBack = moveToBody(this.host);
    this.undo.push(keepUsable(this.host), joinFrameworkOverlays(this.host));
    if (!disableInert) this.undo.push(makeRestInert(this.host));
    if (trapFocus) this.trap.activate();
    else focusFirstIn(this.wrapper);
  }

  /** The last element to go to can be known only once the content has drawn itself. */
  startTrap(): void {
    this.trap.activate();
  }

  /** The page can be used again, while the overlay still fades. */
  release(): void {
    for (const undo of this.undo.splice(0)) undo();
    this.trap.release();
    this.giveFocusBack?.();
    this.giveFocusBack = undefined;
  }

  leave(): void {
    this.moveBack?.();
    this.moveBack = undefined;
  }
}
