export interface ActionButton {
  text: string;
  onClick?: () => void;
}

/** An entry of the navigation menu, or a whole menu with its entries as `children`. */
export interface NavMenuEntry {
  uniqueId: string;
  label: string;
  /** Markup shown instead of the label. */
  htmlLabel?: string;
  /** Put on the entry's element; `href` makes it a link. */
  attributes?: Record<string, string>;
  children?: NavMenuEntry[];
  hide?: boolean;
  onClick?: () => void;
  badge?: { value?: number };
  /** The group begins open and stays so. */
  setExpandOverride?: boolean;
  /** Of a tab */
  icon?: string;
  /** Shown instead of a tab's entries when there are none. */
  tabEmptyState?: { text: string; actionButton?: ActionButton };
  /** Below the entries of a tab */
  actionButton?: ActionButton;
  /** The page narrows the menu down just now: don't scroll to the active entry. */
  isFiltering?: boolean;
  /** One place per level; given by the menu. */
  path?: number[];
}

export type Counts = Record<string, number>;

export const isSamePath = (one: readonly number[] | undefined, other: readonly number[]): boolean =>
  other.length > 0 && one?.length === other.length && one.every((place, level) => place === other[level]);

/** Copies of the entries that know their place. */
export function withPaths(entries: readonly NavMenuEntry[], offset = 0, parent: number[] = []): NavMenuEntry[] {
  return entries.map((entry, at) => {
    const path = [...parent, at + offset];
    return { ...entry, path, children: withPaths(entry.children ?? [], 0, path) };
  });
}

/** The counts that the menus bring along for their entries. */
export function countsOf(menus: readonly NavMenuEntry[]): Counts {
  const below = menus.flatMap((menu) => menu.children ?? []);
  if (!below.length) return {};
  const own = below.flatMap(({ uniqueId, badge }) => (badge?.value ? [[uniqueId, badge.value] as const] : []));
  return { ...Object.fromEntries(own), ...countsOf(below) };
}

export const badgeText = (count: number | undefined): string | undefined => {
  if (!count) return undefined;
  return count > 99 ? '99+' : String(count);
};

export function sorted(entries: readonly NavMenuEntry[], locale: string | undefined): NavMenuEntry[] {
  const { compare } = new Intl.Collator(locale);
  return [...entries]
    .sort((one, other) => compare(one.label, other.label))
    .map((entry) => (entry.children ? { ...entry, children: sorted(entry.children, locale) } : entry));
}

export interface Wanted {
  id?: string | null;
  attribute?: string | null;
  value?: string | null;
}

const flatten = (entries: readonly NavMenuEntry[]): NavMenuEntry[] =>
  entries.flatMap((entry) => [entry, ...flatten(entry.children ?? [])]);

/** By id, by an attribute, or the one whose link is the longest that the page's address contains. */
export function findPath(entries: readonly NavMenuEntry[], wanted: Wanted, address: string): number[] | undefined {
  const all = flatten(entries);
  if (wanted.id) return all.find((entry) => entry.uniqueId === wanted.id)?.path;
  const { attribute, value } = wanted;
  if (attribute) return all.find((entry) => entry.attributes?.[attribute] === value)?.path;
  const linkOf = (entry: NavMenuEntry) => entry.attributes?.['href'] ?? '';
  const linked = all.filter((entry) => linkOf(entry) && address.includes(linkOf(entry)));
  const longest = Math.max(0, ...linked.map((entry) => linkOf(entry).length));
  return linked.find((entry) => linkOf(entry).length === longest)?.path;
}

export function entryAt(menus: readonly NavMenuEntry[], path: readonly number[]): NavMenuEntry | undefined {
  return flatten(menus).find((entry) => isSamePath(entry.path, path));
}

/** What the user's menu holds as tabs has an icon; all the rest is one menu below them. */
export function menusOf(integrated: NavMenuEntry): { tabs: NavMenuEntry[]; others: NavMenuEntry[] } {
  const entries = integrated.children ?? [];
  const isTab = (entry: NavMenuEntry) => !!entry.icon && !!entry.children?.length;
  const rest = entries.filter((entry) => !isTab(entry));
  return { tabs: entries.filter(isTab), others: rest.length ? [{ ...integrated, children: rest }] : [] };
}
