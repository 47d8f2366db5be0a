import { PageMetadata } from '../../core/pages/page-metadata';

/**
 * Pages whose areas aren't built yet. Messages and links may name them already: each has its address, and a rule that is
 * off. An area that is built takes its pages out of here.
 */
const ROUTES: Readonly<Record<string, string>> = {
  BsPositionsAddPage: 'position-structure/positions/new/:structureId/:structureNodeId/:jobOrgUnitId',
  BsPositionsPage:
    'position-structure/positions/node/:structureId/:structureNodeId/:jobOrgUnitId/:parentStructureNodeId',
  EmployeeInsightsPage: 'insights/:eeid',
  OpportunitiesListPage: 'opportunities',
};

export const COMING_PAGES: readonly PageMetadata[] = Object.entries(ROUTES).map(([id, route]) => ({
  id,
  route,
  featureFlags: { hasAny: [] },
}));
