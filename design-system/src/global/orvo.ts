import { applyFocusVisible } from '../inputs/focus-visible/focus-visible';

/** Runs once, when the elements are registered with the browser. */
export default function start(): void {
  applyFocusVisible(document, true);
}
