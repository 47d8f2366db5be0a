/*
 * Places the menu with inline styles first and then returns the fade that shows it, so the
 * position is settled before the animation plays. Without a target or content, only the fade
 * remains.
 */
import {
  type AnimationConstructor,
  type AnimationOptions,
  type OverlayAnimation,
  fadeParts,
} from '../../foundation/overlay-animation';
import { frameOf } from '../../foundation/popover-placement';

const margin = 16;
const px = (value: number) => `${value}px`;

function placeBelow(content: HTMLElement, target: Element): void {
  const { style } = content;
  const { top, bottom, left, width } = frameOf(target).getBoundingClientRect();
  Object.assign(style, {
    position: 'fixed',
    top: px(target.localName === 'orvo-button' ? bottom - 4 : bottom),
    left: px(left),
    minWidth: px(width),
    transformOrigin: 'top left',
    overflowY: 'hidden',
  });
  // Measured after the styles above, since the minimum width can change the size of the box.
  const box = content.getBoundingClientRect();
  // With left 700, a box of 320 and a window of 1000, 700 + 320 + 9 exceeds 1000, so the menu is
  // held by the right edge instead.
  if (left > 8 && left + box.width + 9 > innerWidth) {
    Object.assign(style, { left: '', right: '1rem', transformOrigin: 'top right' });
  }
  // A field from 560 to 600 and a menu of 250 in a window of 800 leave -66, so the menu moves up
  // to 534.
  const room = innerHeight - bottom - box.height - margin;
  if (room > 0) return;
  // If that shift would end below the field's top, the menu starts at the field's top. A menu
  // nearly as high as the window, or higher, is fitted between margins of 1rem.
  if (bottom + room > top) style.top = px(top);
  else if (innerHeight - box.height < margin) Object.assign(style, { top: '1rem', height: 'calc(100% - 2rem)' });
  else style.top = px(bottom + room);
}

/** On a wide window the menu hangs below its field, or as far up as it takes to be seen whole. */
export function dateRangeMenuEnterAnimation(
  Animation: AnimationConstructor,
  root: HTMLElement | ShadowRoot,
  { targetSource }: AnimationOptions,
): OverlayAnimation {
  const content = root.querySelector<HTMLElement>('.popover-content');
  if (content && targetSource) placeBelow(content, targetSource);
  return fadeParts(Animation, root, [
    ['orvo-backdrop', 0.01, 0.32],
    ['.popover-viewport', 0.01, 1],
    ['.popover-wrapper', 1, 1],
  ])
    .easing('cubic-bezier(0.36,0.66,0.04,1)')
    .duration(300)
    .afterAddClass('orvo-overlay-presented');
}
