import { Breakpoint } from '../../ui-kit/responsive/responsive.service';

/** How many tiles stand side by side. */
export const SHORTCUT_COLUMNS: Readonly<Record<Breakpoint, number>> = { xs: 3, s: 4, m: 4, l: 5, xl: 6 };
const ROWS = 2;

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
