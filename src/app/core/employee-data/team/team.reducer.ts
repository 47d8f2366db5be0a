import { createReducer, on } from '@ngrx/store';
import { RemoteCollection, RemoteCollectionSteps } from '../../lists/remote-collection';
import { TeamAssociation } from '../people/employee.model';
import { teamActions, teamDataActions } from './team.actions';

export interface TeamState {
  /** The ids, in the order of the server; the people are with all employees. */
  readonly members: RemoteCollection<string>;
  readonly count: number | null;
  /** There are more people than the server counts. */
  readonly isExceeding: boolean;
  readonly associations: Readonly<Record<string, TeamAssociation>>;
}

export const membersSteps = new RemoteCollectionSteps<string>({ selectId: (id) => id });
const initialState: TeamState = { members: membersSteps.initial, count: null, isExceeding: false, associations: {} };

function withAssociation(state: TeamState, id: string, association: TeamAssociation): TeamState {
  return { ...state, associations: { ...state.associations, [id]: association } };
}

export const teamReducer = createReducer(
  initialState,
  on(teamActions.loadMembers, (state): TeamState => ({ ...state, members: membersSteps.start(state.members) })),
  on(teamActions.loadMembersSuccess, (state, { payload }): TeamState => ({
    ...state,
    members: membersSteps.success(state.members, { ...payload, items: payload.items.map(({ id }) => id) }),
  })),
  on(teamActions.loadMembersFail, (state, { payload }): TeamState => ({
    ...state,
    members: membersSteps.fail(state.members, payload),
  })),
  on(teamActions.getMemberCountSuccess, (state, { payload }): TeamState => ({ ...state, ...payload })),
  on(teamActions.getTeamAssociationsForEmployee, (state, { payload }): TeamState =>
    withAssociation(state, payload.id, { ...state.associations[payload.id], error: null }),
  ),
  on(teamActions.getTeamAssociationsForEmployeeSuccess, (state, { payload: { id, ...association } }): TeamState =>
    withAssociation(state, id, association),
  ),
  on(teamActions.getTeamAssociationsForEmployeeFail, (state, { payload: { id, error } }): TeamState =>
    withAssociation(state, id, { ...state.associations[id], error: error ?? true }),
  ),
  on(teamDataActions.clearData, (): TeamState => initialState),
);
