/*
 * Keeps one identity service's description together with the issuer that it was loaded for.
 * Success replaces the whole state, while clearing it or the tenant returns to the initial one.
 * The effects read the issuer to decide whether a load is due, and the service reads the values.
 */
import { createFeatureSelector, createReducer, createSelector, on } from '@ngrx/store';
import { storageSyncActions } from '../../core/app-state';
import { ClearTenant } from '../tenant/tenant.actions';
import { ClearOpenIdConfig, LoadOpenIdConfigFailure, LoadOpenIdConfigSuccess } from './open-id-config.actions';
import { OpenIdConfiguration } from './open-id-config.model';

export const OPEN_ID_CONFIG_FEATURE = 'openIdConfig';

export interface OpenIdConfigState {
  /** The issuer that `values` were loaded for. */
  readonly issuerUri: string | null;
  readonly values: OpenIdConfiguration | null;
  /**
   * Milliseconds since 1970, taken in the effect so that the reducer stays pure.
   */
  readonly loadedOn: number | null;
  readonly error: unknown;
}

const initialState: OpenIdConfigState = { issuerUri: null, values: null, loadedOn: null, error: null };

/**
 * A failure keeps the earlier issuer and values and adds only the error. A restored state without
 * a string issuer or without values falls back to the initial one, so it counts as not loaded.
 */
export const openIdConfigReducer = createReducer(
  initialState,
  on(LoadOpenIdConfigSuccess, (_, { payload: { issuerUri, values, timestamp } }): OpenIdConfigState => ({
    issuerUri,
    values,
    loadedOn: timestamp,
    error: null,
  })),
  on(LoadOpenIdConfigFailure, (state, { payload }): OpenIdConfigState => ({ ...state, error: payload.error })),
  on(ClearOpenIdConfig, ClearTenant, (): OpenIdConfigState => initialState),
  on(storageSyncActions.restore, (state): OpenIdConfigState =>
    typeof state.issuerUri === 'string' && typeof state.values === 'object' && state.values !== null
      ? state
      : initialState,
  ),
);

export const selectOpenIdConfigState = createFeatureSelector<OpenIdConfigState>(OPEN_ID_CONFIG_FEATURE);
export const selectOpenIdConfigIssuerUri = createSelector(selectOpenIdConfigState, (state) => state.issuerUri);
