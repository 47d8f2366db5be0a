import { Breakpoint } from '../../ui-kit/responsive/responsive.service';

const SHORTCUT_COLUMNS: Readonly<Record<Breakpoint, number>> = { xs: 3, s: 4, m: 4, l: 5, xl: 5 };
const ROWS = 3;

/** How many tiles stand side by side. One or two of them share a phone's width between them. */
export function columnsFor(tileCount: number, width: Breakpoint): number {
  return width === 'xs' && tileCount <= 2 ? 2 : SHORTCUT_COLUMNS[width];
}

/** Cuts the tiles into pages that the user swipes through. */
export function tilePages<T>(tiles: readonly T[], columns: number): readonly (readonly T[])[] {
  const size = columns * ROWS;
  return Array.from({ length: Math.ceil(tiles.length / size) }, (_, page) =>
    tiles.slice(page * size, (page + 1) * size),
  );
}

/** The key of the greeting for an hour of the day. */
export function greetingAt(hour: number): string {
  if (hour >= 4 && hour < 12) return 'mobile.home.goodMorning';
  return hour >= 12 && hour < 18 ? 'mobile.home.goodAfternoon' : 'mobile.home.goodEvening';
}
