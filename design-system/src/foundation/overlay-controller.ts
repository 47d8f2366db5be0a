/**
 * One way for everything that opens over a page. A dialog, modal or interactive popover implements `Overlay`,
 * wraps its `present` in `presentOnce`, and inside that attaches its content (`overlay-content`) and calls
 * `presentOverlay`; its `dismiss` calls `dismissOverlay`. Both emit the four lifecycle events; what an overlay does
 * at each (move to the body, take the focus, make the rest inert: `overlay-surroundings`, `overlay-focus`) hangs on
 * those. Menus and selects don't build overlays: they ask `popover-controller` for one.
 */
import type { EventEmitter } from '@stencil/core';
import { countFrameworkLayers } from './framework-overlays';
import {
  type AnimationBuilder,
  type AnimationOptions,
  type OverlayAnimation,
  type RunningAnimation,
  loadAnimationEngine,
} from './overlay-animation';

/** Role of a dismissal by a tap beside the overlay, or because what it was anchored to is gone. */
export const BACKDROP_ROLE = 'backdrop';

export interface OverlayDismissal<T = unknown> {
  data?: T;
  role?: string;
}

export interface Overlay {
  el: HTMLElement;
  presented: boolean;
  /** Unless true, every movement takes no time. */
  animated?: boolean;
  enterAnimation?: AnimationBuilder;
  leaveAnimation?: AnimationBuilder;
  animation?: RunningAnimation;
  position?: unknown;
  mobileBreakpoint?: unknown;
  willPresent: EventEmitter<void>;
  didPresent: EventEmitter<void>;
  willDismiss: EventEmitter<OverlayDismissal>;
  didDismiss: EventEmitter<OverlayDismissal>;
}

const presentedClass = 'orvo-overlay-presented';
const hiddenClass = 'overlay-hidden';

/** Presentations that still prepare or move, and dismissals that still move. */
const presentations = new WeakMap<Overlay, Promise<void>>();
const dismissals = new WeakMap<Overlay, Promise<void>>();
/** Ends the wait for an animation that was destroyed: the engine itself never reports those. */
const interruptions = new WeakMap<RunningAnimation, () => void>();

/**
 * Runs a presentation unless the overlay is presented or about to be: a double tap opens one overlay.
 * Who opens it while it still leaves gets it once it has gone.
 */
export function presentOnce(overlay: Overlay, present: () => Promise<void>): Promise<void> {
  const leaving = dismissals.get(overlay);
  const running = presentations.get(overlay);
  if (running && !leaving) return running;
  if (overlay.presented) return Promise.resolve();
  const presentation = (async () => {
    await leaving;
    await present();
  })().finally(() => {
    if (presentations.get(overlay) === presentation) presentations.delete(overlay);
  });
  presentations.set(overlay, presentation);
  return presentation;
}

export async function presentOverlay(
  overlay: Overlay,
  defaultEnterAnimation: AnimationBuilder,
  targetSource?: Element,
  scrollingElementId?: string,
): Promise<void> {
  if (overlay.presented) return;
  overlay.presented = true;
  overlay.el.classList.add(presentedClass, hiddenClass);
  overlay.willPresent.emit();
  await nextDrawing(); // the backdrop is drawn only now, and moves too
  if (!overlay.presented) return; // dismissed meanwhile
  const { position, mobileBreakpoint } = overlay;
  const options = { targetSource, scrollingElementId, position, mobileBreakpoint };
  const completed = await runOverlayAnimation(
    overlay,
    overlay.enterAnimation ?? defaultEnterAnimation,
    overlay.el,
    options,
  );
  if (completed) overlay.didPresent.emit();
}

/** True when this call dismissed the overlay. `keepElement`: it was declared by a page and can be opened again. */
export async function dismissOverlay(
  overlay: Overlay,
  data: unknown,
  role: string | undefined,
  defaultLeaveAnimation: AnimationBuilder,
  options: AnimationOptions = {},
  keepElement = false,
): Promise<boolean> {
  if (!overlay.presented) await presentations.get(overlay)?.catch(() => undefined); // still loads its content
  if (!overlay.presented) return false;
  let gone!: () => void;
  dismissals.set(overlay, new Promise((resolve) => (gone = resolve)));
  overlay.presented = false;
  try {
    overlay.willDismiss.emit({ data, role });
    await leave(overlay, overlay.leaveAnimation ?? defaultLeaveAnimation, options);
  } catch (error) {
    console.error(error);
  }
  overlay.didDismiss.emit({ data, role }); // also without its movement: who opened it waits for that
  if (!keepElement) overlay.el.remove();
  dismissals.delete(overlay);
  gone();
  return true;
}

async function leave(overlay: Overlay, animation: AnimationBuilder, options: AnimationOptions): Promise<void> {
  const { classList } = overlay.el;
  try {
    const wasSeen = !classList.contains(hiddenClass);
    if (wasSeen) await runOverlayAnimation(overlay, animation, overlay.el, options);
  } catch (error) {
    console.error(error); // it goes without a movement: who opened it waits for its end
  } finally {
    classList.remove(presentedClass); // the leave animation didn't, when it was cut short or is the page's own
  }
}

/** True when the animation ran to its end. A request during another animation ends that one and doesn't animate. */
export async function runOverlayAnimation(
  overlay: Overlay,
  builder: AnimationBuilder,
  baseElement: HTMLElement,
  options: AnimationOptions,
): Promise<boolean> {
  const { presented } = overlay;
  if (overlay.animation) {
    interrupt(overlay.animation);
    overlay.animation = undefined;
    if (overlay.el.tagName !== 'ORVO-TOOLTIP') return false;
  }
  try {
    const Animation = await loadAnimationEngine();
    const animation = (await builder(Animation, baseElement.shadowRoot ?? baseElement, options)) as RunningAnimation;
    if (overlay.presented !== presented) return false; // dismissed while the engine was loading
    overlay.animation = animation;
    if (!overlay.animated || matchMedia('(prefers-reduced-motion: reduce)').matches) animation.duration(0);
    baseElement.classList.remove(hiddenClass);
    const completed = await play(animation);
    if (completed) {
      animation.destroy();
      overlay.animation = undefined;
    }
    return completed;
  } finally {
    baseElement.classList.remove(hiddenClass);
  }
}

async function play(animation: RunningAnimation): Promise<boolean> {
  const interrupted = new Promise<false>((resolve) => interruptions.set(animation, () => resolve(false)));
  return Promise.race([animation.play().then(() => true), interrupted]);
}

function interrupt(animation: RunningAnimation): void {
  interruptions.get(animation)?.();
  animation.destroy();
}

/** A page in the background draws nothing: it isn't waited for. */
const nextDrawing = () =>
  new Promise<void>((resolve) => {
    requestAnimationFrame(() => resolve());
    setTimeout(resolve, 100);
  });

/** The detail of the element's next event of that name. */
export function waitForOverlayEvent<T = OverlayDismissal>(element: EventTarget, eventName: string): Promise<T> {
  return new Promise((resolve) => {
    element.addEventListener(eventName, (event) => resolve((event as CustomEvent<T>).detail), { once: true });
  });
}

const overlayTags = 'orvo-dialog,orvo-modal,orvo-interactive-popover,orvo-popover';

type OverlayElement = HTMLElement & { overlayIndex?: number };

function isPresented(element: OverlayElement): boolean {
  const stacked = element.matches('orvo-interactive-popover, orvo-dialog, orvo-modal');
  if (stacked && !element.classList.contains(presentedClass)) return false;
  return (element.overlayIndex ?? (stacked ? 0 : -1)) > -1;
}

export function getPresentedOverlays(root: ParentNode, selector = overlayTags): HTMLElement[] {
  return Array.from(root.querySelectorAll<OverlayElement>(selector)).filter(isPresented);
}

export function getOverlay(root: ParentNode, tagName: string, id?: string): HTMLElement | undefined {
  const overlays = getPresentedOverlays(root, tagName);
  return id === undefined ? overlays.at(-1) : overlays.find((overlay) => overlay.id === id);
}

/** How many overlays lie beneath this one; its z-index is 20000 and that. */
export function countOverlaysBeneath(element: Element): number {
  const others = Array.from(document.querySelectorAll(`.${presentedClass}`));
  return Math.max(others.filter((other) => !element.contains(other)).length, countFrameworkLayers());
}

const layerOf = (element: HTMLElement) => Number(element.style.zIndex) || 0;

/** Escape closes one overlay, the upper one, also while that still leaves. */
export const isTopmost = (element: HTMLElement): boolean =>
  Array.from(document.querySelectorAll<HTMLElement>(`.${presentedClass}`)).every(
    (other) =>
      other === element ||
      layerOf(other) < layerOf(element) ||
      (layerOf(other) === layerOf(element) &&
        !!(element.compareDocumentPosition(other) & Node.DOCUMENT_POSITION_PRECEDING)),
  );

export const getOverlayAppRoot = (page: Document): HTMLElement => page.querySelector('orvo-app') ?? page.body;

type ViewEvents = Partial<Record<string, string>>;

const viewEventsOf = (prefix: string): ViewEvents => ({
  [`${prefix}WillPresent`]: 'orvoViewWillEnter',
  [`${prefix}DidPresent`]: 'orvoViewDidEnter',
  [`${prefix}WillDismiss`]: 'orvoViewWillLeave',
  [`${prefix}DidDismiss`]: 'orvoViewDidLeave',
});

export const dialogViewEventMap = viewEventsOf('orvoDialog');
export const modalViewEventMap = viewEventsOf('orvoModal');
export const popoverViewEventMap = viewEventsOf('orvoPopover');

/** Tells the content of an overlay what happens to the overlay. */
export function forwardToContent(event: CustomEvent, content: Element | undefined, map: ViewEvents): void {
  const name = map[event.type];
  if (name) content?.dispatchEvent(new CustomEvent(name, { bubbles: true, detail: event.detail as unknown }));
}

export type { AnimationBuilder, OverlayAnimation };
