export interface ToolbarButton {
  id?: string;
  /** Without it the button shows its icon alone. */
  label?: string;
  /** Names a button without a label. */
  tooltip?: string;
  /** Name of its entry in the menu of what doesn't fit. */
  ariaLabel?: string;
  icon?: string;
  iconOnly?: boolean;
  emphasis?: 'high' | 'mid' | 'low';
  disabled?: boolean;
  /** Only ever in the menu of what doesn't fit. */
  hidden?: boolean;
  /** A line before the button */
  hasDivider?: boolean;
  /** Each press turns it on or off. */
  selectable?: boolean;
  /** Id of the menu or popover that it opens. */
  opens?: string;
  clickHandler?: (event?: Event) => void;
  value?: unknown;
}

/** Taken by the button behind which the rest is found. */
const overflowButtonWidth = 44;
const spare = 32;

/** How much of a toolbar its buttons may take. */
export const roomFor = (barWidth: number, otherSide: number): number =>
  barWidth - overflowButtonWidth - spare - otherSide;

/** How many buttons fit, from the start. */
export function countThatFits(widths: readonly number[], room: number): number {
  let used = 0;
  const tooMuch = widths.findIndex((width) => (used += width) > room);
  return tooMuch < 0 ? widths.length : tooMuch;
}
