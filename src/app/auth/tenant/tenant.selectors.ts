import { MemoizedSelector, createFeatureSelector, createSelector } from '@ngrx/store';
import { Tenant, TenantInstanceServiceCode, getTenantGatewayUrl, getTenantServiceUrl } from './tenant.model';
import { CURRENT_TENANT_FEATURE, CurrentTenantState } from './tenant.reducer';

const WFM_GATEWAY = 'time.wfm.root';
const HRSD_GATEWAY = 'hrsd.api.gateway.root';

export const selectCurrentTenantState = createFeatureSelector<CurrentTenantState>(CURRENT_TENANT_FEATURE);

export const selectCurrentTenant = createSelector(selectCurrentTenantState, (state) => state.tenant);
export const selectAccessCode = createSelector(selectCurrentTenantState, (state) => state.accessCode);
export const selectTenantLoading = createSelector(selectCurrentTenantState, (state) => state.loading);
export const selectTenantRestored = createSelector(selectCurrentTenantState, (state) => state.restored);
export const selectTenantError = createSelector(selectCurrentTenantState, (state) => state.error);

export const selectHasTenant = createSelector(selectCurrentTenant, (tenant) => tenant != null);
export const selectCurrentTenantId = createSelector(selectCurrentTenant, (tenant) => tenant?.id ?? null);
export const selectCurrentTenantAlias = createSelector(selectCurrentTenant, (tenant) => tenant?.alias ?? null);

/** The first of the services that the tenant has. */
const selectServiceUrl = (...codes: readonly string[]): MemoizedSelector<object, string | undefined> =>
  createSelector(selectCurrentTenant, (tenant: Tenant | null) =>
    codes.map((code) => getTenantServiceUrl(tenant, code)).find((url) => url !== undefined),
  );

const Code = TenantInstanceServiceCode;
export const selectGatewayUrl = createSelector(selectCurrentTenant, getTenantGatewayUrl);
export const selectIdentityUrl = selectServiceUrl(Code.OPPAUTHNINT, Code.IDENTITY);
export const selectWfmGatewayUrl = selectServiceUrl(WFM_GATEWAY, Code.MOBILE_GATEWAY);
export const selectHrsdApiGatewayUrl = selectServiceUrl(HRSD_GATEWAY, Code.MOBILE_GATEWAY);
export const selectPerformanceGatewayUrl = selectServiceUrl(Code.PERFORMANCE_UI_GATEWAY);
export const selectChatwellVanityUrl = selectServiceUrl(Code.CHATWELL_VANITY_URL);
export const selectWorkforceMeridaneSsoUrl = selectServiceUrl(Code.WORKFORCE_MERIDANE_SSO_INITIATION_URL);
export const selectWorkforceMeridaneWebUrl = selectServiceUrl(Code.WORKFORCE_MERIDANE_WEB_URL);
export const selectBenefitsArdentInitiationUrl = selectServiceUrl(Code.BENEFITS_ARDENT_INITIATION_URL);

/** The tenant's own logger, or the given address. Some tenants spell the service's code with capitals. */
export const selectLoggingUrl = (props: { url: string }): MemoizedSelector<object, string> =>
  createSelector(selectCurrentTenant, (tenant: Tenant | null) => {
    const code = tenant?.instances?.find(
      (instance) => instance.serviceCode.toLowerCase() === TenantInstanceServiceCode.MOBILE_LOGGING.valueOf(),
    )?.serviceCode;
    return (code && getTenantServiceUrl(tenant, code)) || props.url;
  });

export const selectIsAuthNOnly = createSelector(
  selectCurrentTenant,
  (tenant) => tenant?.supportedAuthTypes?.length === 1 && tenant.supportedAuthTypes[0] === 'authN',
);
