/*
 * Runs the column items in a browser, with the test in the part of the page that moves them, and
 * checks which buttons are disabled and where the focus goes.
 */
import { expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { mount } from '../../../test/mount';

const item = (name: string) =>
  `<orvo-column-order-item column-name="${name}" go-up-button-tooltip-text="${name} up" go-down-button-tooltip-text="${name} down"></orvo-column-order-item>`;

test('its page moves it; at either end there is no way on', async () => {
  await mount('orvo-column-order-item', `<div>${['Name', 'Hours', 'Rate'].map(item).join('')}</div>`);
  const list = document.querySelector('div')!;
  const items = () => Array.from(list.querySelectorAll('orvo-column-order-item'));
  const stuck = () =>
    page
      .getByRole('button', { disabled: true })
      .elements()
      .map((button) => button.getAttribute('aria-label'));
  await expect.poll(stuck).toEqual(['Name up', 'Rate down']);
  list.addEventListener('orvoReorderColumnUpClicked', (event) => {
    const moved = event.target as HTMLOrvoColumnOrderItemElement;
    moved.previousElementSibling!.before(moved);
    // Items aren't told when siblings move around them, so each is asked to find its place again.
    for (const one of items()) void one.updateIndex();
  });
  await userEvent.click(page.getByRole('button', { name: 'Hours up' }));
  expect(items().map((one) => one.columnName)).toEqual(['Hours', 'Name', 'Rate']);
  await expect.poll(stuck).toEqual(['Hours up', 'Rate down']);
  // Hours now stands first and its up button is disabled, so the focus goes to its down button.
  await expect.poll(() => document.activeElement?.id).toBe(`${items()[0].id}-go-down-icon`);
});
