/*
 * Drives the tooltip with real pointer and keyboard input in a browser, and with made-up events
 * for touch. A target and its tooltip are put on the page, the test waits until the listeners are
 * attached, and then reads presented or compares the boxes of both. The waits are chosen around
 * the component's delays, so a change of those delays has to be followed here.
 */
import { expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { mount } from '../../../test/mount';

/**
 * The fixed place decides how much room the tooltip finds; the second button gives pointer and
 * focus somewhere else to go.
 */
const withTarget = (style: string, attributes = '') =>
  `<button id="t" style="position: fixed; ${style}">t</button><button id="other" style="position: fixed; bottom: 0; right: 0">o</button>
   <orvo-tooltip for="t" text="Approve all" ${attributes}></orvo-tooltip>`;

const settled = () => new Promise((done) => setTimeout(done, 60)); // the target is looked up a frame later
const content = (tooltip: Element) => tooltip.querySelector('.tooltip-content')!.getBoundingClientRect();
const target = () => document.getElementById('t')!;

test('shows after a rest on the target, stays while the pointer is on it, then goes', async () => {
  const tooltip = await mount('orvo-tooltip', withTarget('top: 200px; left: 150px'));
  await settled();
  await userEvent.hover(target());
  // Less than the 500 ms of rest that are needed, so nothing may show yet.
  await new Promise((done) => setTimeout(done, 300));
  expect(tooltip.presented).toBe(false);
  await expect.poll(() => tooltip.presented).toBe(true);
  // The gap for a pointer is 0.125rem, which makes 2 px at a root font size of 16 px.
  expect(content(tooltip).top).toBeCloseTo(target().getBoundingClientRect().bottom + 2, 0);
  await userEvent.hover(tooltip.querySelector('.tooltip-text')!);
  // Longer than the 100 ms after which the tooltip goes when the pointer is on neither it nor the
  // target.
  await new Promise((done) => setTimeout(done, 200));
  expect(tooltip.presented).toBe(true);
  await userEvent.hover(document.getElementById('other')!);
  await expect.poll(() => tooltip.presented).toBe(false);
});

test('shows for keyboard focus, not for a click; Escape hides it', async () => {
  const tooltip = await mount('orvo-tooltip', withTarget('top: 200px; left: 150px'));
  await settled();
  await userEvent.click(target());
  // The click also brings the pointer onto the target and starts the show timer; 700 ms are enough
  // to see that the press has stopped it.
  await new Promise((done) => setTimeout(done, 700));
  expect(tooltip.presented).toBe(false);
  document.getElementById('other')!.focus();
  // Steps back from the other button to the target, so that the focus comes from the keyboard.
  await userEvent.keyboard('{Shift>}{Tab}{/Shift}');
  await expect.poll(() => tooltip.presented).toBe(true);
  await userEvent.keyboard('{Escape}');
  expect(tooltip.presented).toBe(false);
});

// Each row has the target's place, the position asked for and the side expected. The first two lie
// too close to the edge they ask for, the next two fill the width so that neither side has room,
// and the last has room on the left only.
test.each([
  ['bottom: 4px; left: 150px', 'bottom', 'above'],
  ['top: 4px; left: 150px', 'top', 'below'],
  ['top: 300px; left: 4px; width: 380px', 'right', 'below'],
  ['top: 300px; left: 4px; width: 380px', 'left', 'below'],
  ['top: 300px; right: 4px', 'right', 'left'],
])('a target at %s with position %s has its tooltip %s', async (style, position, side) => {
  const tooltip = await mount('orvo-tooltip', withTarget(style, `position="${position}"`));
  await settled();
  await tooltip.present();
  const [box, tip] = [target().getBoundingClientRect(), content(tooltip)];
  const found =
    tip.bottom <= box.top ? 'above' : tip.top >= box.bottom ? 'below' : tip.right <= box.left ? 'left' : 'right';
  expect(found).toBe(side);
  expect(tip.left).toBeGreaterThanOrEqual(0);
  expect(tip.right).toBeLessThanOrEqual(innerWidth);
});

test('belongs to the target beside it when a page beneath has one with the same id', async () => {
  // Both blocks hold a button with the id t. A search of the whole document would find the one at
  // 100px first, and the tooltip would stand well above the 300 checked below.
  document.body.innerHTML = ['top: 100px', 'top: 300px']
    .map((place) => `<div>${withTarget(`${place}; left: 150px`)}</div>`)
    .join('');
  const [, tooltip] = document.querySelectorAll('orvo-tooltip');
  await tooltip.componentOnReady();
  await settled();
  await tooltip.present();
  expect(content(tooltip).top).toBeGreaterThan(300);
});

test('goes with its target, and stays away while the menu of a button is open', async () => {
  const tooltip = await mount('orvo-tooltip', withTarget('top: 200px; left: 150px'));
  await settled();
  // present looks at this attribute itself, so even a direct call shows nothing.
  target().setAttribute('aria-expanded', 'true');
  await tooltip.present();
  expect(tooltip.presented).toBe(false);
  target().removeAttribute('aria-expanded');
  await tooltip.present();
  target().remove();
  await expect.poll(() => tooltip.presented).toBe(false);
});

test('a short touch taps, a long one reads, a scroll does neither', async () => {
  // Faked before mounting, because the tooltip chooses between touch and pointer listeners when it
  // attaches.
  const media = vi.spyOn(window, 'matchMedia').mockReturnValue({ matches: true } as MediaQueryList);
  const points = vi.spyOn(navigator, 'maxTouchPoints', 'get').mockReturnValue(1);
  const tooltip = await mount(
    'orvo-tooltip',
    withTarget('top: 200px; left: 150px', 'touch-show-delay="80" touch-hide-delay="100"'),
  );
  await settled();
  // Tells whether a listener prevented the default, which on touchend keeps the browser from
  // making a click of the touch. The event has to be cancelable, or preventDefault would do
  // nothing.
  const touch = (name: string) => {
    const event = new Event(name, { bubbles: true, cancelable: true });
    target().dispatchEvent(event);
    return event.defaultPrevented;
  };
  touch('touchstart');
  // Released before the 80 ms are over, so the touch remains a tap.
  expect(touch('touchend')).toBe(false);
  touch('touchstart');
  touch('touchcancel');
  // Text selection is off from touchstart on; a cancelled touch has to give back the earlier
  // setting.
  expect(document.body.style.userSelect).toBe('');
  await new Promise((done) => setTimeout(done, 150));
  expect(tooltip.presented).toBe(false);
  touch('touchstart');
  await expect.poll(() => tooltip.presented).toBe(true);
  expect(touch('touchend')).toBe(true);
  await expect.poll(() => tooltip.presented).toBe(false);
  media.mockRestore();
  points.mockRestore();
});

test('who moves straight on to the next button reads its tooltip soon', async () => {
  const one = (id: string) =>
    `<button id="${id}">${id}</button><orvo-tooltip for="${id}" text="${id}!"></orvo-tooltip>`;
  const first = await mount('orvo-tooltip', one('a') + one('b'));
  const second = document.querySelectorAll('orvo-tooltip')[1];
  await settled();
  await userEvent.hover(document.getElementById('a')!);
  await expect.poll(() => first.presented).toBe(true);
  // Watched only from here, so that the 500 ms the first tooltip waited aren't among the calls.
  const timer = vi.spyOn(window, 'setTimeout');
  await userEvent.hover(document.getElementById('b')!);
  await expect.poll(() => second.presented).toBe(true);
  expect(timer.mock.calls.map(([, delay]) => delay)).not.toContain(500); // as long as the first one took
  timer.mockRestore();
});
