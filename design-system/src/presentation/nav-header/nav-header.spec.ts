/*
 * Covers the header's menu button, its events, its scroll shadow, its title and the colours of its
 * buttons. The tests drive it from outside, through viewport sizes, window events, scrolling and a
 * surrounding shell's theme. Where the expected state may already hold before the change arrives,
 * they wait a fixed time instead of polling, as a poll would pass at once.
 */
import { expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { mount } from '../../../test/mount';
import { isLightColor } from '../../foundation/background-color';

const inNavigation =
  '<orvo-side-nav start-open="false"><orvo-nav-header heading="Team"></orvo-nav-header></orvo-side-nav>';
/**
 * Stands in for the side navigation: the header listens on window and keeps the last state it
 * heard.
 */
const drawer = (state: boolean) => dispatchEvent(new CustomEvent('drawerStateChanged', { detail: { state } }));

test('has no menu button beside a side navigation that stands open', async () => {
  await page.viewport(1400, 800);
  const header = await mount('orvo-nav-header', inNavigation);
  const menuButton = () => header.querySelector('orvo-nav-menu-button') !== null;
  // The navigation starts closed, so the button is needed even in a wide window.
  expect(menuButton()).toBe(true);
  drawer(true);
  await expect.poll(menuButton).toBe(false);
  header.showMenuButton = true;
  await expect.poll(menuButton).toBe(true);
  // Null hands the decision back to the header, which still remembers the open drawer.
  header.showMenuButton = null;
  await expect.poll(menuButton).toBe(false);
  await page.viewport(1200, 800); // here the navigation lies over the page
  await expect.poll(menuButton).toBe(true);
  await page.viewport(390, 844);
  // Closed again, as the window and its size outlive this test.
  drawer(false);
});

test('tells which button was used, and whether by keyboard', async () => {
  const header = await mount(
    'orvo-nav-header',
    '<orvo-nav-header heading="Request" show-back-button show-close-button close-button-aria-label="Close request"></orvo-nav-header>',
  );
  const heard: string[] = [];
  for (const name of [
    'orvoNavBackButtonSelected',
    'orvoNavCloseButtonSelected',
    'orvoHeaderClosedViaKeyboard',
    'orvoNavMenuButtonSelected',
  ]) {
    header.addEventListener(name, () => heard.push(name));
  }
  await userEvent.click(page.getByRole('button', { name: 'Back' }));
  await userEvent.click(page.getByRole('button', { name: 'Side Navigation Menu' }));
  // Pointer clicks only, so the keyboard event must be missing. The menu button's event comes from
  // a nested element and bubbles up to the header.
  expect(heard).toEqual(['orvoNavBackButtonSelected', 'orvoNavMenuButtonSelected']);
  header.querySelector<HTMLElement>('.nav-close-button')!.focus();
  await userEvent.keyboard('{Enter}');
  // The first two entries are from the clicks above. Enter yields a click whose detail is 0, which
  // adds the second event after the first.
  expect(heard.slice(2)).toEqual(['orvoNavCloseButtonSelected', 'orvoHeaderClosedViaKeyboard']);
  await expect.element(page.getByRole('button', { name: 'Close request' })).toBeVisible();
});

test('keeps its shadow as long as the content is scrolled', async () => {
  const header = await mount(
    'orvo-nav-header',
    `<orvo-nav-header heading="Pay" header-for="list"></orvo-nav-header>
     <div id="list" style="height: 100px; overflow: auto"><div style="height: 900px"></div></div>`,
  );
  const shadow = () => header.classList.contains('orvo-header-shadow');
  const list = document.getElementById('list')!;
  for (const [offset, expected] of [
    [10, true],
    [60, true],
    [200, true],
    [0, false],
  ] as const) {
    list.scrollTop = offset;
    // The scroll event comes with a later frame, and the class with the render after it. At 60 and
    // 200 the shadow is already there, so a poll would prove nothing.
    await new Promise((done) => setTimeout(done, 60));
    // The offset is in both strings so that a failure names the step.
    expect(`${offset} ${shadow()}`).toBe(`${offset} ${expected}`);
  }
});

test('its title can take the focus, at the level that the page asks for', async () => {
  const warned = vi.spyOn(console, 'error');
  // No element has the id nowhere: the header must load without an error all the same.
  const header = await mount(
    'orvo-nav-header',
    '<orvo-nav-header heading="Tasks" header-priority="2" header-for="nowhere"></orvo-nav-header>',
  );
  // The id ends in a running number, so only its beginning can be matched.
  const title = header.querySelector<HTMLElement>('[id^="header-title"]')!;
  title.focus();
  expect([title.localName, title.textContent, document.activeElement === title]).toEqual(['h2', 'Tasks', true]);
  expect(warned).not.toHaveBeenCalled();
  warned.mockRestore();
});

test('its icons can be read without the company’s colours too', async () => {
  const shell = await mount(
    'orvo-lumora-shell',
    `<orvo-lumora-shell><orvo-nav-header heading="Filter" disable-theming>
      <orvo-button slot="icons" icon-only parent-icon="filter" aria-label="Filter"></orvo-button>
    </orvo-nav-header></orvo-lumora-shell>`,
  );
  const icon = () => shell.querySelector('orvo-button[slot]')!.shadowRoot!.querySelector('orvo-icon')!;
  shell.theme = { brand: { background: '#14213d', contrast: '#ffffff' } };
  // The icon may be dark beforehand too; the wait gives the theme, and the recolouring in the next
  // frame, time to do harm.
  await new Promise((done) => setTimeout(done, 100));
  // White would suit the navy brand colour, but this header doesn't wear it, so the icon has to
  // stay dark.
  expect(isLightColor(getComputedStyle(icon()).color)).toBe(false);
  shell.theme = undefined;
});

test('its buttons have the colour that the company chose for text on its own', async () => {
  const shell = await mount(
    'orvo-lumora-shell',
    '<orvo-lumora-shell><orvo-nav-header heading="Pay" show-back-button></orvo-nav-header></orvo-lumora-shell>',
  );
  shell.theme = { brand: { background: '#e4572e', contrast: '#ffffff' } };
  // Added after the theme was set, so no further theme change will reach it; it has to find its
  // colours by itself.
  const later = document.createElement('orvo-button');
  later.slot = 'icons';
  later.iconOnly = true;
  shell.querySelector('orvo-nav-header')!.append(later);
  for (const button of [shell.querySelector('.nav-back-button')!, later]) {
    await expect.poll(() => button.classList.contains('orvo-on-bright')).toBe(true);
    const native = button.shadowRoot!.querySelector('button')!;
    expect(getComputedStyle(native).color).toBe('rgb(255, 255, 255)');
  }
  shell.theme = undefined;
});
