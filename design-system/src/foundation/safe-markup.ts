/** Without anything that runs, or that loads a page of its own. */
async function sanitized(markup: string): Promise<string> {
  const { default: createPurifier } = await import('dompurify');
  return createPurifier(window).sanitize(markup, { USE_PROFILES: { html: true } });
}

const shown = new WeakMap<Element, string>();

/** Shows markup that a page or a server hands over. Call it as the element's `ref`, at each render. */
export function showMarkup(element: HTMLElement | undefined, markup: string): void {
  if (!element || shown.get(element) === markup) return;
  shown.set(element, markup);
  if (!/[<&]/.test(markup)) {
    element.textContent = markup;
    return;
  }
  void sanitized(markup).then(
    (safe) => shown.get(element) === markup && (element.innerHTML = safe),
    () => shown.delete(element), // the sanitiser didn't come: the next render tries again
  );
}

const addresses = ['href', 'src', 'action', 'formaction', 'xlink:href', 'data', 'srcdoc'];

function runsCode(address: string): boolean {
  try {
    return /^(javascript|vbscript|data):$/.test(new URL(address, document.baseURI).protocol);
  } catch {
    return false;
  }
}

/** They mean something else to the renderer; the last two would draw markup, with all that runs in it. */
const reserved = ['class', 'key', 'ref', 'slot', 'style', 'innerHTML', 'outerHTML'];

/** Attributes from outside that an element may have: no event handlers, no addresses that run code. */
export function safeAttributes(attributes: Record<string, unknown> | null | undefined): Record<string, string> {
  const entries = Object.entries(attributes ?? {})
    .map(([name, value]) => [name, String(value)] as const)
    .filter(([name]) => /^[\w:-]+$/.test(name) && !name.toLowerCase().startsWith('on') && !reserved.includes(name))
    .filter(([name, value]) => !(addresses.includes(name.toLowerCase()) && runsCode(value)));
  return Object.fromEntries(entries);
}
