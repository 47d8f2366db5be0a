import { Injectable, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { toSignal } from '@angular/core/rxjs-interop';
import { Observable, filter, map, of } from 'rxjs';
import {
  FilterChoices,
  FilterDefinition,
  FilterGroup,
  FilterType,
  FilterValue,
  OptionsSource,
} from '../../../../ui-kit/filters/filter-group';
import { changedFieldLabel } from '../domain/changed-field';
import { TimesheetsApiService } from '../timesheets-api.service';
import { allTeamIds, leadsAny } from './team-options';
import {
  getWfmTeamTimesheetsConfigGroups,
  getWfmTeamTimesheetsFilters,
  getWfmTeamTimesheetsPayGroups,
  getWfmTimesheetTeams,
  selectTeamTimesheetsChoices,
} from './team-timesheets.state';
import { teamTimesheetActions, timesheetActions } from './timesheet.actions';
import {
  getTimesheetHistoryChangedFields,
  getTimesheetHistoryUpdatedByNames,
  getTimesheetViewChangesFilters,
  getWfmEmployeeTimesheetIssueTypes,
  getWfmTimesheetIssueFilters,
} from './timesheet.selectors';

/** Choices that the store already has. */
abstract class StoredOptions<T> implements OptionsSource {
  protected readonly store = inject(Store);

  constructor(private readonly selector: (state: object) => readonly T[] | null) {}

  protected abstract toOption(item: T): FilterValue;
  protected toOptions(items: readonly T[]): readonly FilterValue[] {
    return items.map((item) => this.toOption(item));
  }

  items(): Observable<readonly FilterValue[]> {
    return this.store.select(this.selector).pipe(map((items) => this.toOptions((items ?? []).filter(Boolean))));
  }
  loading(): Observable<boolean> {
    return of(false);
  }
  hasMore(): Observable<boolean> {
    return of(false);
  }
  error(): Observable<unknown> {
    return of(false);
  }
  loadMore(): void {
    this.refreshData();
  }
  refreshData(): void {
    // all of them are there
  }
}

@Injectable()
export class WfmTimesheetFieldFilter extends StoredOptions<string> {
  private readonly api = inject(TimesheetsApiService);
  private readonly laborMetrics = toSignal(this.api.getAllLaborMetrics(), { initialValue: [] });

  constructor() {
    super(getTimesheetHistoryChangedFields);
  }
  protected toOption(value: string): FilterValue {
    const titleOf = (code: string) => this.api.getTaLaborMetricTitle(code);
    return { label: { translationKey: changedFieldLabel(value, this.laborMetrics(), titleOf) }, value };
  }
}
@Injectable()
export class WfmTimesheetUpdatedByFilter extends StoredOptions<string> {
  constructor() {
    super(getTimesheetHistoryUpdatedByNames);
  }
  protected toOption(value: string): FilterValue {
    return { label: { value }, value };
  }
}
/** Loaded beside the team's timesheets, which can do without them. */
abstract class TeamChoices<T> extends StoredOptions<T> {
  private readonly choices$ = this.store.select(selectTeamTimesheetsChoices);

  override loading(): Observable<boolean> {
    return this.choices$.pipe(map(({ loading }) => loading));
  }
  override error(): Observable<unknown> {
    return this.choices$.pipe(map(({ error }) => error));
  }
  override refreshData(): void {
    this.store.dispatch(teamTimesheetActions.wfmApiLoadTeamTimesheetsChoices());
  }
}
@Injectable()
export class WfmTimesheetConfigGroupsFilter extends TeamChoices<{ readonly id: string; readonly name: string }> {
  constructor() {
    super(getWfmTeamTimesheetsConfigGroups);
  }
  protected toOption({ id, name }: { readonly id: string; readonly name: string }): FilterValue {
    return { label: { value: name }, value: id };
  }
}
@Injectable()
export class WfmPayGroupsFilter extends TeamChoices<{ readonly id: string; readonly description: string }> {
  constructor() {
    super(getWfmTeamTimesheetsPayGroups);
  }
  protected toOption({ id, description }: { readonly id: string; readonly description: string }): FilterValue {
    return { label: { value: description }, value: id };
  }
}
type Team = NonNullable<ReturnType<typeof getWfmTimesheetTeams>>[number];
@Injectable()
export class WfmTeamTimesheetsTeamFilter extends StoredOptions<Team> {
  constructor() {
    super(getWfmTimesheetTeams);
  }
  protected toOption({ id, name, delegatedTeam }: Team): FilterValue {
    return { label: { value: delegatedTeam ? `${name} (Delegated)` : name }, value: id };
  }
  protected override toOptions(teams: readonly Team[]): readonly FilterValue[] {
    const all = { label: { translationKey: 'wfm.ta.controls.teamDropdown.all.pellixTeams' }, value: allTeamIds(teams) };
    return [...(teams.length > 1 && leadsAny(teams) ? [all] : []), ...super.toOptions(teams)];
  }
}
@Injectable()
export class WfmTimesheetIssueTypeFilter extends StoredOptions<{ readonly code: string }> {
  constructor() {
    super(getWfmEmployeeTimesheetIssueTypes);
  }
  protected toOption({ code }: { readonly code: string }): FilterValue {
    return { label: { value: code }, value: code };
  }
}

type Choices = readonly (readonly [value: string, translationKey: string])[];
const single = (
  name: string,
  translationKey: string,
  clearable: boolean,
  choices: OptionsSource | Choices,
): FilterDefinition => ({
  name,
  label: { translationKey },
  type: FilterType.SingleSelect,
  clearable,
  ...('items' in choices
    ? { dataSource: choices }
    : { options: choices.map(([value, key]) => ({ value, label: { translationKey: key } })) }),
});

/** The one value that each filter holds now. */
const holding = <F extends object>(filters$: Observable<F | null>, fields: Readonly<Record<string, keyof F>>) =>
  Object.fromEntries(
    Object.entries(fields).map(([name, field]) => [
      name,
      {
        fromObservable: filters$.pipe(
          filter(Boolean),
          map((filters) => (filters[field] ? [filters[field]] : [])),
        ),
      },
    ]),
  );
/** Only what was touched; null where nothing is chosen any more. */
const firstOf = (
  choices: FilterChoices,
  names: Readonly<Record<string, string>>,
): Readonly<Record<string, string | null>> =>
  Object.fromEntries(
    Object.entries(names)
      .filter(([name]) => choices[name])
      .map(([name, field]) => [field, (choices[name]?.[0] as string | undefined) ?? null]),
  );
const sameNames = <N extends string>(...names: readonly N[]) =>
  Object.fromEntries(names.map((name) => [name, name])) as Record<N, N>;

const HISTORY_FIELDS = sameNames('changeType', 'updatedBy', 'fields');

/** Narrows the changes of a period. */
@Injectable()
export class WfmTimesheetEditHistoryFilter extends FilterGroup {
  private readonly store: Store;

  constructor() {
    const store = inject<Store>(Store);
    super({
      filters: [
        single('changeType', 'wfm.ta.page.employee.timesheet.editHistory.columns.changeType', true, [
          ['ADDED', 'wfm.ta.page.employee.timesheet.editHistory.type.added'],
          ['UPDATED', 'wfm.ta.page.employee.timesheet.editHistory.type.updated'],
          ['DELETED', 'wfm.ta.page.employee.timesheet.editHistory.type.deleted'],
        ]),
        single(
          'updatedBy',
          'wfm.ta.page.employee.timesheet.editHistory.columns.updatedBy',
          true,
          inject(WfmTimesheetUpdatedByFilter),
        ),
        single(
          'fields',
          'wfm.ta.page.employee.timesheet.editHistory.columns.fieldName',
          true,
          inject(WfmTimesheetFieldFilter),
        ),
      ],
      currentValues: holding(store.select(getTimesheetViewChangesFilters), HISTORY_FIELDS),
    });
    this.store = store;
  }

  save(choices: FilterChoices): void {
    const payload = firstOf(choices, HISTORY_FIELDS);
    this.store.dispatch(timesheetActions.wfmSetTimesheetViewChangesFilters({ payload }));
  }
}

const TEAM_FIELDS = {
  payGroup: 'payGroupId',
  startDate: 'startDate',
  endDate: 'endDate',
  bucket: 'bucket',
  configGroup: 'configGroupId',
  employmentStatus: 'employmentStatus',
  team: 'teamIds',
} as const;
const { startDate: _, endDate: __, ...CHOSEN_TEAM_FIELDS } = TEAM_FIELDS;

/** Whose timesheets a manager sees. */
@Injectable()
export class WfmTeamTimesheetsFilter extends FilterGroup {
  readonly filterNameMapping = TEAM_FIELDS;
  private readonly store: Store;

  constructor() {
    const store = inject<Store>(Store);
    super({
      filters: [
        single('team', 'wfm.ta.controls.teamDropdown.teams', false, inject(WfmTeamTimesheetsTeamFilter)),
        single(
          'configGroup',
          'wfm.ta.controls.teamDropdown.timesheetConfigGroups',
          true,
          inject(WfmTimesheetConfigGroupsFilter),
        ),
        single('payGroup', 'wfm.ta.controls.teamDropdown.payGroup', true, inject(WfmPayGroupsFilter)),
        single('bucket', 'wfm.ta.page.team.dashboard.timesheetStatus', true, [
          ['NOT_SUBMITTED', 'wfm.ta.domain.timesheet.status.notSubmitted'],
          ['SUBMITTED', 'wfm.ta.domain.timesheet.status.submitted'],
          ['APPROVED', 'wfm.ta.domain.timesheet.status.approved'],
        ]),
        single('employmentStatus', 'wfm.ta.domain.employee.employeeStatus', true, [
          ['ACTIVE', 'wfm.ta.page.manager.timesheet.filter.employee.employmentStatus.active'],
          ['INACTIVE', 'wfm.ta.page.manager.timesheet.filter.employee.employmentStatus.inActive'],
        ]),
      ],
      currentValues: holding(store.select(getWfmTeamTimesheetsFilters), CHOSEN_TEAM_FIELDS),
    });
    this.store = store;
  }

  save(choices: FilterChoices): void {
    const filters = firstOf(choices, this.filterNameMapping);
    this.store.dispatch(teamTimesheetActions.wfmSetTeamTimesheetsFilters({ payload: { filters } }));
  }
}

const ISSUE_FIELDS = sameNames('errorOrException', 'issueType');

/** Narrows the issues of a team. */
@Injectable()
export class WfmTimesheetIssueFilter extends FilterGroup {
  private readonly store: Store;

  constructor() {
    const store = inject<Store>(Store);
    super({
      filters: [
        single('errorOrException', 'wfm.ta.page.manager.timesheet.table.errorsAndExceptions', true, [
          ['ERROR', 'wfm.ta.page.issue.filters.errors'],
          ['EXCEPTION', 'wfm.ta.page.issue.filters.exception'],
        ]),
        single(
          'issueType',
          'wfm.ta.page.manager.timesheet.issues.issueTypeFilter',
          true,
          inject(WfmTimesheetIssueTypeFilter),
        ),
      ],
      currentValues: holding(store.select(getWfmTimesheetIssueFilters), ISSUE_FIELDS),
    });
    this.store = store;
  }

  save(choices: FilterChoices): void {
    const payload = firstOf(choices, ISSUE_FIELDS);
    this.store.dispatch(timesheetActions.wfmSetTimesheetIssueFilters({ payload }));
  }
}

export const timesheetFilters = [
  WfmTimesheetFieldFilter,
  WfmTimesheetUpdatedByFilter,
  WfmTimesheetConfigGroupsFilter,
  WfmPayGroupsFilter,
  WfmTeamTimesheetsTeamFilter,
  WfmTimesheetIssueTypeFilter,
  WfmTimesheetEditHistoryFilter,
  WfmTeamTimesheetsFilter,
  WfmTimesheetIssueFilter,
] as const;
