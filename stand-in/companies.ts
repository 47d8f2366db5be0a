import { problem } from './frame/answer';
import { type Area, onGateway } from './frame/area';
import { openIdClient } from './identity/clients';
import { highRiskSeconds } from './shell/access';

export interface Company {
  readonly companyId: string;
  readonly companyName: string;
  readonly country: 'USA' | 'CAN' | 'GBR';
  readonly currencyCode: string;
  readonly currencySymbol: string;
  readonly cultureIsoCode: string;
}

export const demoCompanies: readonly Company[] = [
  {
    companyId: 'C1',
    companyName: 'Northlake Foods Inc.',
    country: 'USA',
    currencyCode: 'USD',
    currencySymbol: '$',
    cultureIsoCode: 'en-US',
  },
  {
    companyId: 'C2',
    companyName: 'Northlake Foods Canada Ltd.',
    country: 'CAN',
    currencyCode: 'CAD',
    currencySymbol: '$',
    cultureIsoCode: 'en-CA',
  },
  {
    companyId: 'C3',
    companyName: 'Northlake Foods UK Ltd.',
    country: 'GBR',
    currencyCode: 'GBP',
    currencySymbol: '£',
    cultureIsoCode: 'en-GB',
  },
];

export const findCompany = (coid: string): Company | undefined =>
  demoCompanies.find(({ companyId }) => companyId === coid);

export const companies: Area = {
  routes: ({ settings }) => [
    {
      service: 'gateway',
      on: 'GET /api/v1/companies/master/settings/pre-login',
      open: true,
      answer: ({ headers, tenant }) => {
        const id = headers['x-tenant-id'];
        if (id !== undefined && id !== tenant.id) throw problem(404, 'X-Tenant-Id names no tenant of this gateway');
        return {
          mobileAppEnabled: true,
          realmClientId: openIdClient.id,
          v2HighRiskExpireTime: highRiskSeconds.openid,
          oppHighRiskExpireTime: highRiskSeconds.authn,
          refreshTokenExpireTime: settings.refreshTokenSeconds,
          quillonMobileAppEnabled: true,
        };
      },
    },
    onGateway('GET /api/v1/companies/current/info', ({ tenant }) => ({
      tenantId: tenant.id,
      tenantAlias: tenant.alias,
      name: 'Northlake Foods',
      companies: demoCompanies,
    })),
  ],
};
