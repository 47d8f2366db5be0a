import { InjectionToken } from '@angular/core';
import { name, version } from '../../../../package.json';

export interface Environment {
  readonly appName: string;
  readonly version: string;
  readonly production: boolean;
  readonly releaseType: string;
  readonly logging: { readonly level: 'debug' | 'info' | 'warn' | 'error'; readonly defaultUrl: string };
  /** The maker's own site. */
  readonly publicSiteUrl: string;
  /** With it begin the types of the problems that servers report. */
  readonly errorTypesUrl: string;
  /** Where users write to about the app itself. */
  readonly feedbackMailbox: string;
  readonly logStoreToConsole: boolean;
  readonly hockeyApp: { readonly iosAppId: string; readonly androidAppId: string };
  readonly appStores: { readonly appId: string; readonly appStoreUrl: string; readonly playStoreUrl: string };
  /** The host application at the stores. */
  readonly hostApp: { readonly appleId: string; readonly androidPackage: string };
  /** The page that the host application opens with, for companies in production and for others. */
  readonly homeHub: { readonly production: string; readonly nonProduction: string };
  /** The maker's learning app: a link that starts with the scheme opens it. */
  readonly learningApp: { readonly scheme: string; readonly appleId: string; readonly androidPackage: string };
  /** Pictures of the design system that are too large to come with the app. */
  readonly brandAssetsUrl: string;
  readonly mockBiometrics: boolean;
  readonly enabledFeatureFlags: readonly string[];
  readonly disabledFeatureFlags: readonly string[];
  readonly defaultRequestTimeout: number;
  readonly defaultPageSize: number;
  readonly defaultSummaryItemsCount: number;
}

const appId = '1508273641';
const HOME_HUB = 'v1/latest/apps/trailon-dashboard-hub-mobile-mfe/home-hub-mobile.html';

/** Fixed when the app is built. What differs from one installation to the next stands in the run-time configuration. */
export const environment: Environment = {
  appName: name,
  version,
  production: true,
  releaseType: 'prod',
  logging: { level: 'info', defaultUrl: 'https://logging.orvo.example' },
  publicSiteUrl: 'https://www.orvo.example',
  errorTypesUrl: 'https://errors.orvo.example',
  feedbackMailbox: 'feedback@orvo.example',
  logStoreToConsole: false,
  hockeyApp: { iosAppId: '00000000000000000000000000000000', androidAppId: '00000000000000000000000000000000' },
  appStores: {
    appId,
    appStoreUrl: `itms-apps://apps.orvo.example/us/app/id${appId}`,
    playStoreUrl: 'market://details?id=com.orvo.halvo.varlen',
  },
  hostApp: { appleId: '1508273100', androidPackage: 'com.orvo.quillon' },
  homeHub: {
    production: `https://hub.orvo.example/${HOME_HUB}`,
    nonProduction: `https://hub.test.orvo.example/${HOME_HUB}`,
  },
  learningApp: { scheme: 'orvolearning://', appleId: '1508273999', androidPackage: 'com.orvo.learning' },
  brandAssetsUrl: 'https://assets.orvo.example',
  mockBiometrics: false,
  enabledFeatureFlags: [],
  disabledFeatureFlags: [],
  defaultRequestTimeout: 60_000,
  defaultPageSize: 30,
  defaultSummaryItemsCount: 3,
};

export const ENVIRONMENT = new InjectionToken<Environment>('environment', {
  providedIn: 'root',
  factory: () => environment,
});
