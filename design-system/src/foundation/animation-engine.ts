import { createAnimation } from '@ionic/core/components';

/** The engine makes its animations by a function; who builds an animation writes `new`. */
export const Animation = function () {
  return createAnimation();
};
