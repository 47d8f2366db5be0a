const queries = new Map<number, MediaQueryList>();

/**
 * Tells whether the window is at most that wide: now, and each time this changes. Gives the function that ends it.
 * All who watch the same width share one media query.
 */
export function watchWidth(upTo: number, changed: (isNarrow: boolean) => void): () => void {
  const query = queries.get(upTo) ?? matchMedia(`(max-width: ${upTo}px)`);
  queries.set(upTo, query);
  const report = () => changed(query.matches);
  query.addEventListener('change', report);
  report();
  return () => query.removeEventListener('change', report);
}
