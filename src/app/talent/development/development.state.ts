import { Action, ActionReducerMap, createFeatureSelector, createReducer, createSelector, on } from '@ngrx/store';
import { RemoteCollection, RemoteCollectionSteps } from '../../core/lists/remote-collection';
import { RemoteValue, notLoaded } from '../../core/lists/remote-value';
import { RemoteValues, failValueOf, startValueOf, takeValueOf } from '../../core/lists/remote-values';
import { competencyActions, goalActions, noteActions, teamGoalActions } from './development.actions';
import { Assignee, Competency, Goal, Note, NoteList, TeamGoal, noteKey } from './development.model';
import { ListedRecordSteps, ListedRecords } from './listed-records';

const byId = ({ id }: { readonly id: number }): string => String(id);

// Goals
const goals = new ListedRecordSteps<Goal>(byId);
type Goals = ListedRecords<Goal>;
const goalsReducer = createReducer<Goals>(
  goals.initial,
  on(goalActions.loadEmployeeGoals, (state, { payload }): Goals => goals.startOnlyList(state, payload.employeeId)),
  on(goalActions.loadEmployeeGoalsSuccess, (state, { payload: { employeeId, goalsResponse, page } }): Goals =>
    goals.takeList(state, employeeId, { ...goalsResponse, page }),
  ),
  on(goalActions.loadEmployeeGoalsFailure, (state, { payload }): Goals =>
    goals.failList(state, payload.employeeId, payload.error),
  ),
  on(goalActions.loadEmployeeGoalDetail, (state, { payload }): Goals =>
    goals.startDetail(state, payload.employeeId, payload.goalId),
  ),
  on(goalActions.loadEmployeeGoalDetailSuccess, (state, { payload }): Goals =>
    goals.takeDetail(state, payload.employeeId, payload.goalDetailResponse),
  ),
  on(goalActions.loadEmployeeGoalDetailFailure, (state, { payload: { employeeId, goalId, error } }): Goals =>
    goals.failDetail(state, employeeId, goalId, error),
  ),
);

// Competencies
const competencies = new ListedRecordSteps<Competency>(byId);
type Competencies = ListedRecords<Competency>;
const competenciesReducer = createReducer<Competencies>(
  competencies.initial,
  on(competencyActions.loadCompetencies, (state, { payload }): Competencies =>
    competencies.startOnlyList(state, payload.employeeId),
  ),
  on(competencyActions.loadCompetenciesSuccess, (state, { payload }): Competencies =>
    competencies.takeList(state, payload.employeeId, { ...payload.competenciesResponse, page: payload.page }),
  ),
  on(competencyActions.loadCompetenciesFailure, (state, { payload }): Competencies =>
    competencies.failList(state, payload.employeeId, payload.error),
  ),
  on(competencyActions.loadCompetencyDetail, (state, { payload }): Competencies =>
    competencies.startDetail(state, payload.employeeId, payload.competencyId),
  ),
  on(competencyActions.loadCompetencyDetailSuccess, (state, { payload }): Competencies =>
    competencies.takeDetail(state, payload.employeeId, payload.competencyDetailResponse),
  ),
  on(competencyActions.loadCompetencyDetailFailure, (state, { payload }): Competencies =>
    competencies.failDetail(state, payload.employeeId, payload.competencyId, payload.error),
  ),
);

// Notes
const notes = new ListedRecordSteps<Note>(noteKey);
type Notes = ListedRecords<Note>;
export const noteListKey = (list: NoteList): string =>
  'teamGoalId' in list
    ? JSON.stringify({ teamGoalId: list.teamGoalId })
    : JSON.stringify({ employeeId: list.employeeId, types: list.types, parentId: list.parentId });
const notesReducer = createReducer<Notes>(
  notes.initial,
  on(noteActions.loadNotes, (state, { payload }): Notes => notes.startList(state, noteListKey(payload))),
  on(noteActions.loadNotesSuccess, (state, { payload: { list, notesResponse, page } }): Notes =>
    notes.takeList(state, noteListKey(list), { ...notesResponse, page }),
  ),
  on(noteActions.loadNotesFailure, (state, { payload: { list, error } }): Notes =>
    notes.failList(state, noteListKey(list), error),
  ),
  on(noteActions.loadNoteDetail, (state, { payload }): Notes =>
    notes.startDetail(state, payload.employeeId, payload.noteId),
  ),
  on(noteActions.loadNoteDetailSuccess, (state, { payload }): Notes =>
    notes.takeDetail(state, payload.employeeId, payload.note, payload.noteId),
  ),
  on(noteActions.loadNoteDetailFailure, (state, { payload: { employeeId, noteId, error } }): Notes =>
    notes.failDetail(state, employeeId, noteId, error),
  ),
);

// Team goals
const teamGoals = new RemoteCollectionSteps<TeamGoal>({ selectId: byId, keepsDetails: () => true });
const assignees = new RemoteCollectionSteps<Assignee>({ selectId: ({ eeid }) => eeid });
interface TeamGoals {
  readonly list: RemoteCollection<TeamGoal>;
  readonly details: RemoteValues<TeamGoal>;
  /** By the goal. */
  readonly assignees: Readonly<Record<string, RemoteCollection<Assignee>>>;
}
const withAssignees = (
  state: TeamGoals,
  goalId: string,
  step: (list: RemoteCollection<Assignee>) => RemoteCollection<Assignee>,
): TeamGoals => ({
  ...state,
  assignees: { ...state.assignees, [goalId]: step(state.assignees[goalId] ?? assignees.initial) },
});
const teamGoalsReducer = createReducer<TeamGoals>(
  { list: teamGoals.initial, details: {}, assignees: {} },
  on(teamGoalActions.loadTeamGoals, (state): TeamGoals => ({ ...state, list: teamGoals.start(state.list) })),
  on(teamGoalActions.loadTeamGoalsSuccess, (state, { payload: { teamGoalsResponse, page } }): TeamGoals => ({
    ...state,
    list: teamGoals.success(state.list, { ...teamGoalsResponse, page }),
  })),
  on(teamGoalActions.loadTeamGoalsFailure, (state, { payload }): TeamGoals => ({
    ...state,
    list: teamGoals.fail(state.list, payload),
  })),
  on(teamGoalActions.loadTeamGoalDetail, (state, { payload }): TeamGoals => ({
    ...state,
    details: startValueOf(state.details, payload.goalId),
  })),
  on(teamGoalActions.loadTeamGoalDetailSuccess, (state, { payload: { goalDetailResponse } }): TeamGoals => ({
    ...state,
    details: takeValueOf(state.details, byId(goalDetailResponse), goalDetailResponse),
  })),
  on(teamGoalActions.loadTeamGoalDetailFailure, (state, { payload }): TeamGoals => ({
    ...state,
    details: failValueOf(state.details, payload.goalId, payload.error),
  })),
  on(teamGoalActions.loadTeamGoalAssignees, (state, { payload }): TeamGoals =>
    withAssignees(state, payload.goalId, (list) => assignees.start(list)),
  ),
  on(teamGoalActions.loadTeamGoalAssigneesSuccess, (state, { payload }): TeamGoals =>
    withAssignees(state, payload.goalId, (list) =>
      assignees.success(list, { ...payload.assigneesResponse, page: payload.page }),
    ),
  ),
  on(teamGoalActions.loadTeamGoalAssigneesFailure, (state, { payload }): TeamGoals =>
    withAssignees(state, payload.goalId, (list) => assignees.fail(list, payload)),
  ),
);

export const TALENT_FEATURE = 'talent';
interface TalentState {
  readonly goals: Goals;
  readonly teamGoals: TeamGoals;
  readonly competencies: Competencies;
  readonly notes: Notes;
}
export const talentReducers: ActionReducerMap<TalentState, Action> = {
  goals: goalsReducer,
  teamGoals: teamGoalsReducer,
  competencies: competenciesReducer,
  notes: notesReducer,
};

const selectTalent = createFeatureSelector<TalentState>(TALENT_FEATURE);
const selectGoalsState = createSelector(selectTalent, (state) => state.goals);
const selectTeamGoalsState = createSelector(selectTalent, (state) => state.teamGoals);
const selectCompetenciesState = createSelector(selectTalent, (state) => state.competencies);
const selectNotesState = createSelector(selectTalent, (state) => state.notes);
export const talentStateSelectors = {
  selectGoalsState,
  selectTeamGoalsState,
  selectCompetenciesState,
  selectNotesState,
};

/** Nothing was loaded, and nothing has failed. */
export const isStillComing = ({ loading, loaded, error }: RemoteCollection<unknown>): boolean =>
  loading || (!loaded && !error);

/** What a page shows of a list. */
export interface ShownList<T> {
  readonly items: readonly T[];
  readonly loading: boolean;
  readonly error: unknown;
  readonly hasMore: boolean;
  readonly nextPage: number;
}
const shown = <T>(list: RemoteCollection<T>, items: readonly T[]): ShownList<T> => ({
  items,
  loading: isStillComing(list),
  error: list.error,
  hasMore: list.hasMore,
  nextPage: list.page + 1,
});

interface OfPerson {
  /** "myself" or an employee number; null until it is known who the user is. */
  readonly employeeId: string | null;
}

export const selectEmployeeGoalList = ({ employeeId }: OfPerson) =>
  createSelector(selectGoalsState, (state) => goals.listOf(state, employeeId));
export const selectEmployeeGoals = ({ employeeId }: OfPerson) =>
  createSelector(selectGoalsState, (state) => goals.itemsOf(state, employeeId));
export const selectShownGoals = (of: OfPerson) =>
  createSelector(selectEmployeeGoalList(of), selectEmployeeGoals(of), shown);
/** The same goal is another one for each who has it. */
export const selectGoalById = ({ employeeId, goalId }: OfPerson & { readonly goalId: string }) =>
  createSelector(selectGoalsState, (state) => goals.detailOf(state, employeeId, goalId));

export const selectCompetencyList = ({ employeeId }: OfPerson) =>
  createSelector(selectCompetenciesState, (state) => competencies.listOf(state, employeeId));
export const selectEmployeeCompetencies = ({ employeeId }: OfPerson) =>
  createSelector(selectCompetenciesState, (state) => competencies.itemsOf(state, employeeId));
export const selectShownCompetencies = (of: OfPerson) =>
  createSelector(selectCompetencyList(of), selectEmployeeCompetencies(of), shown);
export const selectCompetencyById = ({ employeeId, competencyId }: OfPerson & { readonly competencyId: string }) =>
  createSelector(selectCompetenciesState, (state) => competencies.detailOf(state, employeeId, competencyId));

export const selectNoteList = (list: NoteList | null) =>
  createSelector(selectNotesState, (state) => notes.listOf(state, list && noteListKey(list)));
export const selectShownNotes = (list: NoteList | null) =>
  createSelector(
    selectNoteList(list),
    createSelector(selectNotesState, (state) => notes.itemsOf(state, list && noteListKey(list))),
    shown,
  );
/** A note is the same one in all lists. */
export const selectNoteById = ({ employeeId, noteId }: OfPerson & { readonly noteId: string }) =>
  createSelector(selectNotesState, (state): RemoteValue<Note> => {
    const detail = notes.detailOf(state, employeeId, noteId);
    const listed = Object.values(state.lists).find(({ entities }) => entities[noteId])?.entities[noteId];
    return detail.value || !listed ? detail : { ...detail, value: listed };
  });
export const selectNotesAreLoading = createSelector(selectNotesState, ({ lists }) =>
  Object.values(lists).some(({ loading }) => loading),
);
/** The lists that were loaded and may hold that note. */
export const selectListsWithNote = (employeeId: string, parentId: string | number | null | undefined) =>
  createSelector(selectNotesState, ({ lists }) =>
    Object.entries(lists)
      .filter(([, { loaded }]) => loaded)
      .map(([key]) => JSON.parse(key) as NoteList)
      .filter(
        (list) =>
          'employeeId' in list &&
          list.employeeId === employeeId &&
          (list.parentId === undefined || String(list.parentId) === String(parentId)),
      ),
  );

export const selectTeamGoalList = createSelector(selectTeamGoalsState, ({ list }) => list);
export const selectShownTeamGoals = createSelector(
  selectTeamGoalList,
  teamGoals.selectors(selectTeamGoalList).items,
  shown,
);
export const selectTeamGoalById = ({ goalId }: { readonly goalId: string }) =>
  createSelector(selectTeamGoalsState, ({ list, details }) => {
    const detail = details[goalId] ?? notLoaded;
    return detail.value ? detail : { ...detail, value: list.entities[goalId] ?? null };
  });
export const selectShownAssignees = ({ goalId }: { readonly goalId: string }) => {
  const selectList = createSelector(selectTeamGoalsState, (state) => state.assignees[goalId] ?? assignees.initial);
  return createSelector(selectList, assignees.selectors(selectList).items, shown);
};
