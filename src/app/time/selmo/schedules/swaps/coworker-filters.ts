import { LocalizedString } from '../../../../core/text/localized-string';
import { FilterChips, SelmoCoworkerFilters, SelmoFilterType, filterSelectNames } from '../selmo-shift-swap.model';

export const FILTERS_AT_START: SelmoCoworkerFilters = {
  jobQualified: true,
  notScheduled: true,
  team: null,
  department: null,
  project: null,
  docket: null,
};

export const YES_NO_FILTERS = {
  jobQualified: 'selmo.schedule.job_qualified',
  notScheduled: 'selmo.mob_not_scheduled',
} as const;
export const yesNoFilters = Object.keys(YES_NO_FILTERS) as readonly (keyof typeof YES_NO_FILTERS)[];

const FIELD = 'FIELD_MYSCHEDULE_SWAPSHIFT_FILTER_';
const FIELDS: Readonly<Record<SelmoFilterType, string>> = {
  team: 'TEAM',
  department: 'DEPT',
  project: 'PROJ',
  docket: 'DOCK',
};
/** What can be chosen in a list: each with its name, and the element of the schedule's form that allows it. */
export const SELECT_FILTERS = Object.values(filterSelectNames).map((type) => ({
  type,
  permission: FIELD + FIELDS[type],
  label: filterTitle(type),
}));
export function filterTitle(type: SelmoFilterType): string {
  const field = type === 'team' ? 'team' : FIELDS[type].toLowerCase();
  return `selmo.form.mob_schedule.field_myschedule_swapshift_filter_${field}`;
}

/** The filters that count, in the order in which they are shown. */
export const activeFilters = (
  filters: SelmoCoworkerFilters,
): readonly { readonly value: keyof SelmoCoworkerFilters; readonly label: LocalizedString }[] =>
  Object.values(FilterChips).flatMap((kind) => {
    const value = filters[kind];
    if (!value) return [];
    const label = kind === 'jobQualified' || kind === 'notScheduled' ? { translationKey: YES_NO_FILTERS[kind] } : null;
    return { value: kind, label: label ?? { value: String(value) } };
  });
export const withoutFilter = (filters: SelmoCoworkerFilters, kind: keyof SelmoCoworkerFilters): SelmoCoworkerFilters => ({
  ...filters,
  [kind]: kind in YES_NO_FILTERS ? false : null,
});
