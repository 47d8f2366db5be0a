/*
 * Exercises the small helpers that the elements share, mostly as pure calls with fixed inputs and
 * results. The tests for focus, background colour, height and popover placement need a real
 * browser, since they depend on computed styles, layout and key presses. Each of those writes its
 * own markup into the body and so replaces what the test before it left there.
 */
import { expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { getEffectiveBackgroundColor, isDarkColor, resetBackgroundColorCache } from './background-color';
import { colorClassMap, cssClassMap } from './class-maps';
import { toFileSizeUnit } from './file-size';
import { getFirstAndLastFocusable, wrapFocusOnTab } from './focus';
import { collapseHeight, expandHeight, heightTransitionDuration } from './height-transition';
import { mergeHostAttributes } from './host-attributes';
import { createDesignSystemLogger } from './logger';
import { paletteTokens, resolvePaletteColor } from './palette';
import { adjustTreePopoverHeight } from './popover-placement';

test('class maps take what pages hand in', () => {
  expect(colorClassMap('')).toBeUndefined();
  // One colour gives two classes, the general one and the one that carries its name; an empty
  // colour gives no map at all.
  expect(colorClassMap('brand')).toEqual({ 'orvo-color': true, 'orvo-color-brand': true });
  expect(cssClassMap('  wide   tall ')).toEqual({ wide: true, tall: true });
  // Null and blank entries vanish instead of becoming a class with an empty name, which a class
  // list would reject.
  expect(cssClassMap(['wide', null, ' '])).toEqual({ wide: true });
});

test('the logger names itself and keeps debug lines back', () => {
  const log = vi.spyOn(console, 'log').mockImplementation(() => undefined);
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => undefined);
  createDesignSystemLogger().warn('a');
  createDesignSystemLogger('img').warn('b', 1);
  createDesignSystemLogger('img').debug('c', { d: 1 });
  // The logger made without a name falls back to its default prefix. Further arguments reach the
  // console as separate values, so 1 stays a number.
  expect(warn.mock.calls).toEqual([['[Zelt] a'], ['[img] b', 1]]);
  expect(log).not.toHaveBeenCalled();
  vi.restoreAllMocks();
});

test('host attributes win over the defaults and leave the host when asked', () => {
  const host = document.createElement('div');
  host.setAttribute('aria-label', 'Pay');
  // The null default marks a name to look up, and the host's "Pay" replaces it. Without options
  // the camel-case copy is made too; "role" has no hyphen, so both of its names are the same key.
  expect(mergeHostAttributes({ 'aria-label': null, role: 'button' }, host)).toEqual({
    'aria-label': 'Pay',
    ariaLabel: 'Pay',
    role: 'button',
  });
  // Passing options replaces the default object as a whole, so camelCaseAttrs is unset here and
  // ariaLabel is missing from the result.
  expect(mergeHostAttributes({ 'aria-label': null }, host, { removeFromElement: true })).toEqual({
    'aria-label': 'Pay',
  });
  expect(host.hasAttribute('aria-label')).toBe(false);
});

test('Tab stays between the first and the last element that it can reach', async () => {
  // The disabled button and the one with tabindex -1 stand at the two edges, so taking simply the
  // first and last child would fail. The button outside is where Tab would go from "c" if nothing
  // wrapped it.
  document.body.innerHTML =
    '<div id="box"><button disabled>off</button><button id="a">a</button><input id="b"><a href="#" id="c">c</a>' +
    '<button tabindex="-1">skipped</button></div><button id="outside">o</button>';
  const box = document.getElementById('box')!;
  const { first, last } = getFirstAndLastFocusable(box);
  box.addEventListener('keydown', (event) => void wrapFocusOnTab(event, first, last, event.shiftKey));
  const focused = () => document.activeElement?.id;
  first!.focus();
  // Focus is on "a", the first element, so going backwards has to land on "c", the last.
  await userEvent.keyboard('{Shift>}{Tab}{/Shift}');
  await expect.poll(focused).toBe('c');
  await userEvent.keyboard('{Tab}');
  await expect.poll(focused).toBe('a');
  // From "a" there is nothing to wrap: the browser's own step to "b" must still happen.
  await userEvent.keyboard('{Tab}');
  await expect.poll(focused).toBe('b');
});

test('the colour behind an element is that of its nearest painted ancestor, remembered for a second', () => {
  document.body.innerHTML = '<div id="card" style="background: #005151"><p><b>x</b></p></div><i>y</i>';
  resetBackgroundColorCache();
  const inner = document.querySelector('b')!;
  // Neither the b nor the p has a background, so the search climbs to the card. Hex 51 is 81,
  // hence green 81.
  expect(getEffectiveBackgroundColor(inner)).toMatchObject({ color: 'rgb(0, 81, 81)', green: 81, alpha: 1 });
  document.getElementById('card')!.style.background = 'white';
  // The card is white by now, yet the remembered answer still holds. Only the reset below makes
  // the next call read the styles again.
  expect(getEffectiveBackgroundColor(inner).green).toBe(81);
  resetBackgroundColorCache();
  expect(getEffectiveBackgroundColor(inner).green).toBe(255);
});

test.each([
  ['#005151', true],
  ['rgb(1, 118, 178)', true],
  ['#F5F4F2', false],
  ['rgba(255, 255, 255, 1)', false],
])('%s is dark: %s', (color, dark) => {
  expect(isDarkColor(color)).toBe(dark);
});

test('colour names become the tokens that branding can change; CSS colours pass through', () => {
  const root = getComputedStyle(document.documentElement);
  for (const [token, color] of Object.entries(paletteTokens)) {
    // The token's name stands on both sides so that a failure shows which token differs from the
    // style sheet.
    expect(`${token} ${root.getPropertyValue(token).trim()}`).toBe(`${token} ${color}`);
  }
  // The palette colour is the fallback within var(), so the name still gives a colour where the
  // token isn't defined.
  expect(resolvePaletteColor('brand')).toBe('var(--orvo_sys_color_brand, #005151)');
  expect(resolvePaletteColor('action')).toContain('action_enabled');
  expect(resolvePaletteColor('blue')).toContain('cvd_blue');
  expect(resolvePaletteColor('rebeccapurple')).toBe('rebeccapurple');
  expect(resolvePaletteColor('')).toBeUndefined();
});

// The unit changes at exactly 1000 and the value isn't rounded: 999,999 bytes remain 999.999 kb
// rather than becoming 1 of the next unit. Zero has a unit of its own.
test.each([
  [1500, 1.5, 'kb'],
  [999, 999, 'byte'],
  [999_999, 999.999, 'kb'],
  [1000, 1, 'kb'],
  [0, 0, 'bit'],
])('%i bytes are %d %s', (bytes, value, unit) => {
  expect(toFileSizeUnit(bytes)).toEqual({ value, unit });
});

test('collapsing and expanding end, also where nothing can move', async () => {
  // For 100 px the steps are 100 / 36 = 2.78 and their fourth root is 1.29, so 10 * (4 + 19.4 +
  // 0.56) rounds to 239.
  expect([0, 36, 100, 360, 1000].map(heightTransitionDuration)).toEqual([0, 192, 239, 327, 440]);
  document.body.innerHTML =
    '<div id="a" style="overflow: hidden"><p style="height: 90px; margin: 0">x</p></div><div id="b"></div>';
  // Box "b" is empty and has no height to change, so no transition can report an end; both
  // callbacks must come all the same, or the awaits below would hang.
  for (const id of ['a', 'b']) {
    const box = document.getElementById(id)!;
    await new Promise<void>((done) => collapseHeight(box, done));
    expect(box.style.display).toBe('none');
    await new Promise<void>((done) => expandHeight(box, true, done));
    // Apart from the overflow that the markup itself set, no inline style may remain, or the panel
    // couldn't follow its content later.
    expect(box.getAttribute('style')?.replace('overflow: hidden;', '').trim()).toBe('');
  }
});

test('a panel that is turned back halfway stays open, and its closing never ends', async () => {
  document.body.innerHTML = '<div style="overflow: hidden"><p style="height: 90px; margin: 0">x</p></div>';
  const box = document.querySelector('div')!;
  const closed = vi.fn();
  collapseHeight(box, closed);
  // Closing 90 px takes 234 ms, so after 80 ms the panel is still on its way.
  await new Promise((done) => setTimeout(done, 80));
  await new Promise<void>((done) => expandHeight(box, true, done));
  // Waits longer than the whole closing would have taken, so that a late callback from it would be
  // counted.
  await new Promise((done) => setTimeout(done, 300));
  expect([box.offsetHeight, closed.mock.calls.length]).toEqual([90, 0]);
});

test('a tree popover is as high as its rows and stays inside the window', () => {
  const rows = (count: number) => '<orvo-tree-item></orvo-tree-item>'.repeat(count);
  document.body.innerHTML = `<button style="position: fixed; top: 700px; height: 40px">t</button>
    <div id="p"><div class="popover-content" style="position: fixed; top: 700px"><orvo-searchbar></orvo-searchbar><orvo-tree>${rows(3)}</orvo-tree></div></div>`;
  const content = document.querySelector<HTMLElement>('.popover-content')!;
  adjustTreePopoverHeight(document.getElementById('p')!, document.querySelector('button')!);
  // Three rows make 3 + 52 + 16 + 132 = 203 px.
  expect(content.style.height).toBe(`${3 + 52 + 16 + 3 * 44}px`);
  // Left at 700 px, the panel would end at 903 px, so in a window lower than 919 px it has to move
  // up to keep the 16 px margin.
  expect(content.getBoundingClientRect().bottom).toBeLessThanOrEqual(innerHeight - 16);
});
