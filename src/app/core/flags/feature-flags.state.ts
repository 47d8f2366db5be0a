import { createFeature, createReducer, createSelector, on } from '@ngrx/store';
import { isValidEmployeeId } from '../ids/employee-id';
import { StorageSyncMetaReducerConfig } from '../storage-sync/state-paths';
import { FeatureFlag, FeatureFlagSource, QualifiedFeatureFlag } from './feature-flag.model';
import { featureFlagsActions } from './feature-flags.actions';

type FlagValues = Readonly<Record<string, boolean>>;
type FlagsOfEmployee = Readonly<Record<string, QualifiedFeatureFlag>>;

export interface FeatureFlagsState {
  /** As the servers say. */
  readonly values: FlagValues;
  /** What the app has learnt of them meanwhile. It holds for this run, over what the servers say. */
  readonly overrides: FlagValues;
  readonly preloginLoading: boolean;
  readonly preloginLoaded: boolean;
  readonly preloginError: unknown;
  readonly postloginLoading: boolean;
  readonly postloginLoaded: boolean;
  /** By employee id, then by flag id. */
  readonly qualified: Readonly<Record<string, FlagsOfEmployee>>;
}

const initialState: FeatureFlagsState = {
  values: {},
  overrides: {},
  preloginLoading: false,
  preloginLoaded: false,
  preloginError: null,
  postloginLoading: false,
  postloginLoaded: false,
  qualified: {},
};

/** Kept over a restart, so that a start without a connection still offers the user's pages. */
export const featureFlagsStorage: StorageSyncMetaReducerConfig = {
  persist: ['featureFlags.values', 'featureFlags.preloginLoaded', 'featureFlags.postloginLoaded'],
};

const valuesOf = (flags: readonly Pick<FeatureFlag, 'id' | 'value'>[]): FlagValues =>
  Object.fromEntries(flags.map(({ id, value }) => [id, value]));

function withEmployeeFlags(
  state: FeatureFlagsState,
  employeeId: string,
  ids: readonly string[],
  change: (id: string, known: QualifiedFeatureFlag | undefined) => QualifiedFeatureFlag,
): FeatureFlagsState {
  const known = state.qualified[employeeId] ?? {};
  const changed = Object.fromEntries(ids.map((id) => [id, change(id, known[id])]));
  return { ...state, qualified: { ...state.qualified, [employeeId]: { ...known, ...changed } } };
}

/** Only an answer of the server counts as loaded: after a lost one the next opening asks again. */
function withEmployeeAnswer(
  state: FeatureFlagsState,
  employeeId: string,
  flags: readonly Pick<FeatureFlag, 'id' | 'value' | 'source'>[],
  error?: unknown,
): FeatureFlagsState {
  const answered = flags.some(({ source }) => source === FeatureFlagSource.SERVER);
  const loadedOn = answered ? Date.now() : undefined;
  const values = valuesOf(flags);
  return withEmployeeFlags(state, employeeId, Object.keys(values), (id, known) =>
    known?.loadedOn && !answered
      ? { ...known, loading: false }
      : { id, employeeId, value: values[id] === true, loading: false, loadedOn, error },
  );
}

export const featureFlagsFeature = createFeature({
  name: 'featureFlags',
  reducer: createReducer(
    initialState,
    on(
      featureFlagsActions.loadPreloginFeatureFlags,
      // the error of an earlier load must be gone before anyone waits for this one
      (state): FeatureFlagsState => ({ ...state, preloginLoading: true, preloginError: null }),
    ),
    on(featureFlagsActions.loadPreloginFeatureFlagsSuccess, (state, { payload }): FeatureFlagsState => ({
      ...state,
      preloginLoading: false,
      preloginLoaded: true,
      preloginError: null,
      // an answer that comes after the user's own flags no longer says anything about the user
      values: state.postloginLoaded ? state.values : valuesOf(payload),
    })),
    on(featureFlagsActions.loadPreloginFeatureFlagsFailure, (state, { payload }): FeatureFlagsState => ({
      ...state,
      preloginLoading: false,
      preloginError: payload,
    })),
    on(featureFlagsActions.loadPostloginFeatureFlags, (state): FeatureFlagsState => ({
      ...state,
      postloginLoading: true,
    })),
    on(featureFlagsActions.loadPostloginFeatureFlagsSuccess, (state, { payload }): FeatureFlagsState => ({
      ...state,
      postloginLoading: false,
      postloginLoaded: true,
      values: valuesOf(payload),
    })),
    on(
      featureFlagsActions.loadPostloginFeatureFlagsFailure,
      featureFlagsActions.loadPostloginFeatureFlagsCancelled,
      (state): FeatureFlagsState => ({ ...state, postloginLoading: false }),
    ),
    on(featureFlagsActions.loadEmployeeFeatureFlags, (state, { payload }): FeatureFlagsState => {
      const { employeeId, featureFlags } = payload;
      if (!isValidEmployeeId(employeeId) || !featureFlags?.length) return state;
      return withEmployeeFlags(state, employeeId, featureFlags, (id, known) =>
        known?.loadedOn ? known : { id, employeeId, value: known?.value ?? false, loading: true },
      );
    }),
    on(featureFlagsActions.loadEmployeeFeatureFlagsSuccess, (state, { payload }): FeatureFlagsState =>
      withEmployeeAnswer(state, payload.employeeId, payload.featureFlags),
    ),
    on(featureFlagsActions.loadEmployeeFeatureFlagsFailure, (state, { payload }): FeatureFlagsState =>
      withEmployeeAnswer(state, payload.employeeId, payload.featureFlags, payload.error),
    ),
    on(featureFlagsActions.setFeatureFlags, (state, { payload }): FeatureFlagsState => ({
      ...state,
      overrides: { ...state.overrides, ...valuesOf(payload) },
    })),
    on(featureFlagsActions.clearFeatureFlags, (): FeatureFlagsState => initialState),
  ),
  extraSelectors: ({ selectValues, selectOverrides, selectPreloginLoading, selectPostloginLoading }) => ({
    selectHoldingValues: createSelector(selectValues, selectOverrides, (values, overrides): FlagValues => ({
      ...values,
      ...overrides,
    })),
    selectLoading: createSelector(
      selectPreloginLoading,
      selectPostloginLoading,
      (prelogin, postlogin) => prelogin || postlogin,
    ),
  }),
});

export const selectQualifiedFlags = (employeeId: string) =>
  createSelector(
    featureFlagsFeature.selectQualified,
    (qualified): FlagsOfEmployee | undefined => qualified[employeeId],
  );
