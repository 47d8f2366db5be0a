import type { Addresses } from '../frame/addresses';
import { builtInTenant, type TenantRecord, tenantRecord } from '../tenants';

/**
 * `assets/config/app.config.json`: where the app finds its peers in this run. The app's build holds the same settings for
 * an installation without the file.
 */
export interface AppConfig {
  /** Tenant management, by the prefix of an access code ("test:NORTHLAKE"); `default` for codes without a known prefix. */
  readonly tmsUrls: { readonly default: string; readonly byPrefix: Readonly<Record<string, string>> };
  /** The tenant of an access code with the prefix "authn", for which nobody is asked. */
  readonly builtInTenant: TenantRecord;
  /** Where log records go while no tenant names a logger of its own. */
  readonly loggingDefaultUrl: string;
  readonly analyticsUrl: string;
  readonly crashReportUrl: string;
  /** The maker's own site, with the privacy policy. */
  readonly publicSiteUrl: string;
  /** Pictures of the design system. */
  readonly brandAssetsUrl: string;
  /** From where reminders to give feedback are sent. */
  readonly nudgeMailbox: string;
  /** The developers' playground, which an installation doesn't offer. */
  readonly playground: boolean;
}

export const appConfig = ({ services }: Addresses): AppConfig => ({
  tmsUrls: { default: services.tenants, byPrefix: { test: `${services.tenants}/test` } },
  builtInTenant: tenantRecord(builtInTenant, services),
  loggingDefaultUrl: services.logger,
  analyticsUrl: services.analytics,
  crashReportUrl: services.crashes,
  publicSiteUrl: services['public-site'],
  brandAssetsUrl: services['public-site'],
  nudgeMailbox: 'nudges@performance.example',
  playground: true,
});
