export type HostAttributes = Record<string, string | null>;

export interface MergeOptions {
  /** Take each attribute off the host once it is read, so that it isn't announced twice. */
  removeFromElement?: boolean;
  /** Store each value under its camel-case name too: "aria-label" also as ariaLabel. */
  camelCaseAttrs?: boolean;
}

const camelCase = (name: string) => name.replace(/-(\w)/g, (_, letter: string) => letter.toUpperCase());

/** For each default, the host's own attribute when it has one. */
export function mergeHostAttributes(
  defaults: HostAttributes,
  host: Element,
  options: MergeOptions = { camelCaseAttrs: true },
): HostAttributes {
  const merged: HostAttributes = {};
  for (const [name, fallback] of Object.entries(defaults)) {
    const value = host.hasAttribute(name) ? host.getAttribute(name) : fallback;
    merged[name] = value;
    if (options.camelCaseAttrs) merged[camelCase(name)] = value;
    if (options.removeFromElement) host.removeAttribute(name);
  }
  return merged;
}

/** Pages change attributes without any property changing, as bindings like `[attr.aria-label]` do. */
export function watchAttributes(host: Element, names: string[], changed: () => void): () => void {
  const observer = new MutationObserver(changed);
  observer.observe(host, { attributeFilter: names });
  return () => observer.disconnect();
}

/** An overlay's own name belongs to the part with the role "dialog": it moves there, also when it comes or changes late. */
export function takeAriaLabel(host: Element, changed: (label: string) => void): () => void {
  const take = () => {
    const label = host.getAttribute('aria-label');
    if (label === null) return;
    host.removeAttribute('aria-label');
    changed(label);
  };
  take();
  return watchAttributes(host, ['aria-label'], take);
}

/** Finds what an `opens` id names: first near the element, then anywhere in the document. */
export function queryWithDocumentFallback(root: ParentNode, selector: string | null | undefined): Element | null {
  if (!selector) return null;
  return root.querySelector(selector) ?? (root === document ? null : document.querySelector(selector));
}
