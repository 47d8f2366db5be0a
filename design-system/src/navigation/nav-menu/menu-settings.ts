import type { MenuOption } from '../../foundation/menu-option';
import { text } from '../../foundation/translation';

export interface MenuSettings {
  expandAll: boolean;
  compact: boolean;
  hoverTabs: boolean;
  alphabeticalSorting: boolean;
}

export interface SettingChoice {
  type: 'item' | 'sort' | 'layout' | 'hover';
  value: boolean;
}

interface Now {
  compactMode: boolean;
  hoverTabs: boolean;
  alphabeticalSorting: boolean;
}

const names = {
  item: [
    ['EXPAND_NAVIGATION', 'Expand All'],
    ['COLLAPSE_NAVIGATION', 'Collapse All'],
  ],
  sort: [
    ['ALPHABETICAL_SORTING', 'Alphabetical Sorting'],
    ['DEFAULT_SORTING', 'Default Sorting'],
  ],
  layout: [
    ['STANDARD_VIEW_NAVIGATION', 'Standard View'],
    ['COMPACT_VIEW_NAVIGATION', 'Compact View'],
  ],
  hover: [
    ['HOVER_ON_NAVIGATION', 'Hover Tabs On'],
    ['HOVER_OFF_NAVIGATION', 'Hover Tabs Off'],
  ],
} as const;

/** The choices in the menu's own menu. A mark stands at what holds now. */
export function settingChoices(now: Now, sorting: boolean, hasTabs: boolean): MenuOption[] {
  const pair = (type: SettingChoice['type'], current?: boolean): MenuOption[] =>
    names[type].map(([key, fallback], place) => {
      const value = type === 'layout' ? place === 1 : place === 0;
      return {
        value: { type, value } satisfies SettingChoice,
        label: text(`NAVIGATION.${key}.message`, fallback),
        icon: current === value ? 'checkmark' : undefined,
        divider: place === 0 && type !== 'item',
      };
    });
  return [
    ...pair('item'),
    ...(sorting ? pair('sort', now.alphabeticalSorting) : []),
    ...pair('layout', now.compactMode),
    ...(hasTabs ? pair('hover', now.hoverTabs) : []),
  ];
}
