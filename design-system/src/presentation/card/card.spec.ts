/*
 * Mounts cards in a real browser and checks, with pointer and keys, when a card opens its address,
 * when it takes the focus and when it leaves a click to the controls inside it.
 */
import { expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { mount } from '../../../test/mount';

const parts = `<orvo-card-header card-title="June 19" subtitle="Next payday"></orvo-card-header>
  <orvo-card-content><p>$2,148</p></orvo-card-content>
  <orvo-card-footer><button slot="left">Explain</button></orvo-card-footer>`;

test('a card with an address is one link, its buttons keep their own clicks', async () => {
  const card = await mount('orvo-card', `<orvo-card href="#pay">${parts}</orvo-card>`);
  expect([card.getAttribute('role'), card.tabIndex]).toEqual(['link', 0]);
  const seen = vi.fn();
  card.addEventListener('click', seen);
  // Clears the hash first, so that an earlier opening can't count, and tells whether the action
  // led to the card's address.
  const opens = async (act: () => Promise<void>) => {
    location.hash = '';
    await act();
    return location.hash === '#pay';
  };
  expect(await opens(() => userEvent.click(page.getByText('$2,148')))).toBe(true);
  expect(await opens(() => userEvent.click(page.getByText('June 19')))).toBe(true);
  // Two presses, two clicks: the click that the card makes on its inner link must not bubble out
  // as another one.
  expect(seen).toHaveBeenCalledTimes(2);
  expect(await opens(() => userEvent.click(page.getByRole('button', { name: 'Explain' })))).toBe(false);
  // The focus is still on the Explain button from the click before, so this Enter belongs to the
  // button.
  expect(await opens(() => userEvent.keyboard('{Enter}'))).toBe(false);
  card.focus();
  expect(await opens(() => userEvent.keyboard('{Enter}'))).toBe(true);
  location.hash = '';
});

test('a card that only shows something leaves the tab order, what it holds stays there', async () => {
  const card = await mount('orvo-card', `<orvo-card tabindex="0" non-actionable>${parts}</orvo-card>`);
  expect(card.getAttribute('role')).toBe('region');
  // The card has lost its `tabindex`, so the first Tab goes past it to the button in the footer.
  await userEvent.tab();
  expect(document.activeElement?.textContent).toBe('Explain');
  card.nonActionable = false;
  // The page's `tabindex` comes back with the next drawing, which is why the value is polled.
  await expect.poll(() => card.tabIndex).toBe(0);
});

test('a card that its page handles answers to the keys of a button', async () => {
  const card = await mount('orvo-card', `<orvo-card role="button">${parts}</orvo-card>`);
  const opened = vi.fn();
  card.addEventListener('click', opened);
  card.focus();
  await userEvent.keyboard('{Enter} ');
  await userEvent.click(page.getByText('$2,148'));
  // One click each for Enter, Space and the pointer.
  expect(opened).toHaveBeenCalledTimes(3);
});
