/**
 * Describes a company with its service addresses, checks unknown data for that shape and finds
 * addresses in it. Data from outside passes isTenant() first; getTenantServiceUrl() can then
 * search the instances by service code, and getTenantGatewayUrl() is the same search for the
 * mobile gateway. A missing tenant, list, service or address comes out as undefined.
 */
export interface ServiceInstance {
  readonly serviceCode: string;
  /** Missing where the company doesn't use the service. */
  readonly url?: string | null;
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

/**
 * A url that is null or missing passes, because it is replaced by a string before the type check;
 * a url of 5 fails.
 */
const isServiceInstance = (value: unknown): value is ServiceInstance => {
  const instance = value as Partial<ServiceInstance> | null;
  return typeof instance?.serviceCode === 'string' && typeof (instance.url ?? '') === 'string';
};

/** Whether an answer or a stored value can serve as a tenant. */
export function isTenant(value: unknown): value is Tenant {
  const tenant = value as Partial<Tenant> | null | undefined;
  // Only the id and the instances are checked, so a true result says nothing about alias, tags or
  // the other fields.
  if (typeof tenant?.id !== 'string' || tenant.id === '') return false;
  return tenant.instances == null || (Array.isArray(tenant.instances) && tenant.instances.every(isServiceInstance));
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

/**
 * The || also turns an emptied string into undefined: "/api//" becomes "/api", but "//" counts as
 * no address.
 */
const withoutTrailingSlash = (url: string | null | undefined): string | undefined =>
  url?.replace(/\/+$/, '') || undefined;

/**
 * The first instance with exactly this code decides, even when it has no address and a later one
 * does.
 */
export function getTenantServiceUrl(tenant: Tenant | null | undefined, serviceCode: string): string | undefined {
  return withoutTrailingSlash(tenant?.instances?.find((instance) => instance.serviceCode === serviceCode)?.url);
}

export const getTenantGatewayUrl = (tenant: Tenant | null | undefined): string | undefined =>
  getTenantServiceUrl(tenant, TenantInstanceServiceCode.MOBILE_GATEWAY);
