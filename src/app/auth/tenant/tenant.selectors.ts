/*
 * Derives from the feature's state what the application reads of the tenant: single fields,
 * whether there is one, its service addresses and its kind of sign-in. What createSelector builds
 * is memoized and computed again only when an input changes by reference, so the state has to be
 * replaced, never mutated. Service addresses come from the model's lookup functions, without
 * trailing slashes, and are undefined where the tenant has none.
 */
import { MemoizedSelector, createFeatureSelector, createSelector } from '@ngrx/store';
import { Tenant, TenantInstanceServiceCode, getTenantGatewayUrl, getTenantServiceUrl } from './tenant.model';
import { CURRENT_TENANT_FEATURE, CurrentTenantState } from './tenant.reducer';

/**
 * These two codes aren't in TenantInstanceServiceCode; below, the mobile gateway stands in where a
 * tenant lacks them.
 */
const WFM_GATEWAY = 'time.wfm.root';
const HRSD_GATEWAY = 'hrsd.api.gateway.root';

/**
 * The feature has to be registered before the selectors below run, since they read fields of its
 * state without a check for undefined.
 */
export const selectCurrentTenantState = createFeatureSelector<CurrentTenantState>(CURRENT_TENANT_FEATURE);

export const selectCurrentTenant = createSelector(selectCurrentTenantState, (state) => state.tenant);
export const selectMeridaneTenant = createSelector(selectCurrentTenantState, (state) => state.meridaneTenant);
export const selectAccessCode = createSelector(selectCurrentTenantState, (state) => state.accessCode);
export const selectTenantLoading = createSelector(selectCurrentTenantState, (state) => state.loading);
export const selectTenantLoadedOn = createSelector(selectCurrentTenantState, (state) => state.loadedOn);
export const selectTenantRestored = createSelector(selectCurrentTenantState, (state) => state.restored);
export const selectTenantRefreshing = createSelector(selectCurrentTenantState, (state) => state.refreshing);
export const selectTenantError = createSelector(selectCurrentTenantState, (state) => state.error);
export const selectQuillonScheme = createSelector(selectCurrentTenantState, (state) => state.quillonScheme);

export const selectHasTenant = createSelector(selectCurrentTenant, (tenant) => tenant != null);
/**
 * Also true when only meridaneTenant is set, where selectHasTenant is false.
 */
export const selectHasAnyTenant = createSelector(
  selectCurrentTenant,
  selectMeridaneTenant,
  (tenant, meridaneTenant) => tenant != null || meridaneTenant != null,
);
export const selectCurrentTenantId = createSelector(selectCurrentTenant, (tenant) => tenant?.id ?? null);
export const selectCurrentTenantAlias = createSelector(selectCurrentTenant, (tenant) => tenant?.alias ?? null);

/** Works on the feature's state, not on the store. */
export const selectCurrentTenantTags = (state: CurrentTenantState): readonly string[] =>
  Array.isArray(state.tenant?.tags) ? (state.tenant.tags as readonly string[]) : [];

/** The first of the services that the tenant has. */
const selectServiceUrl = (...codes: readonly string[]): MemoizedSelector<object, string | undefined> =>
  createSelector(selectCurrentTenant, (tenant: Tenant | null) =>
    codes.map((code) => getTenantServiceUrl(tenant, code)).find((url) => url !== undefined),
  );
/**
 * Each call builds a new selector with a memory of its own, so keep the result instead of calling
 * this for every read.
 */
export const makeSelectServiceUrlByCode = (props: {
  serviceCode: string;
}): MemoizedSelector<object, string | undefined> => selectServiceUrl(props.serviceCode);

const Code = TenantInstanceServiceCode;
export const selectGatewayUrl = createSelector(selectCurrentTenant, getTenantGatewayUrl);
/**
 * The order of the codes is their precedence. If OPPAUTHNINT is listed without an address and
 * IDENTITY has "/id", the lookup gives [undefined, "/id"] and the result is "/id".
 */
export const selectIdentityUrl = selectServiceUrl(Code.OPPAUTHNINT, Code.IDENTITY);
/**
 * Asks for an address, not just an entry: a service listed with a null url counts as absent.
 */
export const selectHasOppAuthNInt = createSelector(selectServiceUrl(Code.OPPAUTHNINT), (url) => url !== undefined);
export const selectWfmGatewayUrl = selectServiceUrl(WFM_GATEWAY, Code.MOBILE_GATEWAY);
export const selectHrsdApiGatewayUrl = selectServiceUrl(HRSD_GATEWAY, Code.MOBILE_GATEWAY);
export const selectEntitlementsUrl = selectServiceUrl(Code.ENTITLEMENTS);
export const selectPerformanceGatewayUrl = selectServiceUrl(Code.PERFORMANCE_UI_GATEWAY);
export const selectOstrelRestApiUrl = selectServiceUrl(Code.OSTREL_RESTAPI);
export const selectChatwellVanityUrl = selectServiceUrl(Code.CHATWELL_VANITY_URL);
export const selectWorkforceMeridaneSsoUrl = selectServiceUrl(Code.WORKFORCE_MERIDANE_SSO_INITIATION_URL);
export const selectWorkforceMeridaneWebUrl = selectServiceUrl(Code.WORKFORCE_MERIDANE_WEB_URL);
export const selectBenefitsArdentInitiationUrl = selectServiceUrl(Code.BENEFITS_ARDENT_INITIATION_URL);

/** The tenant's own logger, or the given address. Some tenants spell the service's code with capitals. */
export const selectLoggingUrl = (props: { url: string }): MemoizedSelector<object, string> =>
  createSelector(selectCurrentTenant, (tenant: Tenant | null) => {
    // Finds the tenant's own spelling first, because getTenantServiceUrl() compares exactly. For
    // "Mobile.Logging" the lower-case comparison matches, and the second lookup then uses
    // "Mobile.Logging".
    const code = tenant?.instances?.find(
      (instance) => instance.serviceCode.toLowerCase() === TenantInstanceServiceCode.MOBILE_LOGGING.valueOf(),
    )?.serviceCode;
    // The given address steps in both when the service is missing and when it has no address; it
    // is returned unchanged, trailing slashes included.
    return (code && getTenantServiceUrl(tenant, code)) || props.url;
  });

/**
 * False without a tenant or a list, and also for a list such as ["authN", "other"], because
 * exactly one entry is required.
 */
export const selectIsAuthNOnly = createSelector(
  selectCurrentTenant,
  (tenant) => tenant?.supportedAuthTypes?.length === 1 && tenant.supportedAuthTypes[0] === 'authN',
);
