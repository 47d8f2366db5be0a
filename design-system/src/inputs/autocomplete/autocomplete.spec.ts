import { expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { mount } from '../../../test/mount';

const named = (...labels: string[]) => labels.map((label) => ({ label, value: label }));
const rows = () => [...document.querySelectorAll('orvo-select-item')].map((row) => row.label);
const field = () => document.querySelector('orvo-input')!;
const isInField = () => document.activeElement === document.querySelector('input.orvo-native-input');

async function autocompleteWith(results = named('Boston', 'Brooklyn', 'Queens'), attributes = '') {
  const element = await mount(
    'orvo-autocomplete',
    `<orvo-autocomplete ${attributes}><orvo-input aria-label="City"></orvo-input></orvo-autocomplete><button>Elsewhere</button>`,
  );
  element.initialResults = results;
  await new Promise((drawn) => setTimeout(drawn, 30));
  const events: string[] = [];
  for (const name of ['Presented', 'WillDismiss', 'Dismissed']) {
    element.addEventListener(`orvoAutocomplete${name}`, () => events.push(name));
  }
  return { element, events };
}

test('suggests on focus, takes the choice and goes back to the field', async () => {
  const { element, events } = await autocompleteWith();
  const chosen = vi.fn();
  element.addEventListener('orvoSelect', (event) => chosen(event.detail.value));
  await userEvent.click(page.getByRole('textbox'));
  await expect.poll(rows).toEqual(['Boston', 'Brooklyn', 'Queens']);
  expect(isInField()).toBe(true);
  await userEvent.click(page.getByRole('menuitem', { name: 'Brooklyn' }));
  expect(chosen).toHaveBeenCalledExactlyOnceWith('Brooklyn');
  await expect.poll(() => [field().value, rows(), isInField()]).toEqual(['Brooklyn', [], true]);
  expect(events).toEqual(['Presented', 'WillDismiss', 'Dismissed']);
  await element.dismiss();
  expect(events).toHaveLength(3);
});

test('results for the typed text take the place of the first ones', async () => {
  const { element } = await autocompleteWith([]);
  await userEvent.click(page.getByRole('textbox'));
  expect(document.querySelector('orvo-interactive-popover')).toBeNull();
  Object.assign(element, { searchResults: named('Albany'), showSearchResults: true });
  await expect.poll(rows).toEqual(['Albany']);
  element.searchResults = named('Albany', 'Alameda');
  await expect.poll(rows).toEqual(['Albany', 'Alameda']);
  await userEvent.keyboard('al{Enter}');
  await expect.poll(() => field().value).toBe('Albany');
});

test('results that come while the code of the list still loads are the ones shown', async () => {
  const { element } = await autocompleteWith();
  const create = document.createElement.bind(document);
  vi.spyOn(document, 'createElement').mockImplementation((tag: string) => {
    const made = create(tag);
    const loaded = () => new Promise((done) => setTimeout(done, 200));
    return tag === 'orvo-interactive-popover' ? Object.assign(made, { componentOnReady: loaded }) : made;
  });
  const listed = vi.fn();
  element.addEventListener('orvoAutocompletePresented', () =>
    listed(document.querySelector('orvo-menu-container')!.items.map(({ label }) => label)),
  );
  await userEvent.click(page.getByRole('textbox'));
  Object.assign(element, { searchResults: named('Albany'), showSearchResults: true });
  await expect.poll(() => listed.mock.calls).toEqual([[['Albany']]]);
  vi.restoreAllMocks();
});

test('who types in the list goes on in the field', async () => {
  const { events } = await autocompleteWith();
  await userEvent.click(page.getByRole('textbox'));
  await userEvent.keyboard('bo');
  await expect.poll(rows).toHaveLength(3);
  await userEvent.keyboard('{ArrowDown}');
  await expect.poll(() => document.activeElement?.localName).toBe('orvo-select-item');
  await userEvent.keyboard('S');
  await expect.poll(() => [field().value, isInField()]).toEqual(['bos', true]);
  await userEvent.keyboard('{ArrowDown}');
  await expect.poll(() => document.activeElement?.localName).toBe('orvo-select-item');
  await userEvent.keyboard('{Backspace}');
  await expect.poll(() => [field().value, rows(), isInField()]).toEqual(['bo', [], true]);
  expect(events.at(-1)).toBe('Dismissed');
});

test('a tap on something else closes the suggestions and keeps the focus there', async () => {
  await autocompleteWith();
  await userEvent.click(page.getByRole('textbox'));
  await expect.poll(rows).toHaveLength(3);
  const other = page.getByRole('button', { name: 'Elsewhere' });
  (other.element() as HTMLElement).focus();
  await expect.poll(rows).toEqual([]);
  expect(document.activeElement).toBe(other.element());
});

test.each([
  [4, 0],
  [5, 5],
])('a finger on a list of %i suggestions leaves %i open', async (count, left) => {
  await autocompleteWith(named(...'abcde'.slice(0, count)), 'scrolling-element="body"');
  await userEvent.click(page.getByRole('textbox'));
  await expect.poll(rows).toHaveLength(count);
  document.querySelector('orvo-select-item')!.dispatchEvent(new Event('touchmove', { bubbles: true }));
  await new Promise((gone) => setTimeout(gone, 400));
  expect(rows()).toHaveLength(left);
});

test("the page's own content is shown, and comes back", async () => {
  const element = await mount(
    'orvo-autocomplete',
    '<orvo-autocomplete show-custom-search><orvo-input></orvo-input><p slot="custom-content">Recent searches</p></orvo-autocomplete>',
  );
  await userEvent.click(page.getByRole('textbox'));
  const content = document.querySelector('p')!;
  await expect.poll(() => content.checkVisibility() && !!content.closest('orvo-interactive-popover')).toBe(true);
  await element.dismiss();
  await expect.poll(() => !!content.closest('orvo-menu')).toBe(true);
});
