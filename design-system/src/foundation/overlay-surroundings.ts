/** What is read out or explained from outside an overlay stays alive beside it. */
const spared =
  'script, style, link, template, orvo-snackbar, orvo-tooltip, orvo-live-region, ion-toast, [aria-live], [role="status"], [role="alert"]';

/** Several overlays can ask the same of an element: it is set free when the last of them lets go. */
function sharedMark(isMarked: (element: Element) => boolean, mark: (element: Element, on: boolean) => void) {
  const holders = new WeakMap<Element, number>();
  return (elements: Element[]): (() => void) => {
    const held = elements.filter((element) => holders.has(element) || !isMarked(element));
    for (const element of held) {
      holders.set(element, (holders.get(element) ?? 0) + 1);
      mark(element, true);
    }
    return () => {
      for (const element of held.splice(0)) {
        const left = holders.get(element)! - 1;
        if (left) holders.set(element, left);
        else {
          holders.delete(element);
          mark(element, false);
        }
      }
    };
  };
}

const makeInert = sharedMark(
  (element) => element.hasAttribute('inert'),
  (element, on) => element.toggleAttribute('inert', on),
);

function* besides(overlay: Element): Generator<Element> {
  for (let node = overlay; node !== document.body;) {
    const root = node.getRootNode() as Partial<ShadowRoot>;
    const parent = node.parentElement ?? root.host;
    if (!parent) return;
    // `children` of an element with slots would leave out what it drew itself
    const siblings = node.parentElement ? parent.querySelectorAll(':scope > *') : root.children!;
    for (const sibling of siblings) if (sibling !== node && !sibling.matches(spared)) yield sibling;
    node = parent;
  }
}

/** Nothing outside the overlay can be focused, clicked or read out until the returned function runs. */
export const makeRestInert = (overlay: Element): (() => void) => makeInert([...besides(overlay)]);

const untrapped = 'ion-disable-focus-trap';
const releaseTraps = sharedMark(
  (element) => element.classList.contains(untrapped),
  (element, on) => element.classList.toggle(untrapped, on),
);

/** The app framework's own overlays take the focus back from whatever opens over them, unless they are told not to. */
export function keepFocusFromFrameworkOverlays(overlay: Element): () => void {
  const selector = 'ion-modal, ion-popover, ion-alert, ion-action-sheet, ion-loading';
  return releaseTraps(Array.from(document.querySelectorAll(selector)).filter((other) => !overlay.contains(other)));
}

/** Moves a declared overlay above the whole page. The returned function puts it back where its page declared it. */
export function moveToBody(host: HTMLElement): () => void {
  if (host.parentElement === document.body) return () => undefined;
  const place = document.createComment('');
  host.before(place);
  document.body.append(host);
  return () => {
    if (host.isConnected && place.isConnected) place.before(host);
    else host.remove(); // its page has gone
    place.remove();
  };
}
