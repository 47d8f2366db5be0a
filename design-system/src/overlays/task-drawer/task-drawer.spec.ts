/*
 * Checks the task drawer in a real browser: where the focus goes after opening and closing by
 * keyboard or pointer, which overlay takes Escape, and what the header and its buttons report. One
 * helper mounts the drawer beside a button that toggles it and a modal that can lie over it.
 */
import { expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { mount } from '../../../test/mount';

/**
 * The returned open function takes the way of pressing, so the same steps serve keyboard and
 * pointer. It listens before pressing, so the event can't be missed, and resolves when the drawer
 * has finished opening.
 */
async function filter(attributes = '') {
  const drawer = await mount(
    'orvo-task-drawer',
    `<button id="open">Filter</button><orvo-modal>Over it<button>In</button></orvo-modal>
     <orvo-task-drawer-container style="height: 600px"><orvo-task-drawer heading="Filter" ${attributes}>
       <input id="name"><div slot="sticky-content">3 chosen</div></orvo-task-drawer>
     <p slot="task-main-content">Main</p></orvo-task-drawer-container>`,
  );
  const opener = document.getElementById('open')!;
  opener.addEventListener('click', () => void drawer.triggerDrawer());
  const open = async (press: () => Promise<void>) => {
    const opened = new Promise((resolve) => drawer.addEventListener('orvoTaskDrawerDidOpen', resolve, { once: true }));
    await press();
    await opened;
  };
  return { drawer, opener, open };
}

test('by keyboard the focus goes to its first button and back; a modal over it takes Escape first', async () => {
  const { drawer, opener, open } = await filter();
  expect(drawer.getAttribute('aria-hidden')).toBe('true');
  opener.focus();
  await open(() => userEvent.keyboard(' '));
  expect(drawer.getAttribute('aria-hidden')).toBe('false');
  expect(drawer.querySelector('input')!.checkVisibility({ visibilityProperty: true })).toBe(true);
  const close = drawer.querySelector('orvo-button')!;
  // Polled, because the focus moves only after the event that open waits for.
  await expect.poll(() => document.activeElement).toBe(close);

  const modal = document.querySelector('orvo-modal')!;
  await modal.present();
  await userEvent.keyboard('{Escape}');
  await expect.poll(() => modal.checkVisibility()).toBe(false);
  // The first Escape closed just the modal: the drawer ignores the key while another overlay is
  // presented.
  expect(await drawer.isDrawerOpen()).toBe(true);
  close.focus();
  await userEvent.keyboard('{Escape}');
  await expect.poll(() => document.activeElement).toBe(opener);
  expect(await drawer.isDrawerOpen()).toBe(false);
});

test('by pointer the focus goes to the drawer; its header closes it', async () => {
  for (const [attributes, button] of [
    ['', '.nav-close-button'],
    ['has-back-button', '.nav-back-button'],
  ]) {
    const { drawer, opener, open } = await filter(attributes);
    await open(() => userEvent.click(opener));
    // After a pointer the drawer element itself has the focus, not its first button.
    expect(document.activeElement?.localName).toBe('orvo-drawer');
    // The back button replaces the close button, so there is one button in either case.
    expect(drawer.querySelectorAll('orvo-nav-header orvo-button')).toHaveLength(1);
    await userEvent.click(drawer.querySelector(button)!);
    await expect.poll(() => drawer.isDrawerOpen()).toBe(false);
  }
});

test('Reset and Apply report their click, unless they are disabled', async () => {
  const { drawer, opener, open } = await filter('has-apply-button has-reset-button reset-button-text="Clear"');
  const pressed = vi.fn();
  drawer.addEventListener('orvoTaskDrawerApplyButtonClicked', (event) => void pressed(event.detail.type));
  drawer.addEventListener('orvoTaskDrawerResetButtonClicked', (event) => void pressed(event.detail.type));
  await open(() => userEvent.click(opener));
  expect(drawer.querySelector('#taskResetButton')!.textContent).toBe('Clear');
  await userEvent.click(drawer.querySelector('#taskApplyButton')!);
  await userEvent.click(drawer.querySelector('#taskResetButton')!);
  // The detail is the original mouse event, hence its type is 'click'.
  expect(pressed.mock.calls).toEqual([['click'], ['click']]);
  drawer.disableApplyButton = true;
  // The property reaches the inner button with a later render, so the test waits for its class.
  await expect.poll(() => drawer.querySelector('#taskApplyButton.orvo-button-disabled')).not.toBeNull();
  // With force the click skips the wait for an enabled button; the count must stay at 2.
  await userEvent.click(drawer.querySelector('#taskApplyButton')!, { force: true });
  expect(pressed).toHaveBeenCalledTimes(2);
});
