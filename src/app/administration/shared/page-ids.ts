/** Pages of one topic to which another leads. */
export const BS_HOME = 'BsHomePage';
export const BS_TREE_STRUCTURE = 'BsTreeStructurePage';
export const BS_TREE_SEARCH = 'BsTreeSearchPage';
export const BS_POSITIONS = 'BsPositionsPage';
export const BS_POSITIONS_ADD = 'BsPositionsAddPage';
