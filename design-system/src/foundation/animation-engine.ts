import { createAnimation } from '@ionic/core/components';
import type { AnimationConstructor } from './overlay-animation';

/** The engine makes its animations by a function; builders of animations write `new`. */
export const Animation = function () {
  return createAnimation();
} as unknown as AnimationConstructor;
