/** How a tree lets choose. It hands this to each of its items. */
export interface TreeState {
  singleSelectable: boolean;
  multiSelectable: boolean;
  /** opening an item closes the others of its level */
  autoCollapse: boolean;
  fullWidth: boolean;
}

const isGroup = (item: HTMLOrvoTreeItemElement): boolean => String(item.selectableGroup) === 'true';

/** Everything below the element that can carry a check mark. */
export const selectableItems = (root: ParentNode): HTMLOrvoTreeItemElement[] =>
  [...root.querySelectorAll('orvo-tree-item')].filter((item) => item.selectable || isGroup(item));

/** The items whose own values count: the mark of a group only sums them up. */
export const checkedItems = (root: ParentNode): HTMLOrvoTreeItemElement[] =>
  [...root.querySelectorAll('orvo-tree-item')].filter((item) => String(item.checked) === 'true' && !isGroup(item));

/** What can be reached: nothing in a closed branch, nothing that a search has hidden. */
export const visibleItems = (tree: ParentNode): HTMLOrvoTreeItemElement[] =>
  [...tree.querySelectorAll('orvo-tree-item')].filter(
    (item) => item.style.display !== 'none' && !item.parentElement?.closest('orvo-tree-branch[aria-hidden="true"]'),
  );
