import { LocalizedString } from '../../core/text/localized-string';
import { FilterDefinition, FilterValue } from './filter-group';

export interface FilterChip {
  readonly filter: string;
  readonly value: unknown;
  readonly label: LocalizedString;
}

/** One chip for each chosen entry, in the order of the filters; a clearable filter's null entry means "nothing chosen". */
export function filterChips(
  filters: readonly FilterDefinition[],
  chosen: Readonly<Record<string, readonly FilterValue[]>>,
): FilterChip[] {
  return filters.flatMap((filter) =>
    (chosen[filter.name] ?? [])
      .filter(({ value }) => !(filter.clearable && value === null))
      .map(({ value, label }) => ({ filter: filter.name, value, label })),
  );
}

/** By label, without regard to case; equal labels keep their order. */
export function sortedByLabel(chips: readonly FilterChip[], textOf: (label: LocalizedString) => string): FilterChip[] {
  return chips
    .map((chip) => ({ chip, text: textOf(chip.label).toUpperCase() }))
    .sort((a, b) => a.text.localeCompare(b.text))
    .map(({ chip }) => chip);
}
