import { FeatureFlagDirectory as flag } from '../../core/flags/feature-flag-directory';
import { AppKind, MenuEntry } from '../../core/pages/menu-entry';
import { PageMetadata } from '../../core/pages/page-metadata';
import { BS_HOME, BS_POSITIONS, BS_POSITIONS_ADD, BS_TREE_SEARCH } from '../shared/page-ids';

export const BS_ALL_POSITIONS = 'BsAllPositionsPage';
export const BS_POSITIONS_EDIT = 'BsPositionsEditPage';
export const BS_POSITIONS_HISTORY = 'BsPositionsHistoryPage';
export const BS_POSITIONS_MOVE = 'BsPositionsMovePage';

const featureFlags = { required: [flag.POSITION_STRUCTURE_ADMIN] };

const label = { translationKey: 'vemp.positionStructure.allPositions' };
const icon = 'people-outline';

export const POSITION_PAGES = [
  { id: BS_ALL_POSITIONS, route: 'position-structure/positions', featureFlags, label, icon, searchable: true },
  {
    id: BS_POSITIONS,
    route: 'position-structure/positions/node/:structureId/:structureNodeId/:jobOrgUnitId/:parentStructureNodeId',
    featureFlags,
    hub: BS_HOME,
  },
  {
    id: BS_POSITIONS_ADD,
    route: 'position-structure/positions/new/:structureId/:structureNodeId/:jobOrgUnitId',
    featureFlags,
    hub: BS_HOME,
  },
  {
    id: BS_POSITIONS_EDIT,
    route: 'position-structure/positions/edit/:structureId/:structureNodeId/:positionId/:parentStructureNodeId',
    featureFlags,
    hub: BS_HOME,
  },
  {
    id: BS_POSITIONS_HISTORY,
    route: 'position-structure/positions/history/:structureId/:structureNodeId/:positionId/:parentStructureNodeId',
    featureFlags,
    hub: BS_HOME,
  },
  {
    id: BS_POSITIONS_MOVE,
    route: 'position-structure/positions/move/:structureId/:structureNodeId/:positionId/:parentStructureNodeId',
    featureFlags,
    hub: BS_HOME,
  },
  { id: BS_TREE_SEARCH, route: 'position-structure/search/:structureId', featureFlags, hub: BS_HOME },
] as const satisfies readonly PageMetadata[];

export const POSITION_MENU: readonly MenuEntry[] = [
  { id: 'all-positions', tags: [AppKind.Pellix], label, icon, pageId: BS_ALL_POSITIONS },
];
