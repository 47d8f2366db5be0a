/*
 * Lists the settings and search pages as plain data that routes and menus can be built from. A
 * page with a `hub` belongs under the page of that id, as the terms and the shortcuts do under the
 * settings. `as const satisfies` checks the entries against PageMetadata and still keeps the ids
 * as literal types.
 */
import { PageMetadata } from '../../core/pages/page-metadata';

export const SETTINGS_PAGE = 'SettingsPage';
export const TERMS_AND_PRIVACY_PAGE = 'TermsAndPrivacyPage';
export const MANAGE_SHORTCUTS_PAGE = 'ManageShortcutsPage';
const SUPPORT_PAGE = 'SupportPage';
export const SEARCH_PAGE = 'SearchPage';

// for everybody; the menu leaves out a page that doesn't say so
const forAll = { required: [] };

/**
 * The id's value, such as 'SettingsPage', is also the key of the page's loader in SETTINGS_ROUTES,
 * so a changed id needs a changed key there.
 */
export const SETTINGS_PAGES = [
  {
    id: SETTINGS_PAGE,
    route: 'settings',
    featureFlags: forAll,
    label: { translationKey: 'pellix.Settings' },
    icon: 'settings-outline',
    searchable: true,
    searchKeywords: [{ translationKey: 'pellix.Language' }, { translationKey: 'mobile.home.shortcuts' }],
  },
  {
    id: TERMS_AND_PRIVACY_PAGE,
    route: 'terms-and-privacy',
    featureFlags: forAll,
    label: { translationKey: 'mobile.common.termsPrivacy' },
    icon: 'document-text-outline',
    searchable: true,
    hub: SETTINGS_PAGE,
  },
  { id: MANAGE_SHORTCUTS_PAGE, route: 'settings/shortcuts', featureFlags: forAll, hub: SETTINGS_PAGE },
  {
    id: SUPPORT_PAGE,
    route: 'support',
    featureFlags: forAll,
    label: { translationKey: 'mobile.support.support' },
    icon: 'help-circle-outline',
    searchable: true,
  },
] as const satisfies readonly PageMetadata[];

export const SEARCH_PAGES = [
  {
    id: SEARCH_PAGE,
    route: 'search',
    featureFlags: forAll,
    label: { translationKey: 'pellix.Search' },
    icon: 'search-outline',
  },
] as const satisfies readonly PageMetadata[];
