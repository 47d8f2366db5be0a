import { expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { mount } from '../../../test/mount';

test('beside long details the text goes on below instead of letter by letter', async () => {
  const row = await mount(
    'orvo-list-item',
    '<orvo-list-item style="width: 14rem"><orvo-avatar slot="left"></orvo-avatar>Ann Lee<b slot="meta">Waiting for approval</b></orvo-list-item>',
  );
  expect(row.shadowRoot!.querySelector('.lines')!.clientWidth).toBeGreaterThanOrEqual(80);
});

test('a row that can be tapped answers to pointer and keys; its buttons keep their keys', async () => {
  const row = await mount(
    'orvo-list-item',
    '<orvo-list-item tabindex="0">Ann<button slot="right">More</button></orvo-list-item>',
  );
  const chosen = vi.fn();
  row.addEventListener('orvoListItemClicked', chosen);
  await userEvent.click(row);
  row.focus();
  await userEvent.keyboard('{Enter}');
  await userEvent.keyboard(' ');
  expect(chosen).toHaveBeenCalledTimes(3);
  row.querySelector('button')!.focus();
  await userEvent.keyboard('{Enter}');
  expect(chosen).toHaveBeenCalledTimes(4);
  row.disabled = true;
  row.click();
  expect(chosen).toHaveBeenCalledTimes(4);
});

test('a row that can be tapped is an item of its list and says that it acts', async () => {
  const row = await mount('orvo-list-item', '<orvo-list-item>Ann Lee</orvo-list-item>');
  const control = page.getByRole('listitem').getByRole('button', { name: 'Ann Lee' });
  expect(control.elements()).toHaveLength(0);
  row.tabIndex = 0;
  await expect.element(control).toBeVisible();
  row.setAttribute('aria-label', 'View all');
  await expect.element(page.getByRole('button', { name: 'View all' })).toBeVisible();
  await userEvent.tab();
  expect(document.activeElement).toBe(row);
  await userEvent.tab();
  expect(document.activeElement).toBe(document.body); // one stop, not two
});
