import { FeatureFlagDirectory as flag } from '../core/flags/feature-flag-directory';
import { AppKind, MenuEntry } from '../core/pages/menu-entry';
import { PageMetadata } from '../core/pages/page-metadata';
import { QuicklinkEntry } from '../core/pages/quick-link';

export const PAY_HUB_PAGE = 'PayHubPage';
export const PAY_STATEMENTS_PAGE = 'PayStatementsPage';
export const PAY_STATEMENT_DETAILS_PAGE = 'PayStatementDetailsPage';
export const THIRD_PARTY_PAY_HUB_PAGE = 'ThirdPartyPayHubPage';
export const THIRD_PARTY_PAY_DETAILS_PAGE = 'ThirdPartyPayDetailsPage';
export const DIRECT_DEPOSIT_LIST_PAGE = 'DirectDepositListPage';
export const DIRECT_DEPOSIT_DETAIL_PAGE = 'DirectDepositDetailPage';
export const RETIREMENT_HUB_PAGE = 'RetirementHubPage';
export const RETIREMENT_DETAIL_PAGE = 'RetirementDetailPage';
export const TAX_HUB_PAGE = 'TaxHubPage';
export const YEAR_END_PAGE_USA = 'YearEndFormsPageUSA';
export const YEAR_END_PAGE_CANADA = 'YearEndFormsPageCanada';
export const WITHHOLDING_PAGE = 'WithholdingFormsPage';
export const WITHHOLDING_PAGE_USA = 'WithholdingFormsPageUSA';
export const WITHHOLDING_PAGE_CANADA = 'WithholdingFormsPageCanada';
export const WITHHOLDING_DETAILS_PAGE = 'WithholdingFormsDetailsPage';
export const MODEL_MY_PAY_PAGE = 'ModelMyPayDetailPage';
export const BENEFITS_PAGE = 'BenefitsPage';
export const BENEFIT_DETAILS_PAGE = 'BenefitDetailsPage';

const label = { translationKey: 'pellix.Pay' };
const icon = 'wallet-outline';
const seesDetails = { hasAny: [flag.CORE_MYSELF_PAY_DETAILS_VIEW] };
const seesDeposits = { hasAny: [flag.CORE_MYSELF_PAY_DIRECT_DEPOSIT_VIEW] };
const seesBenefits = { hasAny: [flag.CORE_MYSELF_CURRENT_BENEFITS_VIEW, flag.BENEFITS_ARDENT_VIEW] };
const withholdingFlags = [flag.CORE_MYSELF_WITHHOLDING_FORMS_VIEW, flag.CORE_MYSELF_WITHHOLDING_FORMS_CREATE];
const seesWithholding = { hasAny: withholdingFlags };
const seesYearEnd = { hasAny: [flag.CORE_MYSELF_FILING_FORMS_VIEW] };
const retirementLabel = { translationKey: 'mobile.retirement.retirement' };
const benefitsLabel = { translationKey: 'pellix.Benefits' };

/** Each part of the hub stands under its own flag; the hub is there with the first. */
export const PAY_HUB_FLAGS = [
  flag.CORE_MYSELF_PAY_DETAILS_VIEW,
  flag.CORE_MYSELF_PAY_DIRECT_DEPOSIT_VIEW,
  flag.CORE_MYSELF_TAX_FORMS_VIEW,
  flag.CORE_MYSELF_TAX_FORMS_CREATE,
  flag.CORE_MYSELF_PAY_THIRD_PARTY_PAY_VIEW,
];

export const PAY_PAGES = [
  {
    id: PAY_HUB_PAGE,
    route: 'pay',
    featureFlags: { hasAny: PAY_HUB_FLAGS },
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
  {
    id: THIRD_PARTY_PAY_HUB_PAGE,
    route: 'pay/third-party/:coId',
    featureFlags: { hasAny: [flag.CORE_MYSELF_PAY_THIRD_PARTY_PAY_VIEW] },
    hub: PAY_HUB_PAGE,
  },
  {
    id: THIRD_PARTY_PAY_DETAILS_PAGE,
    route: 'pay/third-party/:coId/:payId',
    featureFlags: {
      hasAny: [flag.CORE_MYSELF_PAY_THIRD_PARTY_PAY_DETAIL, flag.CORE_MYSELF_PAY_THIRD_PARTY_PAY_DETAIL_YTD],
    },
    hub: PAY_HUB_PAGE,
  },
  {
    id: DIRECT_DEPOSIT_LIST_PAGE,
    route: 'pay/direct-deposit',
    featureFlags: seesDeposits,
    label: { translationKey: 'pellix.DirectDeposit' },
    searchable: true,
    hub: PAY_HUB_PAGE,
  },
  {
    id: DIRECT_DEPOSIT_DETAIL_PAGE,
    route: 'pay/direct-deposit/:companyId/:sequence',
    featureFlags: seesDeposits,
    hub: PAY_HUB_PAGE,
  },
] as const satisfies readonly PageMetadata[];

export const RETIREMENT_PAGES = [
  {
    id: RETIREMENT_HUB_PAGE,
    route: 'pay/retirement',
    featureFlags: seesDetails,
    label: retirementLabel,
    icon: 'umbrella-outline',
    searchable: true,
    hub: PAY_HUB_PAGE,
  },
  {
    id: RETIREMENT_DETAIL_PAGE,
    route: 'pay/retirement/:companyId/:deductionCode',
    featureFlags: seesDetails,
    hub: PAY_HUB_PAGE,
  },
] as const satisfies readonly PageMetadata[];

export const TAX_PAGES = [
  {
    id: TAX_HUB_PAGE,
    route: 'taxes',
    featureFlags: { hasAny: [flag.CORE_MYSELF_FILING_FORMS_VIEW, ...withholdingFlags] },
    label: { translationKey: 'pellix.MobilePayTax' },
    icon: 'document-text-outline',
    searchable: true,
    searchKeywords: [
      { translationKey: 'mobile.pay.keyword.w_2' },
      { translationKey: 'mobile.pay.keyword.w_4' },
      { translationKey: 'mobile.pay.keyword.t4' },
    ],
    hub: PAY_HUB_PAGE,
  },
  { id: YEAR_END_PAGE_USA, route: 'taxes/year-end-usa', featureFlags: seesYearEnd, hub: PAY_HUB_PAGE },
  { id: YEAR_END_PAGE_CANADA, route: 'taxes/year-end-canada', featureFlags: seesYearEnd, hub: PAY_HUB_PAGE },
  { id: WITHHOLDING_PAGE, route: 'withholding-forms', featureFlags: seesWithholding, hub: PAY_HUB_PAGE },
  { id: WITHHOLDING_PAGE_USA, route: 'withholding-forms-usa', featureFlags: seesWithholding, hub: PAY_HUB_PAGE },
  { id: WITHHOLDING_PAGE_CANADA, route: 'withholding-forms-canada', featureFlags: seesWithholding, hub: PAY_HUB_PAGE },
  {
    id: WITHHOLDING_DETAILS_PAGE,
    route: 'withholding-forms/:formId',
    featureFlags: seesWithholding,
    hub: PAY_HUB_PAGE,
  },
] as const satisfies readonly PageMetadata[];

export const MODEL_MY_PAY_PAGES = [
  {
    id: MODEL_MY_PAY_PAGE,
    route: 'model-my-pay',
    featureFlags: { hasAny: [flag.CORE_MYSELF_PAY_MODEL_MY_PAY_VIEW] },
    label: { translationKey: 'pellix.ModelMyPay' },
    searchable: true,
    hub: PAY_HUB_PAGE,
  },
] as const satisfies readonly PageMetadata[];

export const BENEFITS_PAGES = [
  {
    id: BENEFITS_PAGE,
    route: 'benefits',
    featureFlags: seesBenefits,
    label: benefitsLabel,
    icon: 'heart-outline',
    searchable: true,
    remoteKeywords: { service: 'BenefitKeywords' },
  },
  { id: BENEFIT_DETAILS_PAGE, route: 'benefits/:companyId/:id', featureFlags: seesBenefits, hub: BENEFITS_PAGE },
] as const satisfies readonly PageMetadata[];

export const PAY_MENU: readonly MenuEntry[] = [
  { id: 'pay', tags: [AppKind.Pellix], label, icon, pageId: PAY_HUB_PAGE },
  {
    id: 'retirement',
    tags: [AppKind.Pellix],
    label: retirementLabel,
    icon: 'umbrella-outline',
    pageId: RETIREMENT_HUB_PAGE,
  },
  { id: 'benefits', tags: [AppKind.Pellix], label: benefitsLabel, icon: 'heart-outline', pageId: BENEFITS_PAGE },
];

export const PAY_QUICKLINKS: readonly QuicklinkEntry[] = [
  { id: 'pay', translationKey: 'pellix.Pay', icon, pageId: PAY_HUB_PAGE, defaultOn: true },
];
