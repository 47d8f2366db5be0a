import { type AnimationBuilder, fadeParts } from '../../foundation/overlay-animation';

export const dialogEnterAnimation: AnimationBuilder = (Animation, root) =>
  fadeParts(Animation, root, [
    ['orvo-backdrop', 0.01, 0.32],
    ['.dialog-wrapper', 0.01, 1],
  ])
    .easing('ease-out')
    .duration(200);

export const dialogLeaveAnimation: AnimationBuilder = (Animation, root) =>
  fadeParts(Animation, root, [
    ['orvo-backdrop', 0.32, 0],
    ['.dialog-wrapper', 0.99, 0],
  ])
    .easing('ease-in')
    .duration(150)
    .afterRemoveClass('orvo-overlay-presented');
