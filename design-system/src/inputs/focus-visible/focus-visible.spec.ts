import { afterEach, beforeEach, expect, test } from 'vitest';
import { userEvent } from 'vitest/browser';

const marked = (element: Element) =>
  element.classList.contains('focus-visible') && element.hasAttribute('data-focus-visible-added');

let button: HTMLButtonElement;
let field: HTMLInputElement;
beforeEach(async () => {
  document.body.innerHTML = '<button>Go</button><input><input type="checkbox">';
  button = document.querySelector('button')!;
  field = document.querySelector('input')!;
  await userEvent.click(document.body, { position: { x: 300, y: 500 } });
});
afterEach(() => Object.defineProperty(document, 'visibilityState', { configurable: true, get: () => 'visible' }));

test('only keyboard users see a ring on a button, everybody sees it on a text field', async () => {
  await userEvent.click(button);
  expect([document.activeElement, marked(button)]).toEqual([button, false]);

  await userEvent.click(field);
  expect(marked(field)).toBe(true);
  await userEvent.click(document.querySelector('[type=checkbox]')!);
  expect([marked(field), marked(document.activeElement!)]).toEqual([false, false]);

  await userEvent.keyboard('{Shift>}{Tab}{Tab}{/Shift}');
  expect([document.activeElement, marked(button)]).toEqual([button, true]);
});

test('who leaves the app with a ring gets it back on return', async () => {
  await userEvent.keyboard('{Tab}');
  await userEvent.click(field);
  const leaveApp = () => {
    Object.defineProperty(document, 'visibilityState', { configurable: true, get: () => 'hidden' });
    document.dispatchEvent(new Event('visibilitychange'));
  };
  field.blur();
  leaveApp();
  button.focus();
  expect(marked(button)).toBe(true);

  await userEvent.click(button);
  button.blur();
  await new Promise((done) => setTimeout(done, 120));
  leaveApp();
  button.focus();
  expect(marked(button)).toBe(false);
});
