/*
 * Fades the backdrop and the modal's box together, in and out; OrvoModal hands these builders on
 * as its default animations.
 */
import { type AnimationBuilder, fadeParts } from '../../foundation/overlay-animation';

export const modalEnterAnimation: AnimationBuilder = (Animation, root) =>
  fadeParts(Animation, root, [
    ['orvo-backdrop', 0.01, 0.32],
    ['.modal-wrapper', 0.01, 1],
  ])
    .easing('cubic-bezier(0.36,0.66,0.04,1)')
    .duration(280)
    .beforeAddClass('show-modal')
    .afterAddClass('orvo-overlay-presented');

/**
 * The backdrop starts from 0.32, where the enter animation ended, so it doesn't jump when closing
 * begins.
 */
export const modalLeaveAnimation: AnimationBuilder = (Animation, root) =>
  fadeParts(Animation, root, [
    ['orvo-backdrop', 0.32, 0],
    ['.modal-wrapper', 0.99, 0],
  ])
    .easing('cubic-bezier(0.47,0,0.745,0.715)')
    .duration(200)
    .afterRemoveClass('orvo-overlay-presented');
