/**
 * Works out where a tooltip goes and writes its place to CSS properties on the content, in
 * viewport coordinates. The horizontal place is settled first: without room at either side the
 * whole placing starts over below the target, and the width decides how the text wraps and so how
 * high it is.
 */
export type TooltipPosition = 'top' | 'bottom' | 'left' | 'right';

/** Distance between target and tooltip, bridged by an invisible strip so that a pointer can cross it. */
let gapText = '0';

interface Placing {
  content: HTMLElement;
  target: Element;
  gap: number;
}

const set = (content: HTMLElement, side: 'top' | 'left', value: number) =>
  content.style.setProperty(`--orvo-tooltip-pos-${side}`, value ? `${value}px` : '0');

function vertical({ content, target, gap }: Placing, position: TooltipPosition): number {
  const { height } = content.getBoundingClientRect();
  const box = target.getBoundingClientRect();
  const above = box.top - height - gap;
  const below = box.bottom + gap;
  if (position === 'left' || position === 'right') {
    // Centred on the target, else lined up with its top or bottom edge: a target from 10 to 30 and
    // a height of 60 give -10, so the tooltip starts at 10.
    const centred = box.top + box.height / 2 - height / 2;
    if (centred < 0) return box.top;
    return centred + height > innerHeight ? box.bottom - height : centred;
  }
  const fitsBelow = below + height < innerHeight;
  // The asked side gives way only when it lacks room and the other has it; with room on neither it
  // is kept.
  const onTop = position === 'top' ? above >= 0 || !fitsBelow : !(below + height <= innerHeight) && above > 0;
  gapText = onTop ? `0 0 -${gap}px 0` : `-${gap}px 0 0 0`;
  return onTop ? above : below;
}

function horizontal({ content, target, gap }: Placing, position: TooltipPosition): number {
  const { width } = content.getBoundingClientRect();
  const box = target.getBoundingClientRect();
  if (position === 'left') return box.left - width - gap;
  if (position === 'right') return box.right + gap;
  return box.left + box.width / 2 - width / 2;
}

/** Puts the content beside its target, or where there is room for it. Returns the position that was kept. */
export function placeTooltip(placing: Placing, position: TooltipPosition): TooltipPosition {
  const { content, target } = placing;
  const beside = position === 'left' || position === 'right';
  set(content, 'top', 0);
  set(content, 'left', 0);
  // Moving by this much lines up one edge with the target's. A target at 10, 40 wide, under a
  // tooltip of 100 gives a left of -20; adding 30 makes it 10.
  const overlap = () => (content.getBoundingClientRect().width - target.getBoundingClientRect().width) / 2;
  const passesRight = (left: number) => left + content.getBoundingClientRect().width > innerWidth;

  let left = horizontal(placing, position);
  if (left < 0) {
    left = beside ? horizontal(placing, 'right') : left + overlap();
    // Ends after one more round, since bottom never reaches the branches that start over.
    if (beside && passesRight(left)) return placeTooltip(placing, 'bottom');
  } else if (passesRight(left)) {
    if (beside) {
      set(content, 'left', horizontal(placing, 'left'));
      left = horizontal(placing, 'left'); // the text may wrap differently there
      if (left < 0) return placeTooltip(placing, 'bottom');
    } else {
      left -= overlap();
    }
  }
  const room = innerWidth - content.getBoundingClientRect().width;
  // A tooltip wider than the viewport makes room negative; the outer Math.max then keeps its left
  // edge at 0.
  set(content, 'left', Math.max(0, Math.min(left, room)));
  set(content, 'top', vertical(placing, position));
  content.style.setProperty('--orvo-tooltip-gap', gapText);
  return position;
}
