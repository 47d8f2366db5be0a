import { createActionGroup, createReducer, createSelector, emptyProps, on, props } from '@ngrx/store';
import {
  companySelectors,
  getCurrentSchedPersonaId,
  getCurrentTaPersonaId,
  getCurrentToaPersonaId,
} from './component-companies.state';
import { WfmPersona, wfmPersonaActions as actions } from './wfm-company.actions';
import { SourceProduct, selectWfmSlice } from './wfm-slice';

export interface PersonasState {
  readonly entities: Readonly<Record<string, WfmPersona>>;
  readonly loading: boolean;
  /** Whom the time-off pages are about: oneself, or a member of the team. */
  readonly selectedPersona: WfmPersona | null;
  readonly selectionError: unknown;
  readonly error: unknown;
  readonly errors: Readonly<Partial<Record<SourceProduct, unknown>>>;
}

const initialState: PersonasState = {
  entities: {},
  loading: false,
  selectedPersona: null,
  selectionError: null,
  error: null,
  errors: {},
};

const take = (state: PersonasState, personas: readonly WfmPersona[], product: SourceProduct): PersonasState => ({
  ...state,
  entities: { ...state.entities, ...Object.fromEntries(personas.map((persona) => [persona.id, persona])) },
  loading: false,
  error: null,
  errors: { ...state.errors, [product]: null },
});

export const personasReducer = createReducer(
  initialState,
  on(actions.loadForCompany, actions.loadForCompanies, (state, { payload }): PersonasState => ({
    ...state,
    loading: true,
    error: null,
    errors: { ...state.errors, [payload.sourceProduct]: null },
  })),
  on(actions.loadForCompanySuccess, (state, { payload }): PersonasState =>
    take(state, [payload.persona], payload.sourceProduct),
  ),
  on(actions.loadForCompaniesSuccess, (state, { payload }): PersonasState =>
    take(state, payload.personas, payload.sourceProduct),
  ),
  on(actions.loadForCompanyFail, actions.loadForCompaniesFail, (state, { payload }): PersonasState => ({
    ...state,
    loading: false,
    error: payload.error ?? true,
    errors: { ...state.errors, [payload.sourceProduct]: payload.error ?? true },
  })),
  on(actions.selectPersona, (state, { payload: { persona, error = null } }): PersonasState => ({
    ...state,
    selectedPersona: persona,
    selectionError: error,
  })),
  on(actions.clearPersona, (): PersonasState => initialState),
);

const selectState = selectWfmSlice('personas', initialState);

export const getWfmPersonaEntities = createSelector(selectState, ({ entities }) => entities);
export const getWfmPersonaLoading = createSelector(selectState, ({ loading }) => loading);
/** Why nobody knows who the user is at the current company; null once that is known. */
export const getWfmPersonaError = (product: SourceProduct) =>
  createSelector(selectState, companySelectors[product].personaId, ({ errors }, personaId) =>
    personaId === null ? (errors[product] ?? null) : null,
  );
export const getSelectedPersona = createSelector(selectState, ({ selectedPersona }) => selectedPersona);
export const getPersonaSelectionError = createSelector(selectState, ({ selectionError }) => selectionError);
export const getSelectedPersonaId = createSelector(getSelectedPersona, (persona) => persona?.id ?? null);

const personaOf = (selectId: typeof getCurrentTaPersonaId) =>
  createSelector(selectId, getWfmPersonaEntities, (id, entities) => (id === null ? null : (entities[id] ?? null)));
export const getCurrentTaPersona = personaOf(getCurrentTaPersonaId);
export const getCurrentToaPersona = personaOf(getCurrentToaPersonaId);
export const getCurrentSchedPersona = personaOf(getCurrentSchedPersonaId);

/** What somebody may be at a company, by the key of its name. */
export interface WfmRole {
  readonly nameKey: string;
}
export const wfmRolesActions = createActionGroup({
  source: 'WFM Roles',
  events: { Load: emptyProps(), 'Load Success': props<{ payload: { readonly roles: readonly WfmRole[] } }>() },
});
export interface RolesState {
  readonly ta: { readonly roles: readonly WfmRole[] };
}
const noRoles: RolesState = { ta: { roles: [] } };
export const rolesReducer = createReducer(
  noRoles,
  on(wfmRolesActions.loadSuccess, (_, { payload: { roles } }): RolesState => ({ ta: { roles } })),
);
export const getTaManagerRole = createSelector(
  selectWfmSlice('roles', noRoles),
  ({ ta }) => ta.roles.find(({ nameKey }) => nameKey === 'domain.employee.role.manager') ?? null,
);
