import { EMPTY, Observable, isObservable, of } from 'rxjs';
import { OptionSelectorMode, SelectorConfig, SelectorOption, SelectorSource } from './selector.model';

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

/** One of a few: nobody searches among them. */
export const oneOf = (titleKey: string, options: readonly SelectorOption[]): SelectorConfig => ({
  mode: OptionSelectorMode.SINGLE_SELECT,
  title: { translationKey: titleKey },
  enableSearch: false,
  optionsSource: fixedOptions(options),
});
