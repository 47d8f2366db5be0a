import { FeatureFlagDirectory as flag } from '../../core/flags/feature-flag-directory';
import { AppKind, MenuEntry } from '../../core/pages/menu-entry';
import { PageMetadata } from '../../core/pages/page-metadata';
import { BS_HOME, BS_TREE_STRUCTURE } from '../shared/page-ids';

export const BS_TREE_LIST = 'BsTreeListPage';
export const BS_ADD_TREE = 'BsAddTreePage';
/** In place of an id on the settings page. */
export const NEW_STRUCTURE = 'new';

const featureFlags = { required: [flag.POSITION_STRUCTURE_ADMIN] };
const label = { translationKey: 'vemp.positionStructure' };
const icon = 'git-network-outline';

export const STRUCTURE_PAGES = [
  { id: BS_HOME, route: 'position-structure', featureFlags, label, icon, searchable: true },
  { id: BS_TREE_LIST, route: 'position-structure/list', featureFlags, hub: BS_HOME },
  { id: BS_ADD_TREE, route: 'position-structure/settings/:id', featureFlags, hub: BS_HOME },
  { id: BS_TREE_STRUCTURE, route: 'position-structure/tree/:structureId', featureFlags, hub: BS_HOME },
] as const satisfies readonly PageMetadata[];

export const STRUCTURE_MENU: readonly MenuEntry[] = [
  { id: 'position-structure', tags: [AppKind.Pellix], label, icon, pageId: BS_HOME },
];
