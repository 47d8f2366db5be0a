import { Observable, map } from 'rxjs';
import { fixedOptions } from '../../../../ui-kit/selector/fixed-options';
import { OptionSelectorMode, SelectorConfig } from '../../../../ui-kit/selector/selector.model';

/** One of the things that are there already, found by their words. */
export const chooseOne = <T extends { readonly id: string }>(
  title: string,
  searchPlaceholder: string,
  items$: Observable<readonly T[] | null>,
  labelOf: (item: T) => string,
): SelectorConfig => ({
  mode: OptionSelectorMode.SINGLE_SELECT,
  title: { translationKey: title },
  enableSearch: true,
  forceClientSearch: true,
  searchPlaceholder: { translationKey: searchPlaceholder },
  valueComparator: ({ id }: T) => id,
  optionsSource: fixedOptions(
    items$.pipe(map((items) => (items ?? []).map((value) => ({ value, label: { value: labelOf(value) } })))),
  ),
  actions: [{ label: { translationKey: 'wfm.sched.controls.form.action.select' }, isPrimary: true }],
});
