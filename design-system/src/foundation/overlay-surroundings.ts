/** What is read out or explained from outside an overlay stays alive beside it. */
const spared =
  'script, style, link, template, orvo-snackbar, orvo-tooltip, orvo-live-region, ion-toast, [aria-live], [role="status"], [role="alert"]';

/** Overlays that open later are put into these: they must not be born dead. */
const roots = 'ion-app, orvo-app';

function* outside(element: Element): Generator<Element> {
  if (element.matches(spared)) return;
  if (!element.matches(roots) && !element.querySelector(roots)) yield element;
  else for (const child of element.querySelectorAll(':scope > *')) yield* outside(child);
}

function* besides(overlay: Element): Generator<Element> {
  for (let node = overlay; node !== document.body;) {
    const root = node.getRootNode() as Partial<ShadowRoot>;
    const parent = node.parentElement ?? root.host;
    if (!parent) return;
    // `children` of an element with slots would leave out what it drew itself
    const siblings = node.parentElement ? parent.querySelectorAll(':scope > *') : root.children!;
    for (const sibling of siblings) if (sibling !== node) yield* outside(sibling);
    node = parent;
  }
}

/** Several overlays can hold the same element: it is set free when the last of them closes. */
const holders = new WeakMap<Element, number>();

/** Nothing outside the overlay can be focused, clicked or read out until the returned function runs. */
export function makeRestInert(overlay: Element): () => void {
  const held = [...besides(overlay)].filter((element) => holders.has(element) || !element.hasAttribute('inert'));
  for (const element of held) {
    holders.set(element, (holders.get(element) ?? 0) + 1);
    element.toggleAttribute('inert', true);
  }
  return () => {
    for (const element of held.splice(0)) {
      const left = holders.get(element)! - 1;
      if (left) holders.set(element, left);
      else {
        holders.delete(element);
        element.toggleAttribute('inert', false);
      }
    }
  };
}

/** An overlay that opened earlier took this one, which stands beside it, for a part of the page. */
export function keepUsable(overlay: Element): () => void {
  overlay.toggleAttribute('inert', false);
  return () => void overlay.toggleAttribute('inert', holders.has(overlay));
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
