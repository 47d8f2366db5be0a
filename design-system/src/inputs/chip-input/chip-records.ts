/*
 * Defines the data of a chip and of the choices it is made from, and turns choices into menu
 * entries that match what was typed. A search works on a copy of the options, sorts it, filters it
 * and maps what is left.
 */
import type { MenuOption } from '../../foundation/menu-option';

export interface ChipRecord {
  id: string;
  label: string;
  value?: string;
  /** Only `false` keeps the chip from being taken away. */
  isDismissible?: boolean;
  disabled?: boolean;
  selected?: boolean;
  error?: boolean;
  icon?: string;
  avatarProps?: { src?: string | null; initials?: string | null; color?: string };
  avatarSrc?: string;
  dismissAriaLabel?: string;
  dismissAttribute?: string;
  isDraggable?: boolean;
  nonActionable?: boolean;
  onClick?: (event: Event) => void;
}

/** A choice has the fields of the chip that it becomes. */
export interface ChipOption extends ChipRecord {
  hidden?: boolean;
}

/**
 * Compares character codes, so "Zoo" sorts before "apple"; equal labels give 0.
 */
const byCharacterCode = (a: ChipOption, b: ChipOption) => (a.label < b.label ? -1 : Number(a.label > b.label));

/**
 * `more` is spread last, so its fields override those taken from the option.
 */
export const suggestion = (option: ChipOption, more: Partial<MenuOption> = {}): MenuOption => ({
  label: option.label,
  value: option.value ?? option.id,
  id: option.id,
  trackBy: option.id,
  disabled: option.disabled,
  hidden: option.hidden,
  icon: option.icon,
  avatarSrc: option.avatarSrc,
  ...more,
});

/**
 * The copy keeps `sort` from reordering the caller's array.
 */
export const suggestionsFor = (options: readonly ChipOption[], typed: string, inputId: string): MenuOption[] =>
  [...options]
    .sort(byCharacterCode)
    .filter(({ label }) => label.toLowerCase().includes(typed.toLowerCase()))
    .map((option) => suggestion(option, { highlight: typed.toLowerCase(), inputId }));
