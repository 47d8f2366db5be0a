import { Tenant, TenantInstanceServiceCode } from './tenant.model';

/** Where companies are looked up. The run-time configuration (`tmsUrls`) can replace each address. */
export const TMS_URL_PRODUCTION = 'https://tenants.orvo.example';
export const TMS_URL_NON_PRODUCTION = 'https://tenants.test.orvo.example';

/** Matched letter by letter against the prefix of an access code. */
export const TMS_URLS_BY_PREFIX: readonly { readonly prefix: string; readonly url: string }[] = [
  { prefix: 'prod', url: TMS_URL_PRODUCTION },
  { prefix: 'test', url: TMS_URL_NON_PRODUCTION },
];

/** The suite's own tenant, for access codes with the prefix "authn". */
export const AUTHN_BUILT_IN_TENANT: Tenant = {
  id: 'f5b0c0a2-6a0e-4d57-9d0e-1b7a53c2e9d4',
  alias: 'orvo',
  tags: [],
  instances: [
    { serviceCode: TenantInstanceServiceCode.MOBILE_GATEWAY, url: 'https://mobile.orvo.example' },
    { serviceCode: TenantInstanceServiceCode.IDENTITY, url: 'https://signin.orvo.example' },
  ],
  supportedAuthTypes: ['authN'],
  activationCode: 'orvo',
};
