import { EMPTY, Observable, isObservable, of } from 'rxjs';
import { SelectorOption, SelectorSource } from './selector.model';

/** Choices that are all there, for a select whose page loads nothing. */
export const fixedOptions = (
  options: readonly SelectorOption[] | Observable<readonly SelectorOption[]>,
): SelectorSource => ({
  items: () => (isObservable(options) ? options : of(options)),
  loading: () => of(false),
  hasMore: () => of(false),
  error: () => EMPTY,
  loadMore: () => undefined,
  refreshData: () => undefined,
});
