/*
 * Runs the modal in a real browser and checks what users and pages notice: stacking, focus, the
 * inert page behind, the order of events and the ways to close. Most tests mount markup, call
 * present(), act through the keyboard, the pointer or dispatched events, and then poll, because
 * closing goes on after the call or key press that began it. The first test shares a page and a
 * helper that open a modal over a dialog.
 */
import { expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { mount } from '../../../test/mount';

/**
 * A z-index of "auto" becomes NaN, which fails the comparison instead of passing by chance.
 */
const layer = (element: HTMLElement) => Number(getComputedStyle(element).zIndex);

/**
 * Returns a live array that grows as events arrive, so call it before present() and poll it
 * afterwards.
 */
function listen(element: HTMLElement, kind: 'Modal' | 'Dialog'): string[] {
  const names: string[] = [];
  for (const name of ['WillPresent', 'DidPresent', 'AnimationEnter', 'WillDismiss', 'DidDismiss']) {
    element.addEventListener(`orvo${kind}${name}`, (event) => {
      const role = (event as CustomEvent<{ role?: string } | null>).detail?.role;
      // Events of an overlay inside would bubble up to here as well, so only the element's own are
      // noted. A role is added to the name, as in "WillDismiss backdrop".
      if (event.target === element) names.push(role ? `${name} ${role}` : name);
    });
  }
  return names;
}

/**
 * The modal is declared in a section after the dialog, so the test can see whether it returns to
 * that place once closed.
 */
const page = `
  <main><button id="opener">Open</button>
    <orvo-dialog header="Below"><a href="#x" id="below">Below</a></orvo-dialog>
    <section><orvo-modal aria-label="Notes">
      <orvo-nav-header slot="modal-header" heading="Notes" show-menu-button="false" show-close-button is-overlay></orvo-nav-header>
      <p>Text</p><input id="field">
      <orvo-dialog-footer slot="modal-footer"><orvo-button slot="button1">Save</orvo-button></orvo-dialog-footer>
    </orvo-modal><i></i></section>
  </main>`;

/**
 * The opener gets the focus first, so there is a known element for it to return to when both
 * overlays have closed.
 */
async function modalOverDialog() {
  const modal = await mount('orvo-modal', page);
  const dialog = document.querySelector('orvo-dialog')!;
  const opener = document.getElementById('opener')!;
  opener.focus();
  await dialog.present();
  await modal.present();
  return { modal, dialog, opener };
}

test('a modal over a dialog: above it, the focus inside, Escape closes one at a time', async () => {
  const { modal, dialog, opener } = await modalOverDialog();
  expect(layer(modal)).toBeGreaterThan(layer(dialog));
  // Inert may sit on the dialog or on something around it; closest() accepts both.
  expect(dialog.closest('[inert]')).not.toBeNull();
  expect(document.querySelector('main')!.inert).toBe(true);
  expect(modal.querySelector('[role="dialog"]')!.getAttribute('aria-label')).toBe('Notes');

  expect(document.activeElement).toBe(modal.querySelector('.nav-close-button'));
  for (let presses = 0; presses < 5; presses++) {
    await userEvent.tab();
    // Body is allowed because the focus may leave the document for the browser's own controls
    // after the last element. What must not happen is landing on the page or in the dialog.
    expect(modal.contains(document.activeElement) || document.activeElement === document.body).toBe(true);
  }
  modal.querySelector<HTMLInputElement>('#field')!.focus();
  await userEvent.keyboard('{Escape}');
  await expect.poll(() => modal.checkVisibility()).toBe(false);
  // While open it had moved out of the section; closing puts it back where it was declared.
  expect(modal.parentElement?.localName).toBe('section');
  expect(dialog.presented).toBe(true);
  expect(dialog.closest('[inert]')).toBeNull();
  // The link had the focus when the modal opened over the dialog, so it gets it back. The opener
  // follows only after the dialog closes too.
  expect(document.activeElement?.id).toBe('below');

  await userEvent.keyboard('{Escape}');
  await expect.poll(() => dialog.checkVisibility()).toBe(false);
  expect(document.querySelector('main')!.inert).toBe(false);
  expect(document.activeElement).toBe(opener);
});

test('its events come in order, its content hears of them, and a tap beside it tells its role', async () => {
  const modal = await mount('orvo-modal', '<orvo-modal><p>Text</p></orvo-modal>');
  const names = listen(modal, 'Modal');
  const seen = vi.fn();
  modal.querySelector('.modal-slot-wrapper')!.addEventListener('orvoViewDidEnter', seen);
  await modal.present();
  expect(seen).toHaveBeenCalledOnce();
  // The backdrop is drawn only once the modal shows, and it can't answer a click before it has
  // hydrated.
  await expect.poll(() => modal.querySelector('orvo-backdrop.hydrated')).not.toBeNull();
  // The default margin "xl" is 24px, so the point 5, 5 lies beside the box and hits the backdrop.
  await userEvent.click(modal.querySelector('orvo-backdrop')!, { position: { x: 5, y: 5 } });
  await expect
    .poll(() => names)
    .toEqual(['WillPresent', 'DidPresent', 'AnimationEnter', 'WillDismiss backdrop', 'DidDismiss backdrop']);
  await expect.poll(() => document.querySelector('orvo-backdrop')).toBeNull();
  // Dismissing a closed modal answers false and emits nothing, which is why the count stays at
  // five.
  expect(await modal.dismiss()).toBe(false);
  expect(names).toHaveLength(5);
});

test('Escape, the way back and a tap beside it close it only as far as the page lets them', async () => {
  const modal = await mount('orvo-modal', '<orvo-modal><button>In</button></orvo-modal>');
  const below = vi.fn();
  document.addEventListener('keydown', below);
  Object.assign(modal, { dismissOnEsc: false, backdropDismiss: false, animated: false });
  await modal.present();
  await userEvent.keyboard('{Escape}');
  dispatchEvent(new PopStateEvent('popstate'));
  modal.querySelector('orvo-backdrop')!.dispatchEvent(new MouseEvent('mousedown'));
  expect(modal.presented).toBe(true);
  // The modal stops Escape from going further even when it doesn't close on it, so a listener on
  // the document hears nothing.
  expect(below).not.toHaveBeenCalled();
  document.removeEventListener('keydown', below);
  modal.dismissOnPopstate = true;
  dispatchEvent(new PopStateEvent('popstate'));
  await expect.poll(() => modal.checkVisibility()).toBe(false);
});

test('a page that goes while its modal is open takes it along and is usable again', async () => {
  const modal = await mount(
    'orvo-modal',
    '<main></main><section><orvo-modal><button>In</button></orvo-modal></section>',
  );
  await modal.present();
  document.querySelector('section')!.remove();
  // The open modal has moved to the body, so removing the section leaves it behind and it has to
  // be removed on its own.
  modal.remove();
  // Polled because the modal lets go of the page in a microtask after its removal, not at once.
  await expect.poll(() => document.querySelector('main')!.inert).toBe(false);
});

// The first two are names that the stylesheet turns into a size; the third is plain CSS and is
// used as it stands.
test.each([
  ['xl', '24px'],
  ['s', '8px'],
  ['16px', '16px'],
])('the margin %s', async (margin, shown) => {
  const modal = await mount('orvo-modal', `<orvo-modal margin="${margin}" animated="false">Text</orvo-modal>`);
  await modal.present();
  const box = modal.querySelector('.modal-wrapper')!;
  expect(getComputedStyle(box).margin).toBe(shown);
  expect(box.getBoundingClientRect().left).toBeGreaterThanOrEqual(parseFloat(shown));
  // Counts on a viewport 390 pixels wide: with "xl" the right edge may reach 366 at most, with "s"
  // 382.
  expect(box.getBoundingClientRect().right).toBeLessThanOrEqual(390 - parseFloat(shown));
});

test('one that stands beside an open overlay can be used over it, and no longer under it', async () => {
  const lower = await mount('orvo-modal', '<orvo-modal></orvo-modal><orvo-modal><button>In</button></orvo-modal>');
  const upper = document.querySelector<HTMLOrvoModalElement>('orvo-modal:last-of-type')!;
  await lower.present();
  await upper.present();
  expect(document.activeElement?.textContent).toBe('In');
  expect(lower.inert).toBe(true);
  await upper.dismiss();
  // Once closed, the upper one is part of the page behind the lower one, and so becomes inert
  // itself.
  expect([lower.inert, upper.inert]).toEqual([false, true]);
});

test('a leave animation that fails closes it all the same, and tells who waits for that', async () => {
  const logged = vi.spyOn(console, 'error').mockReturnValue();
  const modal = await mount('orvo-modal', '<orvo-modal><p>Text</p></orvo-modal>');
  // Rejects instead of throwing, as an animation builder may be asynchronous.
  modal.leaveAnimation = () => Promise.reject(new Error('no such part'));
  await modal.present();
  // Has to be asked for before dismiss(), since it waits for an event still to come.
  const dismissed = modal.onDidDismiss();
  await modal.dismiss('saved');
  expect(await dismissed).toMatchObject({ data: 'saved' });
  await expect.poll(() => modal.checkVisibility()).toBe(false);
  logged.mockRestore();
});
