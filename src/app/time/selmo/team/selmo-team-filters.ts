import { Injectable, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { Observable, map } from 'rxjs';
import {
  FilterChoices,
  FilterGroup,
  FilterType,
  FilterValue,
  OptionsSource,
} from '../../../ui-kit/filters/filter-group';
import { SelmoTimeOffRequestUtils } from '../off/selmo-request-summary';
import { SelmoTeamFilters } from '../off/selmo-time-off.model';
import {
  DEFAULT_FILTERS,
  SelmoTeamTimeOffActions,
  selectSelmoManagedTeams,
  selectSelmoTeamRequestFilters,
} from './selmo-team-time-off.state';

/** The teams that a manager can choose among. */
@Injectable({ providedIn: 'root' })
export class SelmoTimeOffTeamFilterOptionsService implements OptionsSource {
  private readonly store = inject(Store);
  private readonly nextPage = this.store.selectSignal(selectSelmoManagedTeams.nextPage);
  private searchTerm: string | null = null;

  items(): Observable<readonly FilterValue[]> {
    return this.store
      .select(selectSelmoManagedTeams.items)
      .pipe(map((teams) => teams.map(({ name, locName }) => ({ value: name, label: { value: locName } }))));
  }
  loading(): Observable<boolean> {
    return this.store.select(selectSelmoManagedTeams.loading);
  }
  error(): Observable<unknown> {
    return this.store.select(selectSelmoManagedTeams.error);
  }
  hasMore(): Observable<boolean> {
    return this.store.select(selectSelmoManagedTeams.hasMore);
  }
  loadMore(): void {
    this.load(this.nextPage());
  }
  refreshData(): void {
    this.load(1);
  }
  searchFor(text: string): void {
    this.searchTerm = text || null;
    this.load(1);
  }

  private load(page: number): void {
    this.store.dispatch(
      SelmoTeamTimeOffActions.loadSelmoTimeOffManagedTeams({ payload: { page, searchTerm: this.searchTerm } }),
    );
  }
}

const { SORT_TYPES, STATUS_LABELS } = SelmoTimeOffRequestUtils;
const SORT_LABELS: Readonly<Record<string, string>> = {
  [SORT_TYPES.DATE_SUBMITTED]: 'mobile.selmo.timeOff.sortSubmitted',
  [SORT_TYPES.DATE_REQUESTED_ASC]: 'mobile.selmo.timeOff.sortEarliest',
  [SORT_TYPES.DATE_REQUESTED_DESC]: 'mobile.selmo.timeOff.sortLatest',
};
/** Days are looked for, and each has one status. */
const { MIXED: _, ...SINGLE_STATUS_LABELS } = STATUS_LABELS;
const toOptions = (labels: Readonly<Record<string, string>>): readonly FilterValue[] =>
  Object.entries(labels).map(([value, translationKey]) => ({ value, label: { translationKey } }));

/** Which requests of the team are shown, and in which order. */
@Injectable({ providedIn: 'root' })
export class SelmoTimeOffTeamsFilterGroup extends FilterGroup {
  private readonly store: Store;

  constructor() {
    const store = inject<Store>(Store);
    const current = (read: (filters: SelmoTeamFilters) => readonly string[]) => ({
      fromObservable: store
        .select(selectSelmoTeamRequestFilters)
        .pipe(map((filters) => read(filters ?? DEFAULT_FILTERS))),
    });
    super({
      filters: [
        {
          name: 'status',
          label: { translationKey: 'mobile.selmo.timeOff.status' },
          type: FilterType.MultiSelect,
          clearable: true,
          options: toOptions(SINGLE_STATUS_LABELS),
        },
        {
          name: 'sortBy',
          label: { translationKey: 'mobile.selmo.timeOff.sortBy' },
          type: FilterType.SingleSelect,
          clearable: false,
          options: toOptions(SORT_LABELS),
        },
        {
          name: 'teamNames',
          label: { translationKey: 'mobile.selmo.timeOff.teams' },
          type: FilterType.MultiSelect,
          clearable: true,
          dataSource: inject(SelmoTimeOffTeamFilterOptionsService),
        },
      ],
      currentValues: {
        status: current(({ status }) => status.split(',').filter(Boolean)),
        sortBy: current(({ sortBy }) => [sortBy]),
        teamNames: current(({ teamNames }) => teamNames),
      },
    });
    this.store = store;
  }

  save({ status, sortBy, teamNames }: FilterChoices): void {
    const payload: Partial<SelmoTeamFilters> = {
      ...(status && { status: status.join(',') }),
      ...(sortBy && { sortBy: (sortBy[0] as string | undefined) ?? DEFAULT_FILTERS.sortBy }),
      ...(teamNames && { teamNames: teamNames as readonly string[] }),
    };
    this.store.dispatch(SelmoTeamTimeOffActions.setSelmoTeamRequestFilters({ payload }));
  }
}
