import { beforeEach, expect, test, vi } from 'vitest';
import { catchSecondTaps } from './second-tap';

catchSecondTaps(document);
beforeEach(() => {
  vi.useFakeTimers();
  return () => {
    vi.useRealTimers();
    document.body.replaceChildren();
  };
});

/** Taps in the overlay, which goes from 100 to 300 ms after that; then looks at the place that was tapped. */
function isCovered(tag: string, after: number, { by = 'button', typed = false } = {}): boolean {
  document.body.innerHTML = `<${tag}><ion-backdrop></ion-backdrop><button></button></${tag}>`;
  const overlay = document.querySelector(tag)!;
  const name = tag.replace(/-(.)/g, (_, letter: string) => letter.toUpperCase());
  document
    .querySelector(by)!
    .dispatchEvent(new MouseEvent('click', { bubbles: true, detail: 1, clientX: 50, clientY: 60 }));
  setTimeout(() => overlay.dispatchEvent(new Event(`${name}WillDismiss`, { bubbles: true })), 100);
  setTimeout(() => overlay.dispatchEvent(new Event(`${name}DidDismiss`, { bubbles: true })), 300);
  if (typed) setTimeout(() => document.body.dispatchEvent(new Event('input', { bubbles: true })), after - 1);
  vi.advanceTimersByTime(after);
  return document.querySelector<HTMLElement>('.tapped-place')?.style.translate === '50px 60px';
}

test.each([
  ['ion-alert', 150, {}, true],
  ['ion-modal', 380, {}, true],
  ['orvo-modal', 490, {}, true],
  ['ion-modal', 510, {}, false],
  ['ion-modal', 380, { typed: true }, false],
  ['ion-modal', 250, { by: 'ion-backdrop' }, true],
  ['ion-modal', 310, { by: 'ion-backdrop' }, false],
] as const)(
  'a button of %s was tapped: %i ms later, %o, a second tap is kept from what lies beneath: %o',
  (...given) => {
    const [tag, after, how, expected] = given;
    expect(isCovered(tag, after, how)).toBe(expected);
  },
);

test('what opens over the tapped place takes no second tap until it can be seen', () => {
  document.body.innerHTML = '<button></button><orvo-dialog></orvo-dialog>';
  const say = (what: string) =>
    document.querySelector('orvo-dialog')!.dispatchEvent(new Event(`orvoDialog${what}`, { bubbles: true }));
  const click = (detail: number) =>
    document.querySelector('button')!.dispatchEvent(new MouseEvent('click', { bubbles: true, detail, clientX: 7 }));
  const place = () => document.querySelector<HTMLElement>('.tapped-place')?.style.translate;
  click(1);
  expect(place()).toBeUndefined();
  say('WillPresent');
  vi.advanceTimersByTime(400);
  say('DidPresent');
  vi.advanceTimersByTime(190);
  expect(place()).toBe('7px 0px');
  vi.advanceTimersByTime(20);
  expect(place()).toBeUndefined();
  click(0); // by a key
  say('WillPresent');
  expect(place()).toBeUndefined();
});
