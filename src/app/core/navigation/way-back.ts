import { inject } from '@angular/core';
import { ActivatedRoute, Router } from '@angular/router';

/** Where a page leads back to that was opened by its address, with what the address says of whom it is about. */
export function wayBackTo(path: string, kept: readonly string[]): string {
  const query = inject(ActivatedRoute).snapshot.queryParamMap;
  const queryParams = Object.fromEntries(kept.flatMap((name) => (query.has(name) ? [[name, query.get(name)]] : [])));
  return inject(Router).createUrlTree([path], { queryParams }).toString();
}
