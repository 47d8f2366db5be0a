const controls =
  'a[href], button, input, select, textarea, label, summary, [contenteditable], [tabindex]:not([tabindex="-1"]), [role="button"], [role="link"], [role="menuitem"], [role="checkbox"], [role="switch"]';

/** Whether the event comes from a control inside the element, which then answers it alone. */
export function comesFromControlIn(element: Element, event: Event): boolean {
  const path = event.composedPath();
  return path.slice(0, path.indexOf(element)).some((node) => node instanceof Element && node.matches(controls));
}
