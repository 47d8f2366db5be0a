/** Test tools find an overlay by the name of what opened it: "filter-button" gives "filter-button-popover". */
export function automationName(source: string | Element | null | undefined, kind: string): string {
  const name =
    typeof source === 'string' ? source : source?.getAttribute('data-automation') || source?.id || source?.localName;
  return name ? `${name}-${kind}` : `orvo-${kind}`;
}
