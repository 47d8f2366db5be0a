import { Code } from '../../core/employee-data/people/employment.model';
import { CodeDescription } from '../../core/lists/list-state-helper';
import { LocalizedString } from '../../core/text/localized-string';
import { fixedOptions, oneOf } from '../../ui-kit/selector/fixed-options';
import { OptionSelectorMode, SelectorAction, SelectorConfig } from '../../ui-kit/selector/selector.model';

export const APPLY: readonly SelectorAction[] = [{ label: { translationKey: 'pellix.Apply' }, isPrimary: true }];

/** One record of a list that may be long; the field holds the record. */
export const oneRecordOf = <T>(
  title: LocalizedString,
  records: readonly T[],
  labelOf: (record: T) => LocalizedString,
  keyOf: (record: T) => unknown,
): SelectorConfig => ({
  mode: OptionSelectorMode.SINGLE_SELECT,
  title,
  searchPlaceholder: { translationKey: 'pellix.Search' },
  enableSearch: true,
  useClientSearchLogic: true,
  valueComparator: keyOf,
  actions: APPLY,
  optionsSource: fixedOptions(records.map((record) => ({ value: record, label: labelOf(record) }))),
});

/** One of a few codes; the field holds the code. A server sends the key of a text, or the text. */
export const oneCodeOf = (titleKey: string, codes: readonly (Code | CodeDescription)[]): SelectorConfig =>
  oneOf(
    titleKey,
    codes.map(({ code, description }) => ({ value: code, label: { translationKey: description || code || '' } })),
  );
