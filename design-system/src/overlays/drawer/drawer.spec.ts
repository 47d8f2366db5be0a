/*
 * Runs the drawer in a real browser page and checks its events, geometry, focus and stacking.
 * `drawerWith` sets the window's width, mounts a drawer in its container and records the events as
 * text such as `WillOpen overlay`. Polling covers what a movement or a rendering still has to
 * finish; calls with `false` end their movement at once, so its styles and events can be read
 * directly.
 */
import { afterEach, expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { mount } from '../../../test/mount';

const setWindow = async (width: number) => {
  // Setting the same width would fire no resize event, and the promise below would wait for ever.
  if (innerWidth === width) return;
  const resized = new Promise((resolve) => addEventListener('resize', resolve, { once: true }));
  await page.viewport(width, 844);
  await resized;
};
afterEach(() => setWindow(390));

const names = ['WillOpen', 'DidOpen', 'WillClose', 'DidClose'];

async function drawerWith(attributes: string, width = 390) {
  // The width comes first because the drawer reads it while loading to choose its state.
  await setWindow(width);
  const drawer = await mount(
    'orvo-drawer',
    `<orvo-drawer-container style="height: 600px"><orvo-drawer ${attributes}><a href="#a" id="a">A</a>
       <orvo-chip is-dismissible id="chip">B</orvo-chip></orvo-drawer>
     <button slot="base-main-content" id="main" style="width: 100%">Main</button></orvo-drawer-container>`,
  );
  const events: string[] = [];
  for (const name of names) {
    drawer.addEventListener(`orvoDrawer${name}`, (event) =>
      events.push(`${name} ${(event as CustomEvent<{ currentVisualState: string }>).detail.currentVisualState}`),
    );
  }
  // Gives false until the drawer has its `hydrated` class, then the transform as text, which is
  // never false.
  await expect.poll(() => drawer.matches('.hydrated') && getComputedStyle(drawer).transform).not.toBe(false);
  return { drawer, events };
}

test('it slides in and out; a call during the movement does nothing', async () => {
  const { drawer, events } = await drawerWith('');
  expect(drawer.checkVisibility({ visibilityProperty: true })).toBe(false);
  await drawer.close();
  expect(events).toEqual([]);
  await drawer.open();
  await drawer.triggerDrawer();
  expect(drawer.style.transition).toBe('transform 312ms cubic-bezier(0, 0, 0.2, 1)');
  await expect.poll(() => events).toEqual(['WillOpen overlay', 'DidOpen overlay']);
  expect(drawer.style.transform).toBe('');
  expect(drawer.getBoundingClientRect()).toMatchObject({ left: 0, width: 300 });
  // Without animation both events are out when the call returns, and the opacity drops to 0, which
  // an animated closing leaves at 1.
  await drawer.close(false);
  expect(events.slice(2)).toEqual(['WillClose overlay', 'DidClose overlay']);
  expect(drawer.style).toMatchObject({ visibility: 'hidden', opacity: '0', pointerEvents: 'none' });
});

test('over the content it keeps the focus and closes by a tap beside it', async () => {
  const { drawer } = await drawerWith('');
  const main = document.getElementById('main')!;
  await drawer.open(false);
  await expect
    .poll(() => document.querySelector('orvo-drawer-container')!.shadowRoot!.querySelector('[inert]'))
    .not.toBeNull();
  document.getElementById('a')!.focus();
  // The link is the first focusable element, so going backwards wraps to the chip, and the next
  // Tab wraps forwards to the link again.
  await userEvent.keyboard('{Shift>}{Tab}{/Shift}');
  await expect.poll(() => document.activeElement?.id).toBe('chip');
  await userEvent.keyboard('{Tab}');
  await expect.poll(() => document.activeElement?.id).toBe('a');
  // At 350 the point lies to the right of the 300px drawer in a 390px window, on the backdrop.
  await userEvent.click(document.body, { position: { x: 350, y: 300 } });
  await expect.poll(() => drawer.isDrawerOpen()).toBe(false);
  await userEvent.click(main);
});

test('the window chooses its state: beside the content, over it, or over everything', async () => {
  const { drawer, events } = await drawerWith('is-open push-breakpoint="1000" is-mobile-mode', 1100);
  const main = document.getElementById('main')!;
  expect(events).toEqual([]);
  await expect.poll(() => main.getBoundingClientRect().left).toBe(300);
  expect(getComputedStyle(drawer).position).toBe('absolute');
  document.getElementById('a')!.focus();
  // Mobile mode now fills the screen. The drawer is closed and opened again for that, which also
  // returns the content's padding to 0px.
  await setWindow(500);
  await expect.poll(() => drawer.getBoundingClientRect().width).toBe(500);
  expect(main.getBoundingClientRect().left).toBe(0);
  document.getElementById('a')!.blur();
  await setWindow(700);
  await expect.poll(() => drawer.isDrawerOpen()).toBe(false); // over the content, and nobody uses it
});

test('a page opens and closes it by its property, also during a movement', async () => {
  const { drawer, events } = await drawerWith('position="top"');
  expect(drawer.getBoundingClientRect().height).toBe(300);
  drawer.isOpen = true;
  // One event means that the opening has begun but not ended, so the next assignment is only
  // remembered and acted on after `DidOpen`.
  await expect.poll(() => events.length).toBe(1);
  drawer.isOpen = false;
  await expect.poll(() => events.map((event) => event.split(' ')[0])).toEqual(names);
});

test('the header of its page lies over it only while it is closed', async () => {
  const drawer = await mount(
    'orvo-drawer',
    `<style>ion-header { position: relative; z-index: 10; display: block; height: 3rem }</style>
     <div class="ion-page"><ion-header></ion-header>
       <div style="position: relative; z-index: 0"><orvo-drawer position="top"></orvo-drawer></div></div>`,
  );
  // The wrapper's z-index of 0 confines the drawer to its stacking context, so no z-index on the
  // drawer could beat the header's 10. Opening lowers the header to 0, and then the later element
  // in the document wins.
  const isOnTop = () => document.elementFromPoint(10, 10) === drawer;
  expect(isOnTop()).toBe(false);
  await drawer.open(false);
  expect(isOnTop()).toBe(true);
  await drawer.close(false);
  expect(getComputedStyle(document.querySelector('ion-header')!).zIndex).toBe('10');
});
