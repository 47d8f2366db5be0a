/*
 * Keeps the current tenant and the progress of its lookup. A request sets loading, and success,
 * failure or cancellation takes it back; success also replaces tenant, code and time together.
 * Restoring checks the stored tenant before the state is marked as restored.
 */
import { createReducer, on } from '@ngrx/store';
import { storageSyncActions } from '../../core/app-state';
import {
  ClearTenant,
  LoadTenantByAccessCode,
  LoadTenantFail,
  LoadTenantSuccess,
  TenantLoadCancelled,
  TenantLookupError,
} from './tenant.actions';
import { Tenant, isTenant } from './tenant.model';

/**
 * The selectors look for the state under this key, so the reducer has to be registered under it.
 */
export const CURRENT_TENANT_FEATURE = 'currentTenant';

export interface CurrentTenantState {
  readonly tenant: Tenant | null;
  readonly meridaneTenant: Tenant | null;
  /** As entered, prefix included. */
  readonly accessCode: string | null;
  readonly loading: boolean;
  /**
   * In milliseconds, as refreshOldTenant$ subtracts it from Date.now(); with null it skips the
   * refresh.
   */
  readonly loadedOn: number | null;
  readonly restored: boolean;
  readonly refreshing: boolean;
  readonly quillonScheme: boolean;
  /**
   * Stays during the next lookup; a success or ClearTenant empties it.
   */
  readonly error: TenantLookupError | null;
  readonly currentExtendedAuthTenant: Tenant | null;
}

export const initialCurrentTenantState: CurrentTenantState = {
  tenant: null,
  meridaneTenant: null,
  accessCode: null,
  loading: false,
  loadedOn: null,
  restored: false,
  refreshing: false,
  quillonScheme: false,
  error: null,
  currentExtendedAuthTenant: null,
};

/**
 * A failed or cancelled lookup leaves the former tenant and its code in place.
 */
export const currentTenantReducer = createReducer(
  initialCurrentTenantState,
  on(LoadTenantByAccessCode, (state): CurrentTenantState => ({ ...state, loading: true })),
  on(LoadTenantSuccess, (state, { payload }): CurrentTenantState => ({
    ...state,
    tenant: payload.tmsTenant,
    meridaneTenant: payload.halvridane ? payload.tmsTenant : null,
    accessCode: payload.companyAccessCode,
    loadedOn: payload.timestamp,
    loading: false,
    error: null,
  })),
  on(LoadTenantFail, (state, { payload }): CurrentTenantState => ({ ...state, loading: false, error: payload })),
  on(TenantLoadCancelled, (state): CurrentTenantState => ({ ...state, loading: false })),
  on(ClearTenant, (state): CurrentTenantState => ({ ...initialCurrentTenantState, restored: state.restored })),
  // What was stored is already merged into the state here; it is input from outside and may be damaged.
  on(storageSyncActions.restore, (state): CurrentTenantState => {
    // Code and time count only together with a valid tenant: if the stored id is "", all three
    // become null, even when loadedOn is a proper number.
    const known = isTenant(state.tenant);
    return {
      ...state,
      tenant: known ? state.tenant : null,
      accessCode: known && typeof state.accessCode === 'string' ? state.accessCode : null,
      loadedOn: known && typeof state.loadedOn === 'number' ? state.loadedOn : null,
      restored: true,
    };
  }),
);
