import { AnimationBuilder, createAnimation } from '@ionic/core/components';

/** From this width on the menu stands beside the page: a page that slides would move past it. */
const BESIDE_MENU = '(min-width: 68.75em)';

/** By outlet. */
const newestPages = new WeakMap<Element, Element>();

/** The page for which the user waits. Those that were left before they came don't slide: it would have to wait for them. */
export const expectPage = (outlet: Element, page: Element): void => void newestPages.set(outlet, page);

interface PageChange {
  readonly enteringEl: HTMLElement;
  readonly leavingEl?: HTMLElement;
  readonly direction?: 'forward' | 'back';
  /** Present while a finger moves the pages. */
  readonly progressCallback?: unknown;
}

/**
 * Whole pages move, header and all: the outlet's own transition finds only headers and contents that are direct children
 * of the page.
 */
export const pageSlide: AnimationBuilder = (outlet: Element, change: PageChange) => {
  const { enteringEl, leavingEl, direction, progressCallback } = change;
  // a finger that swipes back moves the page, however wide the screen
  const fades = !progressCallback && matchMedia(BESIDE_MENU).matches;
  const isLeft = !progressCallback && (newestPages.get(outlet) ?? enteringEl) !== enteringEl;
  const slide = createAnimation()
    .duration(isLeft ? 0 : fades ? 160 : 320)
    .easing('cubic-bezier(0.32, 0.72, 0, 1)')
    .fill('both');
  const entering = createAnimation().addElement(enteringEl).beforeRemoveClass('ion-page-invisible');
  const leaving = createAnimation().addElement(leavingEl ?? []);
  if (fades) entering.fromTo('opacity', '0.01', '1');
  else if (direction === 'back') {
    entering.fromTo('transform', 'translateX(-24%)', 'translateX(0)');
    leaving.fromTo('transform', 'translateX(0)', 'translateX(100%)');
  } else {
    entering.fromTo('transform', 'translateX(100%)', 'translateX(0)');
    leaving.fromTo('transform', 'translateX(0)', 'translateX(-24%)');
  }
  return slide.addAnimation([entering, leaving]);
};
