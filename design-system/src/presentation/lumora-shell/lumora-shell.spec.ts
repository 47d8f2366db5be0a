/*
 * Tests how the shell spreads language and colours to the elements inside it, and how the skip
 * link acts. Each test mounts a shell or link, changes a property and polls what the inner
 * elements show, since texts are loaded and drawn later. Language and theme reach beyond the
 * mounted element, so the tests have to clean up what would leak into the next one.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { mount } from '../../../test/mount';

afterEach(() => {
  vi.restoreAllMocks();
  // The colours live in a style element in the document head, which outlasts the mounted shell.
  document.getElementById('lumora-theming')?.remove();
});

/**
 * Custom properties can come back with white space around the value, hence the trim.
 */
const rootValue = (name: string) => getComputedStyle(document.documentElement).getPropertyValue(name).trim();

test('a new language reaches the texts that are on the screen', async () => {
  const shell = await mount(
    'orvo-lumora-shell',
    '<orvo-lumora-shell language="en-US"><orvo-skip-to-main></orvo-skip-to-main></orvo-lumora-shell>',
  );
  const button = () => shell.querySelector('orvo-skip-to-main')!.shadowRoot!.querySelector('orvo-button');
  await expect.poll(() => button()?.textContent).toBe('Skip to main content');
  shell.language = 'fr-CA';
  await expect.poll(() => button()?.textContent).toBe('Passer au contenu principal');
  await expect
    .poll(() => button()?.shadowRoot?.querySelector('button')?.getAttribute('aria-label'))
    .toBe('Passer au contenu principal');
  shell.language = 'en-US';
  await expect.poll(() => button()?.textContent).toBe('Skip to main content');
});

// The first number is how long the line is cut, the second how long the texts may take to arrive
// once it is back, both in milliseconds of faked time.
test.each([
  ['a moment', 3000, 2000],
  ['long', 20_000, 25_000],
])('texts that a line cut for %s held back come when it is mended', async (_, cut, wait) => {
  const shell = await mount(
    'orvo-lumora-shell',
    '<orvo-lumora-shell><orvo-skip-to-main></orvo-skip-to-main></orvo-lumora-shell>',
  );
  const button = () => shell.querySelector('orvo-skip-to-main')!.shadowRoot!.querySelector('orvo-button');
  // Faked only after mounting, and only these two functions, so that promises and animation frames
  // still run by themselves.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  const fetched = vi.spyOn(window, 'fetch').mockRejectedValue(new TypeError('offline'));
  // Set while fetch already fails, so that the first attempt to load the French texts is lost.
  shell.language = 'fr-CA';
  await vi.advanceTimersByTimeAsync(cut);
  fetched.mockRestore();
  await vi.advanceTimersByTimeAsync(wait);
  vi.useRealTimers();
  await expect.poll(() => button()?.textContent).toBe('Passer au contenu principal');
  // useLanguage is given no shell, so the language could outlive this one; English is put back for
  // the tests that follow.
  shell.language = 'en-US';
  await expect.poll(() => button()?.textContent).toBe('Skip to main content');
});

test('the company’s colours reach every element; as text they stay readable', async () => {
  const shell = await mount('orvo-lumora-shell', '<orvo-lumora-shell></orvo-lumora-shell>');
  expect(rootValue('--orvo_sys_color_brand')).toBe('#005151');
  shell.theme = { brand: { background: '#ffd100', contrast: '#000000' } };
  await expect.poll(() => rootValue('--orvo_sys_color_brand')).toBe('#ffd100');
  expect(rootValue('--orvo_sys_color_brand_contrast')).toBe('#000000');
  // The first run of digits is taken as the red channel, as in rgb() notation. The yellow above
  // has ff, or 255, there, so less than 160 means that it was darkened.
  const [red] = rootValue('--orvo_sys_color_brand_onLight').match(/\d+/)!;
  expect(Number(red)).toBeLessThan(160);
  // CSS.supports refuses this as a colour, so the declaration is left out. Pasted in as it stands,
  // it would end the :root rule and hide the body.
  shell.theme = { brand: { background: 'red; } body { display: none', contrast: undefined } };
  await expect.poll(() => rootValue('--orvo_sys_color_brand')).toBe('#005151');
  expect(getComputedStyle(document.body).display).toBe('block');
});

test('buttons that stand on the company’s colour are drawn again in the new one', async () => {
  const shell = await mount(
    'orvo-lumora-shell',
    '<orvo-lumora-shell><orvo-nav-header heading="Pay" show-back-button></orvo-nav-header></orvo-lumora-shell>',
  );
  const back = () => shell.querySelector('.nav-back-button')!.classList;
  await expect.poll(() => back().contains('orvo-on-dark')).toBe(true);
  shell.theme = { brand: { background: '#ffd100', contrast: '#000000' } };
  await expect.poll(() => back().contains('orvo-on-bright')).toBe(true);
  expect(back().contains('orvo-on-dark')).toBe(false);
});

test('the skip link follows its address on this page, or calls back', async () => {
  const skip = await mount('orvo-skip-to-main', '<orvo-skip-to-main href="#main"></orvo-skip-to-main>');
  const callback = vi.fn();
  const clicked = vi.fn();
  skip.skipToMainCallback = callback;
  skip.addEventListener('skipToMainClicked', clicked);
  const path = location.pathname;
  skip.shadowRoot!.querySelector('orvo-button')!.focus();
  await userEvent.keyboard('{Enter}');
  expect([location.pathname, location.hash, callback.mock.calls.length]).toEqual([path, '#main', 0]);
  // Takes the hash off again without loading the page; the focus stays on the button for the
  // second Enter.
  history.replaceState(null, '', path + location.search);
  skip.href = undefined;
  await userEvent.keyboard('{Enter}');
  // The callback runs only for the press without an address, the event for both.
  expect([callback.mock.calls.length, clicked.mock.calls.length]).toEqual([1, 2]);
});
