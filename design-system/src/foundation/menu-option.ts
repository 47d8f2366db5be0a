/** One option as menus, selects and trees hand it to the list that shows it. */
export interface MenuOption {
  label: string;
  // eslint-disable-next-line @typescript-eslint/no-explicit-any
  value?: any;
  /** names the row's element */
  id?: string;
  selected?: boolean;
  disabled?: boolean;
  icon?: string;
  iconColor?: string;
  /** a second, smaller line */
  metaLabel?: string;
  /** A row to tick calls it with its new state, any other with the click. */
  onClick?: (clickOrSelected: Event | boolean) => void;
  /** id of the menu that opens beside this row */
  opens?: string;
  /** a line above the row */
  divider?: boolean;
  attributes?: Record<string, string>;
  avatarSrc?: string;
  avatarInitials?: string;
  avatarColor?: string;
  /** chooses or clears all others */
  selectAll?: boolean;
  isButton?: boolean;
  small?: boolean;
  group?: string;
  /** the element that the page wrote */
  ref?: HTMLElement;
  heading?: string;
  /** what to show in bold within the label */
  highlight?: string;
  customLabel?: string;
  inputId?: string;
  /** keeps the row's element when the list is drawn anew */
  trackBy?: string | number;
  hidden?: boolean;
  /** id of the option above, in a tree */
  parent?: string;
  children?: MenuOption[];
}

/** What a page says about an option to tests and assistive technology has to reach its row. */
export function optionAttributes(element: Element): Record<string, string> {
  const passed = Array.from(element.attributes).filter(({ name }) => name.includes('data') || name.includes('aria'));
  return Object.fromEntries(passed.map(({ name, value }) => [name, value]));
}

export type LabelPieces = [before: string, match: string, after: string];

const special = /[\\^$.*+?()[\]{}|/]/g;

/** Searching in lower-cased copies would miss the place: some letters get longer on the way. */
const finder = (text: string): RegExp => new RegExp(text.replace(special, '\\$&'), 'iu');

/** Cuts a label around the first occurrence of the text, whatever the case of either. */
export function highlightPieces(label: string, text: string | null | undefined): LabelPieces | undefined {
  const match = text ? finder(text).exec(label) : null;
  if (!match) return undefined;
  const end = match.index + match[0].length;
  return [label.slice(0, match.index), match[0], label.slice(end)];
}

export function labelFilter(text: string): (option: { label?: string | null }) => boolean {
  const expression = finder(text);
  return ({ label }) => expression.test(label ?? '');
}
