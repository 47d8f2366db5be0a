/*
 * Maps the last address piece of each feature demo to its titles and to an import that runs only
 * when the demo is resolved. Renaming a key changes the demo's address.
 */
import { Demos } from '../demos';

export const FEATURE_DEMOS: Demos = {
  geolocation: {
    title: 'Geolocation',
    load: () => import('./geolocation-feature.page').then((module) => module.GeolocationFeaturePage),
  },
  'html-sanitization': {
    title: 'Html Sanitization',
    pageTitle: 'HTML Sanitization',
    load: () => import('./html-sanitization-demo.page').then((module) => module.HtmlSanitizationDemoPage),
  },
  'high-risk-configuration': {
    title: 'High Risk Feature Configuration',
    load: () => import('./high-risk-configuration.page').then((module) => module.HighRiskConfigurationPage),
  },
};
