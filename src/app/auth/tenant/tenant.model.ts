export interface ServiceInstance {
  readonly serviceCode: string;
  readonly url: string;
}

/** A client company with its own set of services, held as the tenant-management service answered it. */
export interface Tenant {
  readonly id: string;
  readonly alias: string;
  readonly tags?: readonly string[];
  readonly instances?: readonly ServiceInstance[];
  readonly supportedAuthTypes?: readonly string[];
  readonly activationCode?: string;
}

export enum TenantInstanceServiceCode {
  MOBILE_GATEWAY = 'mobile.gateway',
  IDENTITY = 'identity',
  OPPAUTHNINT = 'oppauthnint',
  MOBILE_LOGGING = 'mobile.logging',
  ENTITLEMENTS = 'entitlements',
  PERFORMANCE_UI_GATEWAY = 'performance.ui.gateway',
  OSTREL_RESTAPI = 'ostrel.restapi',
  CHATWELL_VANITY_URL = 'chatwell.vanity.url',
  WORKFORCE_MERIDANE_SSO_INITIATION_URL = 'workforce.meridane.sso.initiation.url',
  WORKFORCE_MERIDANE_WEB_URL = 'workforce.meridane.web.url',
  BENEFITS_ARDENT_INITIATION_URL = 'benefits.ardent.initiation.url',
}

const withoutTrailingSlash = (url: string | undefined): string | undefined => url?.replace(/\/+$/, '') || undefined;

export function getTenantServiceUrl(tenant: Tenant | null | undefined, serviceCode: string): string | undefined {
  return withoutTrailingSlash(tenant?.instances?.find((instance) => instance.serviceCode === serviceCode)?.url);
}

export const getTenantGatewayUrl = (tenant: Tenant | null | undefined): string | undefined =>
  getTenantServiceUrl(tenant, TenantInstanceServiceCode.MOBILE_GATEWAY);
