import { type MenuOption, labelFilter } from '../../foundation/menu-option';

export interface TreeOption extends MenuOption {
  children: TreeOption[];
  key: string | number;
}

/** The roots, each with what lies below it. The given options stay as they are; a parent comes before its children. */
export function createTreeList(items: readonly MenuOption[]): TreeOption[] {
  const roots: TreeOption[] = [];
  const byName = new Map<unknown, TreeOption>();
  for (const [place, item] of items.entries()) {
    const option: TreeOption = { ...item, children: [], key: item.id || place, hidden: false };
    if (item.parent) byName.get(item.parent)?.children.push(option);
    else roots.push(option);
    byName.set(item.value, byName.get(item.value) ?? option);
    if (item.id) byName.set(item.id, option);
  }
  return roots;
}

/** What matches stays with all below it; what only leads to a match stays as its parent. */
export function filterTree(list: TreeOption[], text: string): TreeOption[] {
  const matches = labelFilter(text);
  const keep = (option: TreeOption): boolean => {
    if (matches(option)) return true;
    option.hidden = true;
    return option.children.filter(keep).length > 0;
  };
  return list.filter(keep);
}
