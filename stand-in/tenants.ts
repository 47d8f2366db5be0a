/*
 * Holds the fixed tenants and answers the activation request that turns an access code into a
 * tenant's record. The code in the header is looked up first among the codes that end badly, then
 * among the tenants. A match goes through tenantRecord, which joins the tenant's own settings with
 * the service addresses of the running world. Two paths share the one handler.
 */
import type { Addresses } from './frame/addresses';
import type { Area } from './frame/area';
import { problem } from './frame/answer';

export interface Tenant {
  readonly id: string;
  readonly alias: string;
  readonly accessCode: string;
  readonly what: string;
  /**
   * A tenant with 'openid' offers authN as its second type; one with 'authn' offers nothing else.
   */
  readonly signIn: 'openid' | 'authn';
  readonly branded?: boolean;
  readonly withoutLogger?: boolean;
  readonly hasWorkforceApp?: boolean;
  /** Its place on the gateway's port. The first tenant has the port to itself, the others a path below it. */
  readonly gatewayPath: string;
}

/**
 * The order counts: builtInTenant is the second entry, and the test client signs in at the first.
 * Access codes have to be in upper case here, because the header is upper-cased before it is
 * compared.
 */
export const tenants: readonly Tenant[] = [
  {
    id: '5f0c1d7e-90b1-4c62-8a3f-6d1b7e2c4a01',
    alias: 'northlake',
    accessCode: 'NORTHLAKE',
    what: 'The company to start with. Signs in with OpenID.',
    signIn: 'openid',
    hasWorkforceApp: true,
    gatewayPath: '',
  },
  {
    id: '5f0c1d7e-90b1-4c62-8a3f-6d1b7e2c4a02',
    alias: 'northlake-brand',
    accessCode: 'NORTHLAKE-BRAND',
    what: 'With colours and a logo of its own. Signs in with authN only.',
    signIn: 'authn',
    branded: true,
    gatewayPath: '/t/northlake-brand',
  },
  {
    id: '5f0c1d7e-90b1-4c62-8a3f-6d1b7e2c4a03',
    alias: 'northlake-quiet',
    accessCode: 'NORTHLAKE-QUIET',
    what: 'Has no logging service of its own.',
    signIn: 'openid',
    withoutLogger: true,
    gatewayPath: '/t/northlake-quiet',
  },
];

/** The one that the app knows by itself, for access codes with the prefix "authn". */
export const builtInTenant = tenants[1]!;

/** Codes that end badly: each with the status of its answer, 0 for none at all. */
export const badCodes: readonly { readonly code: string; readonly status: number; readonly what: string }[] = [
  { code: 'UNKNOWN', status: 404, what: 'Nobody has this code. Any code that isn’t listed here ends the same way.' },
  { code: 'MALFORMED', status: 400, what: 'Refused as malformed.' },
  { code: 'BROKEN', status: 500, what: 'Tenant management fails.' },
  { code: 'HANGING', status: 0, what: 'Tenant management never answers.' },
];

export interface TenantRecord {
  readonly id: string;
  readonly alias: string;
  readonly tags: readonly string[];
  readonly instances: readonly { readonly serviceCode: string; readonly url: string }[];
  readonly supportedAuthTypes: readonly string[];
  readonly activationCode: string;
}

/**
 * The two parts are simply joined, so a path has to be empty or begin with a slash.
 */
export const gatewayAddress = (tenant: Tenant, services: Addresses['services']): string =>
  services.gateway + tenant.gatewayPath;

/**
 * Services that a tenant lacks are spread in as empty lists, so they have no entry at all instead
 * of one without a url. For northlake-quiet the list goes straight from identity to
 * performance.ui.gateway, and the two workforce entries are left out as well.
 */
export function tenantRecord(tenant: Tenant, services: Addresses['services']): TenantRecord {
  const gateway = gatewayAddress(tenant, services);
  return {
    id: tenant.id,
    alias: tenant.alias,
    tags: ['demo'],
    instances: [
      // one tenant's address ends in "/", as some real ones do
      { serviceCode: 'mobile.gateway', url: tenant.branded ? `${gateway}/` : gateway },
      { serviceCode: 'identity', url: services.identity },
      ...(tenant.withoutLogger ? [] : [{ serviceCode: 'mobile.logging', url: services.logger }]),
      { serviceCode: 'performance.ui.gateway', url: services.performance },
      { serviceCode: 'time.wfm.root', url: services.wfm },
      { serviceCode: 'benefits.ardent.initiation.url', url: `${services['public-site']}/benefits-enrollment` },
      ...(tenant.hasWorkforceApp
        ? [
            { serviceCode: 'workforce.meridane.web.url', url: services.workforce },
            { serviceCode: 'workforce.meridane.sso.initiation.url', url: `${services.workforce}/sso` },
          ]
        : []),
      { serviceCode: 'hrsd.api.gateway.root', url: services['hr-help'] },
    ],
    supportedAuthTypes: tenant.signIn === 'authn' ? ['authN'] : ['openid', 'authN'],
    activationCode: tenant.accessCode,
  };
}

export const tenantManagement: Area = {
  routes: ({ addresses }) =>
    ['GET /v2/activation', 'GET /test/v2/activation'].map((on) => ({
      service: 'tenants',
      on,
      open: true,
      answer: ({ headers }) => {
        // Makes the code independent of case: "northlake" finds NORTHLAKE. A missing header and an
        // empty one both end with 400 on the next line.
        const code = headers['activation-code']?.toUpperCase();
        if (!code) throw problem(400, 'The header Activation-Code is missing');
        const bad = badCodes.find((one) => one.code === code);
        // Has to come before the throw below, which would otherwise hand 0 on as a status. The
        // promise never settles, so the caller waits until it gives up by itself.
        if (bad?.status === 0) return new Promise(() => {});
        if (bad) throw problem(bad.status, bad.what);
        const tenant = tenants.find((one) => one.accessCode === code);
        if (!tenant) throw problem(404, 'No tenant has this activation code');
        return tenantRecord(tenant, addresses.services);
      },
    })),
};
