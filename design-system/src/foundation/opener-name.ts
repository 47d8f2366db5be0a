/** A popover without a title is announced by the name of the button that opened it. */
export function openerName(opener: Element | null | undefined): string | undefined {
  const button = opener?.closest('button, [role="button"], orvo-button, ion-button');
  if (!button) return undefined;
  const inner = button.shadowRoot?.querySelector('[aria-label]'); // some take the label off themselves
  return (
    button.getAttribute('aria-label') || inner?.getAttribute('aria-label') || button.textContent?.trim() || undefined
  );
}
