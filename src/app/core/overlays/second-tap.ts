/** Longer than a double tap takes, shorter than it takes to see what came and to mean it. */
const PAUSE = 300;
const REACH = 24;

/**
 * An alert goes at the first tap on its button. The second one of a double tap would reach whatever lies beneath, or the
 * next alert.
 */
export function catchSecondTaps(document: Document): void {
  let answer: { readonly alert: Element; readonly at: number; readonly x: number; readonly y: number } | undefined;
  document.addEventListener(
    'click',
    (tap) => {
      const { timeStamp: at, clientX: x, clientY: y } = tap;
      const alert = tap.target instanceof Element ? tap.target.closest('ion-alert') : null;
      // keys click without a place
      const isSecond =
        answer !== undefined &&
        answer.alert !== alert &&
        tap.detail > 0 &&
        at - answer.at < PAUSE &&
        Math.hypot(x - answer.x, y - answer.y) < REACH;
      if (isSecond) {
        tap.preventDefault();
        tap.stopImmediatePropagation();
      } else answer = alert ? { alert, at, x, y } : undefined;
    },
    true,
  );
}
