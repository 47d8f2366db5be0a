import { Injectable, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { Observable, filter, map, of, take } from 'rxjs';
import { today } from '../../../core/dates/instant';
import {
  FilterChoices,
  FilterGroup,
  FilterType,
  FilterValue,
  OptionsSource,
} from '../../../ui-kit/filters/filter-group';
import { WfmTeam } from '../shared/labor-metric-api.service';
import { getSelectedPersonaId } from '../shared/personas.state';
import {
  WFM_TEAM_REQUEST_SORTS,
  WFM_TEAM_REQUEST_STATUSES,
  WfmBalanceTransactionType,
  WfmTimeOffRequestStatus,
  requestStatusKey,
} from './time-off';
import { SetWfmBalanceTransactionsFilter, wfmTransactions } from './balance-transactions.state';
import {
  RefreshWfmBalances,
  SetWfmBalancesFilter,
  getWfmBalancesError,
  getWfmBalancesFilters,
  getWfmBalancesForLoadedDate,
  getWfmBalancesLoading,
} from './balances.state';
import { SetWfmPlannedTimeOffFilter, wfmPlannedTimeOff } from './planned-time-off.state';
import { SetWfmTeamRequestsFilter, getWfmTeamRequestsFilter } from './team-requests.state';
import { LoadWfmTeams, getWfmTeams, getWfmTeamsError, getWfmTeamsLoading } from './toa-company.state';

const one = { type: FilterType.SingleSelect, clearable: true } as const;
const several = { type: FilterType.MultiSelect, clearable: true } as const;
const listOf = (value: unknown): readonly unknown[] => (value ? [value] : []);
/** Those that have a name. */
const named = (codes: readonly string[], keyOf: (code: string) => string | undefined): readonly FilterValue[] =>
  codes.flatMap((value) => {
    const translationKey = keyOf(value);
    return translationKey ? [{ value, label: { translationKey } }] : [];
  });
const years = (): readonly FilterValue[] => {
  const now = Number(today().slice(0, 4));
  return Array.from({ length: 5 }, (_, back) => String(now - back)).map((value) => ({ value, label: { value } }));
};
const yearIn = ({ year }: FilterChoices) => {
  const chosen = year?.[0];
  return year ? { year: typeof chosen === 'string' ? parseInt(chosen, 10) : null } : {};
};
const textsIn = (name: string, chosen: readonly unknown[] | undefined) =>
  chosen ? { [name]: chosen.map(String) } : {};

const YEAR = { name: 'year', label: { translationKey: 'wfm.toa.page.timeOff.history.labels.year' }, ...one };
const POLICY = {
  name: 'policy',
  label: { translationKey: 'wfm.toa.page.timeOff.history.labels.timeOffType' },
  ...several,
};

/** The kinds of time off that the selected persona has. */
@Injectable({ providedIn: 'root' })
export class WfmToaPolicyFilterDataSource implements OptionsSource {
  private readonly store = inject(Store);

  items(): Observable<readonly FilterValue[]> {
    return this.store
      .select(getWfmBalancesForLoadedDate)
      .pipe(
        map((balances) => (balances ?? []).map(({ policy: { id, name } }) => ({ value: id, label: { value: name } }))),
      );
  }
  loading(): Observable<boolean> {
    return this.store.select(getWfmBalancesLoading);
  }
  error(): Observable<unknown> {
    return this.store.select(getWfmBalancesError);
  }
  hasMore(): Observable<boolean> {
    return of(false);
  }
  loadMore(): void {
    // all of them come at once
  }
  refreshData(): void {
    this.store
      .select(getSelectedPersonaId)
      .pipe(filter(Boolean), take(1))
      .subscribe((personaId) => this.store.dispatch(RefreshWfmBalances({ payload: { personaId } })));
  }
}

export const convertTeamsToFilterOptions = (teams: readonly WfmTeam[]): readonly FilterValue[] =>
  teams.map(({ id, name, delegatedTeam }) => ({
    value: String(id),
    label: { value: delegatedTeam ? `${name} (Delegated)` : name },
  }));

@Injectable({ providedIn: 'root' })
export class WfmTeamsFilterDataSource implements OptionsSource {
  private readonly store = inject(Store);

  items(): Observable<readonly FilterValue[]> {
    return this.store.select(getWfmTeams).pipe(map(convertTeamsToFilterOptions));
  }
  loading(): Observable<boolean> {
    return this.store.select(getWfmTeamsLoading);
  }
  error(): Observable<unknown> {
    return this.store.select(getWfmTeamsError);
  }
  hasMore(): Observable<boolean> {
    return of(false);
  }
  loadMore(): void {
    // all of them come at once
  }
  refreshData(): void {
    this.store.dispatch(LoadWfmTeams());
  }
}

@Injectable({ providedIn: 'root' })
export class WfmBalanceTransactionFilterGroup extends FilterGroup {
  private readonly store = inject(Store);

  constructor() {
    const store = inject(Store);
    const current$ = store.select(wfmTransactions.getFilter);
    const types = Object.keys(WfmBalanceTransactionType);
    super({
      filters: [
        { ...YEAR, options: years() },
        {
          name: 'transactionType',
          label: { translationKey: 'wfm.toa.page.timeOff.history.balance.transactionType' },
          ...several,
          options: named(types, WfmBalanceTransactionType.translationKey),
        },
        { ...POLICY, dataSource: inject(WfmToaPolicyFilterDataSource) },
      ],
      currentValues: {
        year: { fromObservable: current$.pipe(map(({ year }) => listOf(year && String(year)))) },
        transactionType: { fromObservable: current$.pipe(map(({ transactionTypes }) => transactionTypes)) },
        policy: { fromObservable: current$.pipe(map(({ policyIds }) => policyIds)) },
      },
    });
  }

  save(choices: FilterChoices): void {
    const personaId = this.store.selectSignal(getSelectedPersonaId)();
    if (personaId === null) return;
    const types = textsIn('transactionTypes', choices['transactionType']);
    const filter = { ...yearIn(choices), ...types, ...textsIn('policyIds', choices['policy']) };
    this.store.dispatch(SetWfmBalanceTransactionsFilter({ payload: { personaId, filter } }));
  }
}

@Injectable({ providedIn: 'root' })
export class WfmPlannedTimeOffFilterGroup extends FilterGroup {
  private readonly store = inject(Store);

  constructor() {
    const store = inject(Store);
    const current$ = store.select(wfmPlannedTimeOff.getFilters);
    super({
      filters: [
        { ...YEAR, options: years() },
        {
          name: 'status',
          label: { translationKey: 'mobile.time.status' },
          ...several,
          options: named(Object.values(WfmTimeOffRequestStatus), requestStatusKey),
        },
        { ...POLICY, dataSource: inject(WfmToaPolicyFilterDataSource) },
      ],
      currentValues: {
        year: { fromObservable: current$.pipe(map(({ year }) => listOf(year && String(year)))) },
        status: { fromObservable: current$.pipe(map(({ status }) => status)) },
        policy: { fromObservable: current$.pipe(map(({ policyIds }) => policyIds)) },
      },
    });
  }

  save(choices: FilterChoices): void {
    const status = textsIn('status', choices['status']);
    const filter = { ...yearIn(choices), ...status, ...textsIn('policyIds', choices['policy']) };
    this.store.dispatch(SetWfmPlannedTimeOffFilter({ payload: { filter } }));
  }
}

@Injectable({ providedIn: 'root' })
export class WfmBalancesFilterGroup extends FilterGroup {
  private readonly store = inject(Store);

  constructor() {
    const store = inject(Store);
    super({
      filters: [{ ...POLICY, dataSource: inject(WfmToaPolicyFilterDataSource) }],
      currentValues: {
        policy: { fromObservable: store.select(getWfmBalancesFilters).pipe(map((filter) => filter?.policyIds)) },
      },
    });
  }

  save({ policy = [] }: FilterChoices): void {
    const personaId = this.store.selectSignal(getSelectedPersonaId)();
    if (personaId === null) return;
    const filter = policy.length > 0 ? { policyIds: policy.map(String) } : {};
    this.store.dispatch(SetWfmBalancesFilter({ payload: { personaId, filter } }));
  }
}

@Injectable({ providedIn: 'root' })
export class WfmTeamRequestsFilterGroup extends FilterGroup {
  private readonly store = inject(Store);

  constructor() {
    const store = inject(Store);
    const current$ = store.select(getWfmTeamRequestsFilter);
    const sorts = Object.entries(WFM_TEAM_REQUEST_SORTS);
    super({
      filters: [
        {
          name: 'sortBy',
          label: { translationKey: 'wfm.toa.page.teamTimeOff.teamRequests.sortByType' },
          ...one,
          noneLabel: { translationKey: 'mobile.common.none' },
          options: sorts.map(([value, { label: translationKey }]) => ({ value, label: { translationKey } })),
        },
        {
          name: 'status',
          label: { translationKey: 'wfm.toa.page.teamTimeOff.teamRequests.status' },
          ...one,
          noneLabel: { translationKey: requestStatusKey('ALL')! },
          options: named(WFM_TEAM_REQUEST_STATUSES, requestStatusKey),
        },
        {
          name: 'teams',
          label: { translationKey: 'wfm.toa.page.teamTimeOff.teamRequests.selected.team' },
          ...several,
          dataSource: inject(WfmTeamsFilterDataSource),
        },
      ],
      currentValues: {
        sortBy: { fromObservable: current$.pipe(map(({ sortBy }) => listOf(sortBy))) },
        status: { fromObservable: current$.pipe(map(({ status }) => listOf(status))) },
        teams: { fromObservable: current$.pipe(map(({ teams }) => teams)) },
      },
    });
  }

  save({ sortBy, status, teams }: FilterChoices): void {
    const first = (chosen: readonly unknown[]) => (chosen[0] as string | undefined) ?? null;
    const filter = {
      ...(sortBy && { sortBy: first(sortBy) }),
      ...(status && { status: first(status) }),
      ...textsIn('teams', teams),
    };
    this.store.dispatch(SetWfmTeamRequestsFilter({ payload: { filter } }));
  }
}
