import { expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { mount } from '../../../test/mount';

const button = (name: 'ok' | 'cancel') =>
  document.querySelector<HTMLElement>(`[data-automation="orvo-dialog-button-${name}"]`);

test('the text dialog: one answer for each press, the question read out, the focus back', async () => {
  const dialog = await mount(
    'orvo-dialog',
    `<button id="opener">Approve</button><orvo-dialog header="Approve all"><orvo-dialog-text cancel-string="Cancel" ok-string="Approve">
       <p>Seven timesheets</p></orvo-dialog-text></orvo-dialog>`,
  );
  const answered = vi.fn();
  document.querySelector('orvo-dialog-text')!.buttonsHandler = answered;
  const opener = document.getElementById('opener')!;
  opener.addEventListener('click', (event) => void dialog.present(event));
  for (const [press, label] of [
    [() => userEvent.keyboard('{Enter}'), 'Approve'],
    [() => userEvent.keyboard(' '), 'Approve'],
    [() => userEvent.click(button('cancel')!), 'Cancel'],
  ] as const) {
    answered.mockClear();
    const presented = dialog.onDidPresent();
    await userEvent.click(opener);
    await presented;
    const box = dialog.querySelector('[role="dialog"]')!;
    expect(box.getAttribute('aria-label')).toBe('Approve all');
    expect(document.getElementById(box.getAttribute('aria-describedby')!)!.textContent).toContain('Seven timesheets');
    const dismissed = dialog.onDidDismiss();
    button('cancel')!.focus();
    await userEvent.tab();
    expect(document.activeElement).toBe(button('ok'));
    expect(answered).not.toHaveBeenCalled();
    await press();
    expect(await dismissed).toEqual({ data: label, role: 'DISMISS' });
    expect(answered.mock.calls).toEqual([[label]]);
    expect(document.activeElement).toBe(opener);
  }
});

test('buttons under the content report their text; OK only once it is ready', async () => {
  const dialog = await mount(
    'orvo-dialog',
    '<orvo-dialog with-button-group content-type="menu"><a href="#x">A</a></orvo-dialog>',
  );
  const pressed = vi.fn();
  dialog.buttonsHandler = (label) => void pressed(label);
  await dialog.present();
  await userEvent.click(button('ok')!, { force: true });
  expect(pressed).not.toHaveBeenCalled();
  dialog.readyOk = true;
  await expect.poll(() => button('ok')!.matches('.orvo-button-disabled')).toBe(false);
  await userEvent.click(button('ok')!);
  button('cancel')!.focus();
  await userEvent.keyboard('{Enter}');
  expect(pressed.mock.calls).toEqual([['Ok'], ['Cancel']]);
  expect(dialog.presented).toBe(true);
});

test.each([
  ['text', 'Title', false],
  ['custom', 'Title', true],
  ['custom', '', false],
  ['menu', '', true],
] as const)('the close button of a %s dialog titled "%s": %s', async (contentType, header, shown) => {
  const dialog = await mount('orvo-dialog', '<orvo-dialog animated="false"><a href="#x">A</a></orvo-dialog>');
  Object.assign(dialog, { contentType, header, dataOK: 5 });
  await dialog.present();
  const close = dialog.querySelector<HTMLElement>('orvo-dialog-header > orvo-button')!;
  await expect.poll(() => close.checkVisibility()).toBe(shown);
  if (!shown) return;
  const dismissed = dialog.onDidDismiss();
  await userEvent.click(close);
  expect(await dismissed).toEqual({ data: 5, role: undefined });
});

test('a dialog made by code shows its text or component and is gone afterwards', async () => {
  const dialog = await mount(
    'orvo-dialog',
    '<orvo-dialog class="orvo-overlay-controller" text="Sure?" has-cancel="false"></orvo-dialog>',
  );
  const pressed = vi.fn();
  dialog.buttonsHandler = pressed;
  await dialog.present();
  expect(dialog.querySelector('.dialog-text')!.textContent).toBe('Sure?');
  expect(button('cancel')).toBeNull();
  await userEvent.click(button('ok')!);
  await expect.poll(() => dialog.isConnected).toBe(false);
  expect(pressed.mock.calls).toEqual([['Ok']]);
});

test('its close button is named in the language of the page, unless the page names it', async () => {
  const dialog = await mount(
    'orvo-dialog',
    '<orvo-lumora-shell language="fr-CA"></orvo-lumora-shell><orvo-dialog header="Lieu" content-type="menu"></orvo-dialog>',
  );
  const name = () =>
    dialog
      .querySelector('.dialog-wrapper orvo-button')
      ?.shadowRoot?.querySelector('button')
      ?.getAttribute('aria-label');
  await expect.poll(name).toBe('Fermer');
  dialog.closeAriaLabel = 'Fermer la liste';
  await expect.poll(name).toBe('Fermer la liste');
  document.querySelector('orvo-lumora-shell')!.language = 'en-US';
  dialog.closeAriaLabel = 'close';
  await expect.poll(name).toBe('Close');
});
