import { createFeatureSelector, createSelector } from '@ngrx/store';
import { selectCurrentTenantId } from '../tenant/tenant.selectors';
import { COMP_SETTINGS_FEATURE, CompSettingsState } from './comp-settings.reducer';

export const selectCompSettingsState = createFeatureSelector<CompSettingsState>(COMP_SETTINGS_FEATURE);

export const selectCompSettingsTenantId = createSelector(
  selectCompSettingsState,
  (state) => state.companyInfo.tenantId,
);
export const selectCompSettingsLoading = createSelector(selectCompSettingsState, (state) => state.companyInfo.loading);
/** Nothing while the settings at hand are those of another tenant. */
export const selectCompSettings = createSelector(
  selectCompSettingsState,
  selectCurrentTenantId,
  ({ companyInfo }, tenantId) => (companyInfo.tenantId === tenantId ? companyInfo.value : null),
);
/** None are at hand yet, and they are on their way: only at the first start with a company. */
export const selectAwaitsCompSettings = createSelector(
  selectCompSettings,
  selectCompSettingsLoading,
  (settings, isLoading) => !settings && isLoading,
);
/** The current tenant, when its settings couldn't be read yet or keep everybody out: both may have changed by the next try. */
export const selectTenantToAskAgain = createSelector(
  selectCompSettingsState,
  selectCurrentTenantId,
  ({ companyInfo, tenantId, values }, current) =>
    companyInfo.loading || (tenantId === current && values?.mobileAppEnabled) ? null : current,
);
export const selectMobileAppEnabled = createSelector(selectCompSettings, (settings) => settings?.mobileAppEnabled);
export const selectRealmClientId = createSelector(selectCompSettings, (settings) => settings?.realmClientId);
export const selectV2HighRiskExpireTime = createSelector(
  selectCompSettings,
  (settings) => settings?.v2HighRiskExpireTime,
);
export const selectRefreshTokenExpireTime = createSelector(
  selectCompSettings,
  (settings) => settings?.refreshTokenExpireTime,
);
export const selectOppHighRiskExpireTime = createSelector(
  selectCompSettings,
  (settings) => settings?.oppHighRiskExpireTime,
);

const selectUnifiedSlot = createSelector(selectCompSettingsState, (state) => state.unifiedCompanyInfo);
export const selectUnifiedCompanyInfo = createSelector(selectUnifiedSlot, selectCurrentTenantId, (slot, tenantId) =>
  slot.tenantId === tenantId ? slot.value : null,
);
export const selectUnifiedCompanyInfoLoadedOn = createSelector(selectUnifiedSlot, (slot) => slot.loadedOn);
export const selectUnifiedCompanyInfoError = createSelector(selectUnifiedSlot, (slot) => slot.error);
export const selectUnifiedCompanyInfoTenantId = createSelector(selectUnifiedSlot, (slot) => slot.tenantId);
