/*
 * Checks chips in a browser: dismissing them by pointer and key, choosing them, their roles in a
 * group, dragging, and where the focus goes after one is gone.
 */
import { expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { mount } from '../../../test/mount';

test('a dismissed chip goes, unless a listener keeps it', async () => {
  const chip = await mount('orvo-chip', '<orvo-chip value="may" dismiss-aria-label="Remove May">May</orvo-chip>');
  const tapped = vi.fn();
  const values: unknown[] = [];
  chip.addEventListener('click', tapped);
  chip.addEventListener('orvoOnDismiss', (event) => {
    values.push((event.target as HTMLOrvoChipElement).value);
    // The first dismissal is prevented and the second isn't, so one test sees the chip both stay
    // and go.
    if (values.length === 1) event.preventDefault();
  });
  await userEvent.click(page.getByRole('button', { name: 'Remove May' }));
  expect(chip.isConnected).toBe(true);
  // The focus is still within the chip after the click, so Delete reaches it.
  await userEvent.keyboard('{Delete}');
  // Both attempts told the chip's value, and neither was heard as a click on the chip.
  expect([chip.isConnected, values, tapped.mock.calls.length]).toEqual([false, ['may', 'may'], 0]);
});

test('a chip to choose is a button with a state; a disabled one does nothing', async () => {
  const chip = await mount('orvo-chip', '<orvo-chip is-dismissible="false" selected="false">Sick</orvo-chip>');
  const tapped = vi.fn();
  chip.addEventListener('click', tapped);
  // The name and the unpressed state are both part of the query, so a chip without `aria-pressed`
  // wouldn't be found.
  const button = page.getByRole('button', { name: 'Sick', pressed: false });
  await userEvent.click(button);
  expect(tapped).toHaveBeenCalledOnce();
  chip.selected = true;
  await expect.element(page.getByRole('button', { name: 'Sick', pressed: true })).toBeVisible();
  chip.disabled = true;
  await expect.element(page.getByRole('button', { name: 'Sick' })).toBeDisabled();
});

test('chips in a group are the items of its list, and each clear button says which', async () => {
  await mount('orvo-chip-group', '<orvo-chip-group label="Filters"><orvo-chip>May</orvo-chip></orvo-chip-group>');
  const chip = page.getByRole('list').getByRole('listitem');
  await expect.element(chip).toHaveTextContent('May');
  // The chip has no dismiss label of its own here, so the name is made from its text.
  await expect.element(chip.getByRole('button', { name: 'Clear May' })).toBeVisible();
});

test('a chip can be dragged where its page allows it', async () => {
  const chip = await mount('orvo-chip', '<orvo-chip is-draggable>May</orvo-chip>');
  expect(chip.draggable).toBe(true);
  chip.isDraggable = false;
  // The attribute follows at the next drawing, hence the poll.
  await expect.poll(() => chip.draggable).toBe(false);
});

test('after a chip is dismissed the keyboard goes on with the next one', async () => {
  await mount(
    'orvo-chip-group',
    `<orvo-chip-group>${['A', 'B', 'C'].map((name) => `<orvo-chip>${name}</orvo-chip>`).join('')}</orvo-chip-group>`,
  );
  const focused = () => document.activeElement?.textContent;
  // Two tabs lead to B, as each chip is one stop.
  await userEvent.tab();
  await userEvent.tab();
  await userEvent.keyboard('{Enter}');
  await expect.poll(focused).toBe('C');
  // C is the last chip, so with B already gone the focus has to go back to A.
  await userEvent.keyboard('{Delete}');
  await expect.poll(focused).toBe('A');
});
