/*
 * Keeps the pre-login settings twice: companyInfo for the running app, and the flat tenantId,
 * values and loadedOn for the next run. A successful load writes both, while a fall-back reaches
 * companyInfo alone. A restore rebuilds companyInfo from the flat fields. The company's record has
 * a slot of its own, which is emptied at sign-out while the settings stay.
 */
import { createReducer, on } from '@ngrx/store';
import { storageSyncActions } from '../../core/app-state';
import { authActions, SignOut } from '../session/auth.actions';
import { ClearTenant } from '../tenant/tenant.actions';
import { compSettingsActions } from './comp-settings.actions';
import { CompanyInfo, PreLoginCompSettings } from './comp-settings.model';

export const COMP_SETTINGS_FEATURE = 'compSettings';

export interface CompSettingsState {
  readonly companyInfo: {
    readonly tenantId: string | null;
    readonly loading: boolean;
    /**
     * May be the fall-back, unlike `values`.
     */
    readonly value: PreLoginCompSettings | null;
  };
  readonly unifiedCompanyInfo: {
    readonly value: CompanyInfo | null;
    readonly loadedOn: number | null;
    /**
     * Can stand beside a value from an earlier load; the next success sets it back to null.
     */
    readonly error: unknown;
    readonly tenantId: string | null;
  };
  // `companyInfo` as it is stored between two runs
  readonly tenantId: string | null;
  /**
   * Untouched by a fall-back, so that selectTenantToAskAgain still sees that the tenant's settings
   * are missing.
   */
  readonly values: PreLoginCompSettings | null;
  /**
   * In milliseconds, from Date.now() in the effects.
   */
  readonly loadedOn: number | null;
}

const initialCompSettingsState: CompSettingsState = {
  companyInfo: { tenantId: null, loading: false, value: null },
  unifiedCompanyInfo: { value: null, loadedOn: null, error: null, tenantId: null },
  tenantId: null,
  values: null,
  loadedOn: null,
};

export const compSettingsReducer = createReducer(
  initialCompSettingsState,
  on(compSettingsActions.load, (state, { payload: { tenantId } }): CompSettingsState => {
    // A repeated load keeps the settings on show, another tenant starts with null. loadFallBack
    // relies on this: the value it finds and prefers belongs to the tenant being loaded, not to
    // the one before.
    const value = state.companyInfo.tenantId === tenantId ? state.companyInfo.value : null;
    return { ...state, companyInfo: { tenantId, loading: true, value } };
  }),
  on(compSettingsActions.loadSuccess, (state, { payload: { tenantId, value, timestamp } }): CompSettingsState => ({
    ...state,
    companyInfo: { tenantId, loading: false, value },
    tenantId,
    values: value,
    loadedOn: timestamp,
  })),
  on(compSettingsActions.loadFallBack, (state, { payload: { tenantId, value } }): CompSettingsState => ({
    ...state,
    companyInfo: { tenantId, loading: false, value: state.companyInfo.value ?? value },
  })),
  on(
    compSettingsActions.loadCompanyInfoSuccess,
    (state, { payload: { tenantId, value, timestamp } }): CompSettingsState => ({
      ...state,
      unifiedCompanyInfo: { tenantId, value, loadedOn: timestamp, error: null },
    }),
  ),
  on(compSettingsActions.loadCompanyInfoFail, (state, { payload: { tenantId, error } }): CompSettingsState => ({
    ...state,
    unifiedCompanyInfo: { ...state.unifiedCompanyInfo, tenantId, error },
  })),
  on(SignOut, authActions.sessionExpired, (state): CompSettingsState => ({
    ...state,
    unifiedCompanyInfo: initialCompSettingsState.unifiedCompanyInfo,
  })),
  on(ClearTenant, (): CompSettingsState => initialCompSettingsState),
  on(storageSyncActions.restore, (state): CompSettingsState => {
    const { tenantId, values, loadedOn } = state;
    // Stored data can have any shape. Without a tenant id and a boolean flag it is dropped as a
    // whole; null values end here too, through the optional access.
    if (typeof tenantId !== 'string' || typeof values?.mobileAppEnabled !== 'boolean') return initialCompSettingsState;
    return {
      ...initialCompSettingsState,
      companyInfo: { tenantId, loading: false, value: values },
      tenantId,
      values,
      loadedOn: typeof loadedOn === 'number' ? loadedOn : null,
    };
  }),
);
