/**
 * Builds the ordered list of placements a popover may take, starting from the wished one. The
 * union type is derived from the same constant array that is searched at run time, so adding a
 * placement there extends both. Bad input throws instead of yielding a shorter list.
 */
export const POPOVER_PLACEMENTS = [
  'top',
  'right',
  'bottom',
  'left',
  'top-start',
  'top-end',
  'bottom-start',
  'bottom-end',
  'right-start',
  'right-end',
  'left-start',
  'left-end',
] as const;

export type PopoverPlacement = (typeof POPOVER_PLACEMENTS)[number];

const opposites: Partial<Record<string, string>> = {
  top: 'bottom',
  bottom: 'top',
  left: 'right',
  right: 'left',
  start: 'end',
  end: 'start',
};
const sides = ['top', 'right', 'bottom', 'left'];

function buildPlacementList(placements: string[]): PopoverPlacement[] {
  return placements.map((placement) => {
    const known = POPOVER_PLACEMENTS.find((one) => one === placement);
    if (!known) throw new Error('Invalid Placement');
    return known;
  });
}

/** The wished placement first, then its neighbours on the same side, then those on the other. */
export function getFallbackPositions(position: string): PopoverPlacement[] {
  const [side, alignment] = position.split('-');
  if (!sides.includes(side)) throw new Error('Invalid side');
  if (alignment !== undefined && alignment !== 'start' && alignment !== 'end') throw new Error('Invalid alignment');
  // The alignment is kept when the side changes: 'left-end' gives left-end, left, left-start, then
  // right-end, right, right-start. Without an alignment the centred placement leads on each side.
  return buildPlacementList(
    [side, opposites[side]!].flatMap((on) =>
      alignment ? [`${on}-${alignment}`, on, `${on}-${opposites[alignment]}`] : [on, `${on}-start`, `${on}-end`],
    ),
  );
}
