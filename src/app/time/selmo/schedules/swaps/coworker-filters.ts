/*
 * Defines the coworker filters that the list and its filter sheet share: their starting values,
 * their labels, and what can be picked by name. Two pure functions turn a filter object into chips
 * and take one filter out again; both leave the object they are given unchanged.
 */
import { LocalizedString } from '../../../../core/text/localized-string';
import { FilterChips, SelmoCoworkerFilters, SelmoFilterType, filterSelectNames } from '../selmo-shift-swap.model';

/**
 * Serves both as the list's first search and as the target of Reset. Null means that the search
 * isn't narrowed by that name.
 */
export const FILTERS_AT_START: SelmoCoworkerFilters = {
  jobQualified: true,
  notScheduled: true,
  team: null,
  department: null,
  project: null,
  docket: null,
};

/**
 * The keys matter beyond the labels: withoutFilter looks here to tell a yes/no filter from a name.
 */
export const YES_NO_FILTERS = {
  jobQualified: 'selmo.schedule.job_qualified',
  notScheduled: 'selmo.mob_not_scheduled',
} as const;
/**
 * Object.keys is typed as plain strings, so the cast restores the key names.
 */
export const yesNoFilters = Object.keys(YES_NO_FILTERS) as readonly (keyof typeof YES_NO_FILTERS)[];

/** What can be chosen in a list: each with its name, and the element of the schedule's form that allows it. */
export const SELECT_FILTERS: readonly {
  readonly type: SelmoFilterType;
  readonly label: string;
  readonly permission: string;
}[] = [
  {
    type: filterSelectNames.TEAM,
    label: 'selmo.form.mob_schedule.field_myschedule_swapshift_filter_team',
    permission: 'FIELD_MYSCHEDULE_SWAPSHIFT_FILTER_TEAM',
  },
  {
    type: filterSelectNames.DEPARTMENT,
    label: 'selmo.form.mob_schedule.field_myschedule_swapshift_filter_dept',
    permission: 'FIELD_MYSCHEDULE_SWAPSHIFT_FILTER_DEPT',
  },
  {
    type: filterSelectNames.PROJECT,
    label: 'selmo.form.mob_schedule.field_myschedule_swapshift_filter_proj',
    permission: 'FIELD_MYSCHEDULE_SWAPSHIFT_FILTER_PROJ',
  },
  {
    type: filterSelectNames.DOCKET,
    label: 'selmo.form.mob_schedule.field_myschedule_swapshift_filter_dock',
    permission: 'FIELD_MYSCHEDULE_SWAPSHIFT_FILTER_DOCK',
  },
];

/** The filters that count, in the order in which they are shown. */
export const activeFilters = (
  filters: SelmoCoworkerFilters,
): readonly { readonly value: keyof SelmoCoworkerFilters; readonly label: LocalizedString }[] =>
  Object.values(FilterChips).flatMap((kind) => {
    const value = filters[kind];
    // False and null both mean that the filter is off, so it gets no chip.
    if (!value) return [];
    const label = kind === 'jobQualified' || kind === 'notScheduled' ? { translationKey: YES_NO_FILTERS[kind] } : null;
    return { value: kind, label: label ?? { value: String(value) } };
  });
/**
 * Switches one filter off in a copy: notScheduled becomes false, team becomes null, and the others
 * keep their values.
 */
export const withoutFilter = (
  filters: SelmoCoworkerFilters,
  kind: keyof SelmoCoworkerFilters,
): SelmoCoworkerFilters => ({
  ...filters,
  [kind]: kind in YES_NO_FILTERS ? false : null,
});
