import { FeatureFlagDirectory as flag } from '../core/flags/feature-flag-directory';
import { AppKind, MenuEntry } from '../core/pages/menu-entry';
import { PageMetadata } from '../core/pages/page-metadata';
import { QuicklinkEntry } from '../core/pages/quick-link';

export const PAY_HUB_PAGE = 'PayHubPage';
export const PAY_STATEMENTS_PAGE = 'PayStatementsPage';
export const PAY_STATEMENT_DETAILS_PAGE = 'PayStatementDetailsPage';

const label = { translationKey: 'pellix.Pay' };
const icon = 'wallet-outline';
const seesDetails = { hasAny: [flag.CORE_MYSELF_PAY_DETAILS_VIEW] };

export const PAY_PAGES = [
  {
    id: PAY_HUB_PAGE,
    route: 'pay',
    featureFlags: seesDetails,
    label,
    icon,
    tabOrder: 1,
    searchable: true,
    searchKeywords: [label, { translationKey: 'mobile.home.pay' }, { translationKey: 'pellix.PayStatements' }],
  },
  {
    id: PAY_STATEMENTS_PAGE,
    route: 'pay/statements',
    featureFlags: seesDetails,
    label: { translationKey: 'pellix.PayStatements' },
    searchable: true,
    hub: PAY_HUB_PAGE,
  },
  { id: PAY_STATEMENT_DETAILS_PAGE, route: 'pay/statements/:coid/:id', featureFlags: seesDetails, hub: PAY_HUB_PAGE },
] as const satisfies readonly PageMetadata[];

export const PAY_MENU: readonly MenuEntry[] = [
  { id: 'pay', tags: [AppKind.Pellix], label, icon, pageId: PAY_HUB_PAGE },
];

export const PAY_QUICKLINKS: readonly QuicklinkEntry[] = [
  { id: 'pay', translationKey: 'pellix.Pay', icon, pageId: PAY_HUB_PAGE, defaultOn: true },
];
