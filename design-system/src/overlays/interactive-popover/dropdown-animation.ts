/*
 * Places a popover beside its trigger and fades it in, and fades it out again on leaving. The
 * enter animation waits for the placement first, so the content doesn't jump while it becomes
 * visible.
 */
import { computePosition, flip, offset, shift, size } from '@floating-ui/dom';
import { type AnimationBuilder, fadeParts } from '../../foundation/overlay-animation';
import { frameOf } from '../../foundation/popover-placement';

const margin = 8;
const gap = 4;

async function placeBelow(trigger: Element, content: HTMLElement, matchWidth: boolean): Promise<void> {
  const { x, y, placement } = await computePosition(trigger, content, {
    placement: 'bottom-start',
    strategy: 'fixed',
    middleware: [
      offset(gap),
      flip({ padding: margin }),
      shift({ padding: margin }),
      size({
        padding: margin,
        // The height limit follows the free space but doesn't fall below 120px: with 300px free it
        // is 300px, with 50px free it is 120px.
        apply: ({ availableHeight, rects }) => {
          content.style.maxHeight = `${Math.max(availableHeight, 120)}px`;
          if (matchWidth) content.style.width = `${rects.reference.width}px`;
        },
      }),
    ],
  });
  // what stands above its trigger grows and shrinks upwards, for instance while the user searches in it
  const isAbove = placement.startsWith('top');
  // Distance from the lower edge of the window: with a height of 800 and the trigger's top at 600
  // it is 800 - 600 + 4 = 204px.
  const bottom = innerHeight - trigger.getBoundingClientRect().top + gap;
  Object.assign(content.style, {
    left: `${Math.round(x)}px`,
    top: isAbove ? 'auto' : `${Math.round(y)}px`,
    bottom: isAbove ? `${Math.round(bottom)}px` : '',
  });
}

/** Places the content under what opened it, or above it when there is more room. */
export const dropdownEnterAnimation: AnimationBuilder = async (Animation, root, { targetSource }) => {
  // Content in full screen isn't found here, so it is faded in without being placed.
  const content = root.querySelector<HTMLElement>('.popover-content:not(.fullscreen-popover)');
  const host = root instanceof ShadowRoot ? root.host : root;
  if (content && targetSource) {
    await placeBelow(frameOf(targetSource), content, host.classList.contains('orvo-match-width'));
  }
  return fadeParts(Animation, root, [['.popover-wrapper', 0.01, 1]])
    .easing('ease-out')
    .duration(150);
};

export const interactivePopoverLeaveAnimation: AnimationBuilder = (Animation, root) =>
  fadeParts(Animation, root, [
    ['orvo-backdrop', 0.32, 0],
    ['.popover-wrapper', 0.99, 0],
    ['.popover-viewport', 0.01, 1],
  ])
    .easing('ease')
    .duration(300)
    .afterRemoveClass('orvo-overlay-presented');
