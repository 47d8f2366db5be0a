import { PageMetadata } from '../../core/pages/page-metadata';

export const OPPORTUNITIES_LIST_PAGE = 'OpportunitiesListPage';

/** Which of them somebody sees the server decides. */
export const OPPORTUNITIES_PAGES = [
  {
    id: OPPORTUNITIES_LIST_PAGE,
    route: 'opportunities',
    label: { translationKey: 'mobile.recruiting.opportunities' },
    icon: 'briefcase-outline',
    searchable: true,
    hub: 'TeamPage',
  },
] as const satisfies readonly PageMetadata[];
