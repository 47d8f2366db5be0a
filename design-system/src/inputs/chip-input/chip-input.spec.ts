import { expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { mount } from '../../../test/mount';

type ChipInput = HTMLOrvoChipInputElement;

const skills = [
  { id: '1', label: 'Forklift', value: 'forklift' },
  { id: '2', label: 'First aid', value: 'aid' },
  { id: '3', label: 'C++ (basics)', value: 'cpp' },
];

async function chipInput(properties: Partial<ChipInput>) {
  const element = await mount(
    'orvo-chip-input',
    '<orvo-input-container><orvo-label>Skills</orvo-label><orvo-chip-input></orvo-chip-input></orvo-input-container>',
  );
  Object.assign(element, properties);
  await new Promise((drawn) => setTimeout(drawn, 100));
  const added = vi.fn();
  const removed = vi.fn();
  element.addEventListener('orvoChipAdded', (event) => added(event.detail.chip.label));
  element.addEventListener('orvoChipRemoved', (event) => removed(event.detail.chip.label, event.detail.overMaxChips));
  return { element, added, removed };
}
const labels = () => [...document.querySelectorAll('orvo-chip')].map((chip) => chip.textContent);
const suggestions = () => [...document.querySelectorAll('orvo-select-item')].map((row) => row.label);
const nativeInput = () => document.querySelector<HTMLInputElement>('input.orvo-native-input')!;

test('typed texts become chips; keys lead to them, and take them away', async () => {
  const { element, added, removed } = await chipInput({ addChipTrigger: ',', maxNumberOfChips: 1 });
  nativeInput().focus();
  await userEvent.keyboard('{Enter}night{Enter}days,late{Enter}');
  await expect.poll(labels).toEqual(['night', 'days', 'late']);
  expect([added.mock.calls.length, nativeInput().value]).toEqual([3, '']);
  await userEvent.keyboard('{Backspace}');
  await expect.poll(() => document.activeElement?.textContent).toBe('late');
  await userEvent.keyboard('{Delete}');
  await expect.poll(labels).toEqual(['night', 'days']);
  expect(removed).toHaveBeenCalledExactlyOnceWith('late', true);
  await expect.poll(() => document.activeElement?.textContent).toBe('days');
  await userEvent.keyboard('{ArrowRight}');
  await expect.poll(() => document.activeElement).toBe(nativeInput());
  expect(await element.removeChip({ id: 'unknown', label: '' })).toBe(-1);
});

test("suggests what isn't chosen yet", async () => {
  const options = Object.freeze(skills.map((skill) => Object.freeze({ ...skill })));
  const { element } = await chipInput({ variant: 'combobox', options: options as typeof skills });
  await expect.poll(() => (nativeInput().focus(), nativeInput().matches(':focus'))).toBe(true);
  await userEvent.keyboard('f');
  await expect.poll(suggestions).toEqual(['First aid', 'Forklift']);
  await userEvent.click(page.getByRole('menuitem', { name: 'Forklift' }));
  await expect.poll(labels).toEqual(['Forklift']);
  await expect.poll(() => [suggestions(), nativeInput().value]).toEqual([[], '']);

  await userEvent.keyboard('aid{Enter}'); // an option's value
  await expect.poll(labels).toEqual(['Forklift', 'First aid']);
  await userEvent.keyboard('(B');
  await expect.poll(suggestions).toEqual(['C++ (basics)']);
  await userEvent.keyboard('{Backspace}{Backspace}');
  await element.removeChip(element.chips[0]);
  await userEvent.keyboard('fo');
  await expect.poll(suggestions).toEqual(['Forklift']);
});

test('what is ticked in the list are the chips', async () => {
  const chips = [
    { ...skills[0], isDismissible: false },
    { id: '9', label: 'Unknown' },
  ];
  const { added, removed } = await chipInput({ variant: 'select', options: skills, chips });
  await expect.poll(labels).toEqual(['Forklift']);
  await userEvent.click(document.querySelector('orvo-select')!);
  await expect.element(page.getByRole('option', { name: 'Forklift', disabled: true })).toBeVisible();
  await userEvent.click(page.getByRole('option', { name: 'First aid' }));
  await userEvent.click(page.getByRole('button', { name: 'Done' }));
  await expect.poll(labels).toEqual(['Forklift', 'First aid']);
  await userEvent.click(page.getByRole('button', { name: 'Clear First aid' }));
  await expect.poll(labels).toEqual(['Forklift']);
  expect([added.mock.calls, removed.mock.calls]).toEqual([[['First aid']], [['First aid', false]]]);
});
