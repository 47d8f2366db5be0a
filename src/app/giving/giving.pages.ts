/*
 * Describes the giving pages to the rest of the app: their ids, addresses, labels and feature
 * flags, and the menu and quick-link entries that lead to the main one. The routes are built from
 * the same list and find each page's component by its id.
 */
import { FeatureFlagDirectory as flag } from '../core/flags/feature-flag-directory';
import { AppKind, MenuEntry } from '../core/pages/menu-entry';
import { PageMetadata } from '../core/pages/page-metadata';
import { QuicklinkEntry } from '../core/pages/quick-link';

/**
 * The value, not the constant's name, is the key under which `GIVING_ROUTES` names the page's
 * loader.
 */
export const GIVING_PAGE = 'GivingPage';
export const CAMPAIGNS_PAGE = 'CampaignsPage';
export const CAMPAIGN_HISTORY_DETAIL_PAGE = 'CampaignHistoryDetailPage';

/**
 * Shared by the three pages, so a change here opens or closes them together.
 */
const featureFlags = { hasAny: [flag.CORE_MYSELF_GIVING_VIEW, flag.CORE_MYSELF_GIVING_EDIT] };
const label = { translationKey: 'mobile.home.giving' };
const icon = 'heart';

/**
 * `as const` keeps ids and addresses as literal types, and `satisfies` checks their shape without
 * widening them.
 */
export const GIVING_PAGES = [
  {
    id: GIVING_PAGE,
    route: 'giving',
    featureFlags,
    icon,
    label,
    searchable: true,
    searchKeywords: [
      label,
      { translationKey: 'mobile.giving.campaigns' },
      { translationKey: 'mobile.giving.contributions' },
      { translationKey: 'mobile.giving.charitableContributions' },
      { translationKey: 'mobile.giving.charity' },
      { translationKey: 'mobile.giving.donate' },
      { translationKey: 'mobile.giving.donation' },
      { translationKey: 'mobile.giving.myContributions' },
      { translationKey: 'mobile.giving.myDonations' },
      { translationKey: 'mobile.giving.pledge' },
    ],
  },
  {
    id: CAMPAIGN_HISTORY_DETAIL_PAGE,
    route: 'giving/years/:year/history/:campaignId',
    featureFlags,
    label: { translationKey: 'mobile.home.giving_campaign_history' },
    hub: GIVING_PAGE,
  },
  {
    id: CAMPAIGNS_PAGE,
    route: 'giving/campaigns',
    featureFlags,
    label: { translationKey: 'mobile.home.giving_campaigns' },
    hub: GIVING_PAGE,
  },
] as const satisfies readonly PageMetadata[];

export const GIVING_MENU: readonly MenuEntry[] = [
  { id: 'giving', tags: [AppKind.Pellix], label, icon, pageId: GIVING_PAGE },
];
export const GIVING_QUICKLINKS: readonly QuicklinkEntry[] = [
  { id: 'giving', translationKey: label.translationKey, icon, pageId: GIVING_PAGE, defaultOn: false },
];
