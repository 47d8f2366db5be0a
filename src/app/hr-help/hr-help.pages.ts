import { FeatureFlagDirectory as flag } from '../core/flags/feature-flag-directory';
import { AppKind, MenuEntry } from '../core/pages/menu-entry';
import { PageMetadata } from '../core/pages/page-metadata';

export const KNOWLEDGE_BASE_PAGE = 'HrsdKnowledgeBasePage';
export const KNOWLEDGE_BASE_CATEGORY_PAGE = 'HrsdKnowledgeBaseCategoryPage';
export const KNOWLEDGE_BASE_ARTICLE_PAGE = 'HrsdKnowledgeBaseArticlePage';
export const KNOWLEDGE_BASE_REQUESTS_PAGE = 'HrsdKnowledgeBaseRequestsPage';
export const KNOWLEDGE_BASE_REQUEST_DETAIL_PAGE = 'HrsdKnowledgeBaseRequestDetailPage';

const featureFlags = { required: [flag.HRSD_HR_HELP] };
const label = { translationKey: 'mobile.home.knowledgeBase' };
const icon = 'help-circle';
const hub = KNOWLEDGE_BASE_PAGE;

export const HR_HELP_PAGES = [
  {
    id: KNOWLEDGE_BASE_PAGE,
    route: 'knowledge-base',
    featureFlags,
    icon,
    label,
    searchable: true,
    searchKeywords: [label, { translationKey: 'hrsd.hr.helpRequests' }],
  },
  { id: KNOWLEDGE_BASE_CATEGORY_PAGE, route: 'knowledge-base/categories/:categoryId', featureFlags, hub },
  { id: KNOWLEDGE_BASE_ARTICLE_PAGE, route: 'knowledge-base/articles/:articleId', featureFlags, hub },
  { id: KNOWLEDGE_BASE_REQUESTS_PAGE, route: 'knowledge-base/requests', featureFlags, hub },
  { id: KNOWLEDGE_BASE_REQUEST_DETAIL_PAGE, route: 'knowledge-base/requests/:requestId', featureFlags, hub },
] as const satisfies readonly PageMetadata[];

export const HR_HELP_MENU: readonly MenuEntry[] = [
  { id: 'hr-help', tags: [AppKind.Pellix], label, icon, pageId: KNOWLEDGE_BASE_PAGE },
];
