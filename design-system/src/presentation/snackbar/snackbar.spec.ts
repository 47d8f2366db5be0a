/*
 * Checks in a browser how the snackbar opens, what it shows and announces, and that the timer, an
 * action and the dismiss button each close it.
 */
import { expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { mount } from '../../../test/mount';

const bar = (snackbar: Element) => snackbar.shadowRoot!.querySelector<HTMLElement>('.bar')!;

test('shows and announces the text of now, then goes by itself', async () => {
  // 0.6 seconds leave room to see the announcement, which comes 100 ms after opening, before the
  // bar goes.
  const snackbar = await mount('orvo-snackbar', '<orvo-snackbar duration="0.6">Old</orvo-snackbar>');
  expect(getComputedStyle(bar(snackbar)).display).toBe('none');
  // Not awaited, so that the text changes after the call, as on a page that renders later; the
  // announcement must carry the new text.
  void snackbar.open();
  snackbar.textContent = 'Request approved';
  await expect.poll(() => page.getByRole('status').element().textContent).toBe('Request approved');
  expect(bar(snackbar).checkVisibility()).toBe(true);
  await expect.poll(() => bar(snackbar).checkVisibility()).toBe(false);
});

test('its first message replaces the content; actions and the dismiss button close it', async () => {
  const snackbar = await mount(
    'orvo-snackbar',
    '<orvo-snackbar duration="0" has-dismiss-button dismiss-aria-label="Dismiss">x</orvo-snackbar>',
  );
  // With a duration of 0 no timer runs, so the clicks alone can close the bar here.
  const undo = vi.fn();
  Object.assign(snackbar, { messages: ['Removed', 'later'], actions: [{ label: 'Undo', handler: undo }] });
  await snackbar.open();
  await expect.poll(() => bar(snackbar).querySelector('.message')?.textContent).toBe('Removed');
  await userEvent.click(page.getByRole('button', { name: 'Undo' }));
  expect(undo).toHaveBeenCalledOnce();
  await expect.poll(() => bar(snackbar).checkVisibility()).toBe(false);
  await snackbar.open();
  Object.assign(snackbar, { messages: undefined, actions: undefined }); // as a binding without a value does
  await userEvent.click(page.getByRole('button', { name: 'Dismiss' }));
  await expect.poll(() => bar(snackbar).checkVisibility()).toBe(false);
});
