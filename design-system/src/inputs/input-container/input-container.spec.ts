import { expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { mount } from '../../../test/mount';

test('the label names and focuses its field, messages describe it', async () => {
  const frame = await mount(
    'orvo-input-container',
    `<orvo-input-container double-input>
      <orvo-label>From</orvo-label><orvo-input id="start"></orvo-input>
      <orvo-label slot="second-input">To</orvo-label><orvo-input slot="second-input" required></orvo-input>
    </orvo-input-container>`,
  );
  const to = page.getByRole('textbox', { name: /^To/ });
  await userEvent.click(page.getByText('To'));
  await expect.element(to).toHaveFocus();
  expect(frame.querySelector('orvo-label')!.id).toBe('start-lbl');
  expect([...frame.querySelectorAll('.orvo-required')].map((label) => label.textContent)).toEqual(['To']);

  frame.insertAdjacentHTML(
    'beforeend',
    '<orvo-assistive-message slot="message" type="error">Too early</orvo-assistive-message>',
  );
  await expect.element(to).toHaveAccessibleDescription('Too early');
});

test('the frame shows the state of its field, and a field that moves in brings its own', async () => {
  const frame = await mount(
    'orvo-input-container',
    '<orvo-input-container><orvo-input error></orvo-input></orvo-input-container><orvo-input-container id="other"></orvo-input-container>',
  );
  const field = frame.querySelector('orvo-input')!;
  const shows = (element: Element, state: string) => expect.poll(() => element.classList.contains(state));
  await shows(frame, 'orvo-invalid').toBe(true);
  field.disabled = true;
  await shows(frame, 'orvo-invalid').toBe(false);
  await shows(frame, 'is-disabled').toBe(true);

  const other = document.querySelector('#other')!;
  other.append(field);
  await shows(other, 'is-disabled').toBe(true);
  await shows(frame, 'is-disabled').toBe(false);
});

test('an error in the room kept for it moves nothing below', async () => {
  const frame = await mount(
    'orvo-input-container',
    '<orvo-input-container><orvo-label>Name</orvo-label><orvo-input></orvo-input></orvo-input-container><hr>',
  );
  const below = () => document.querySelector('hr')!.getBoundingClientRect().top;
  const before = below();
  frame.insertAdjacentHTML(
    'beforeend',
    '<orvo-assistive-message slot="message" type="error">Required</orvo-assistive-message>',
  );
  await expect.element(page.getByText('Required')).toBeVisible();
  await frame
    .querySelector<HTMLElement & { componentOnReady(): Promise<unknown> }>('orvo-assistive-message')!
    .componentOnReady();
  expect(below()).toBe(before);
});
