const known = new WeakSet<Node>();

/** Styles for what a page writes inside an element have to stand where the page's own do: once, beside the element. */
export function addPageStyles(host: Element, css: string): void {
  const root = host.getRootNode() as Document | ShadowRoot;
  if (known.has(root)) return;
  known.add(root);
  const style = document.createElement('style');
  style.textContent = css;
  (root === document ? document.head : root).prepend(style);
}
