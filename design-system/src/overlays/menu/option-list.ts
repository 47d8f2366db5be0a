import { uniqueId } from '../../foundation/device';
import { type MenuOption, labelFilter } from '../../foundation/menu-option';

/** An option as the open list knows it: a copy, so that the page's own records stay as they are. */
export interface ListedOption extends MenuOption {
  trackBy: string | number;
  rowId: string;
}

export interface CheckedOption {
  label: string;
  checked: boolean;
  // eslint-disable-next-line @typescript-eslint/no-explicit-any
  value: any;
  selectAll?: boolean;
}

export const listed = (option: MenuOption, place: number | string): ListedOption => ({
  ...option,
  trackBy: option.trackBy ?? place,
  rowId: option.id ? `orvo-menu-${option.id}` : uniqueId('orvo-menu'),
});

/** What the user has ticked stays so when the page hands the list over anew, unless it changed that option itself. */
export function keepTicks(options: ListedOption[], before: MenuOption[], shown: ListedOption[]): void {
  const places = new Map(before.map(({ value }, place) => [value as unknown, place]));
  for (const option of options) {
    const place = places.get(option.value);
    if (place !== undefined && !!before[place].selected === !!option.selected) option.selected = shown[place].selected;
  }
}

/** Each group in one piece, under its name. */
function byGroup(options: ListedOption[]): ListedOption[] {
  const groups = new Map<string | undefined, ListedOption[]>();
  for (const option of options) groups.set(option.group, [...(groups.get(option.group) ?? []), option]);
  return [...groups].flatMap(([name, members]) =>
    members.map((option, place) =>
      place === 0 && name && !option.heading ? Object.assign(option, { heading: name }) : option,
    ),
  );
}

export interface Arrangement {
  options: ListedOption[];
  /** So many stand apart at the top: those that were selected. */
  selectedFirst: number;
}

export function arrange(
  all: ListedOption[],
  { text, group, groupSelected }: { text: string; group: boolean; groupSelected: boolean },
): Arrangement {
  const matching = all.filter((option) => !option.hidden && (!text || labelFilter(text)(option)));
  const options = group ? byGroup(matching) : matching;
  if (!groupSelected) return { options, selectedFirst: 0 };
  const selected = options.filter((option) => option.selected);
  const others = options.filter((option) => !option.selected);
  return { options: [...selected, ...others], selectedFirst: others.length ? selected.length : 0 };
}

/** The part of a long list that is drawn. It grows where the user scrolls to. */
export interface DrawnPart {
  from: number;
  to: number;
}

/** So many rows fill the screen, and some more. */
export const getItemFitCount = (): number => Math.ceil(innerHeight / 44) + 2;

export function partAround(place: number, count: number, size: number): DrawnPart {
  const from = place < size - 2 ? 0 : Math.max(0, Math.min(place - Math.floor(size / 2), count - size));
  return { from, to: Math.min(count, from + size) };
}
