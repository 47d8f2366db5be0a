import { computePosition, flip, shift } from '@floating-ui/dom';
import { type AnimationBuilder, fadeParts } from '../../foundation/overlay-animation';

/** A sub-menu opens beside its row, or over the menu where a phone has no room beside it. */
export const subMenuEnterAnimation: AnimationBuilder = async (Animation, root, { targetSource }) => {
  const content = root.querySelector<HTMLElement>('.popover-content');
  if (content && targetSource) {
    const { x, y } = await computePosition(targetSource, content, {
      placement: 'right-start',
      strategy: 'fixed',
      middleware: [
        flip({ padding: 8, fallbackPlacements: ['left-start', 'bottom-end', 'top-end'] }),
        shift({ padding: 8, crossAxis: true }),
      ],
    });
    Object.assign(content.style, { left: `${Math.round(x)}px`, top: `${Math.round(y)}px` });
  }
  return fadeParts(Animation, root, [['.popover-wrapper', 0.01, 1]])
    .easing('ease-out')
    .duration(150);
};
