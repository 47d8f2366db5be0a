import { afterEach, expect, test } from 'vitest';
import { catchSecondTaps } from './second-tap';

catchSecondTaps(document);
afterEach(() => document.body.replaceChildren());

let lastStart = 0;
const at = <E extends Event>(time: number, event: E): E => Object.defineProperty(event, 'timeStamp', { value: time });

/** Taps on the button in the overlay, which goes from 100 to 300 ms after that; then on what lies beneath. */
function reachesBeneath(tag: string, secondTap: number, { x = 50, selector = 'button' } = {}): boolean {
  document.body.innerHTML = `<${tag}><ion-backdrop></ion-backdrop><button></button></${tag}><main></main>`;
  const [overlay, beneath] = [document.querySelector(tag)!, document.querySelector('main')!];
  const tap = (target: Element, time: number, clientX = 50) =>
    target.dispatchEvent(
      at(time, new MouseEvent('click', { bubbles: true, cancelable: true, detail: 1, clientX, clientY: 50 })),
    );
  const start = (lastStart += 10_000);
  const name = tag.replace(/-(.)/g, (_, letter: string) => letter.toUpperCase());
  const end = (phase: string, time: number) =>
    time < secondTap && overlay.dispatchEvent(at(start + time, new Event(`${name}${phase}Dismiss`, { bubbles: true })));
  tap(document.querySelector(selector)!, start);
  end('Will', 100);
  end('Did', 300);
  return tap(beneath, start + secondTap, x);
}

test.each([
  ['ion-alert', 50, {}, false],
  ['ion-modal', 250, {}, false],
  ['ion-modal', 380, {}, false],
  ['orvo-modal', 590, {}, false],
  ['ion-modal', 610, {}, true],
  ['ion-modal', 380, { x: 90 }, true],
  ['ion-modal', 380, { selector: 'ion-backdrop' }, true],
] as const)('on a button of %s, and again after %i ms %o: reaches what lies beneath: %o', (tag, time, how, reaches) => {
  expect(reachesBeneath(tag, time, how)).toBe(reaches);
});
