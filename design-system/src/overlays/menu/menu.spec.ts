/*
 * Opens menus in a browser and checks what a page and its user get from them: the events and their
 * order, the focus, the rows drawn and the number of popovers. Every test mounts its page through
 * `menuWith`, which also hands back a running log of the menu's events. The popover is looked up
 * in the whole document and not inside the menu element. Opening, closing and redrawing are
 * asynchronous, so most expectations poll, and a plain `expect` follows where an earlier wait has
 * already settled the matter.
 */
import { expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { mount } from '../../../test/mount';

/**
 * Only `target` is given. The menu then sees no key code, as if no key had opened it, and takes
 * the button as the element to open beside.
 */
const open = (menu: HTMLOrvoMenuElement) =>
  menu.present({ target: document.querySelector('#open') } as unknown as Event);
const popovers = () => document.querySelectorAll('orvo-interactive-popover').length;
const rows = () => [...document.querySelectorAll('orvo-select-item')].map((row) => row.label);

/**
 * `attributes` goes into the tag as written, so 'multiple live-update' switches on two properties.
 */
async function menuWith(items: string, attributes = '') {
  const menu = await mount(
    'orvo-menu',
    `<orvo-button id="open">Open</orvo-button><orvo-button id="other">Other</orvo-button><orvo-menu ${attributes}>${items}</orvo-menu>`,
  );
  const events: unknown[] = [];
  for (const name of ['Presented', 'WillDismiss', 'Dismissed', 'Changed']) {
    menu.addEventListener(`orvoMenu${name}`, (event) => {
      // A choice is logged as its value and the other events by name, so one array shows both the
      // order and what was chosen.
      events.push(name === 'Changed' ? (event as CustomEvent).detail.value : name);
    });
  }
  return { menu, events };
}

test('a choice closes the menu and is reported after it', async () => {
  const { menu, events } = await menuWith(
    '<orvo-menu-item value="edit">Edit</orvo-menu-item><orvo-menu-item value="">Nothing</orvo-menu-item><orvo-menu-item disabled value="x">Mon, May 6</orvo-menu-item>',
  );
  const around = vi.fn();
  document.body.addEventListener('click', around);
  const clicked = vi.fn();
  menu.firstElementChild!.addEventListener('click', clicked);

  // Not awaited, so the second call starts while the first is under way. Both can get past the
  // first check in `present`; the `??=` in `createAndPresent` then gives them one promise.
  const first = open(menu);
  expect(await open(menu)).toBe(await first); // a double tap
  expect(popovers()).toBe(1);
  await userEvent.click(page.getByRole('menuitem', { name: 'Edit' }));
  await expect.poll(() => events).toEqual(['Presented', 'WillDismiss', 'Dismissed', 'edit']);
  expect(clicked).toHaveBeenCalledOnce();
  // Clicking the row also clicks its entry, and the menu stops that click at its own element. The
  // row's own click may still reach the body, so only clicks from within the menu count here.
  expect(around.mock.calls.filter(([event]) => menu.contains(event.target as Node))).toEqual([]);
  document.body.removeEventListener('click', around);

  // Emptied in place, because the listeners hold on to this very array.
  events.length = 0;
  await open(menu);
  (document.querySelector('orvo-select-item:nth-of-type(3)') as HTMLElement).click();
  expect(popovers()).toBe(1); // a disabled entry does nothing
  await userEvent.click(page.getByRole('menuitem', { name: 'Nothing' }));
  // An empty value closes the menu but reports no choice. A change would be emitted in the same
  // handler as 'Dismissed', so it would already be in the log here.
  await expect.poll(() => events).toEqual(['Presented', 'WillDismiss', 'Dismissed']);
});

test('a menu that comes late doesn’t open over another page, and opens the next time', async () => {
  const { menu, events } = await menuWith('<orvo-menu-item value="edit">Edit</orvo-menu-item>');
  const trigger = document.querySelector<HTMLElement>('#open')!;
  const opening = open(menu);
  // Hidden while the popover is still on its way: a trigger without a box on the page makes the
  // menu dismiss itself before it has presented, hence no 'Presented' below.
  trigger.hidden = true;
  await opening;
  await expect.poll(popovers).toBe(0);
  expect(events).toEqual(['WillDismiss', 'Dismissed']);
  trigger.hidden = false;
  await open(menu);
  await expect.element(page.getByRole('menuitem', { name: 'Edit' })).toBeVisible();
});

test('a tap beside the menu closes it and does nothing else', async () => {
  const { menu, events } = await menuWith('<orvo-menu-item value="edit">Edit</orvo-menu-item>');
  const other = document.querySelector<HTMLElement>('#other')!;
  const pressed = vi.fn();
  other.addEventListener('click', pressed);
  await open(menu);
  const box = other.getBoundingClientRect();
  // The point lies 10 pixels inside the other button, but the click is aimed at the body and
  // forced, since the open menu's backdrop is what should receive it.
  await userEvent.click(document.body, { position: { x: box.x + 10, y: box.y + 10 }, force: true });
  await expect.poll(() => events).toEqual(['Presented', 'WillDismiss', 'Dismissed']);
  expect(pressed).not.toHaveBeenCalled();
});

test('opened by keyboard it is walked through and closed by keyboard', async () => {
  const { menu, events } = await menuWith(
    ['a', 'b', 'c'].map((value) => `<orvo-menu-item value="${value}">${value}</orvo-menu-item>`).join(''),
  );
  const trigger = document.querySelector<HTMLOrvoButtonElement>('#open')!;
  trigger.addEventListener('orvoMenuTrigger', (event) => void menu.present(event));
  await userEvent.tab();
  await userEvent.keyboard('{Enter}');
  // The trigger's text is 'Open', so an empty text means that the focus has left it. Only then is
  // a row's label worth reading.
  await expect.poll(() => document.activeElement?.textContent ?? '').toBe('');
  await expect.poll(() => (document.activeElement as HTMLOrvoSelectItemElement).label).toBe('a');
  expect(trigger.getAttribute('aria-expanded')).toBe('true');
  // The walk starts at 'a' and wraps at both ends: up from 'a' gives 'c', down from 'c' gives 'a'.
  for (const [key, label] of [
    ['ArrowUp', 'c'],
    ['ArrowDown', 'a'],
    ['End', 'c'],
    ['ArrowUp', 'b'],
  ]) {
    await userEvent.keyboard(`{${key}}`);
    await expect.poll(() => (document.activeElement as HTMLOrvoSelectItemElement).label).toBe(label);
  }
  await userEvent.keyboard('{Enter}');
  await expect.poll(() => events.at(-1)).toBe('b');
  await expect.poll(() => document.activeElement).toBe(trigger);
  expect(trigger.getAttribute('aria-expanded')).toBe('false');

  // Works without another Tab only because closing gave the focus back to the trigger.
  await userEvent.keyboard('{Enter}');
  await expect.poll(() => document.activeElement?.localName).toBe('orvo-select-item');
  await userEvent.keyboard('{Escape}');
  await expect.poll(popovers).toBe(0);
  expect(events.at(-1)).toBe('Dismissed');
});

test('a choice in a sub-menu closes both and reaches the first menu', async () => {
  const { menu, events } = await menuWith(
    '<orvo-menu-item opens="add">Add</orvo-menu-item><orvo-menu-item value="remove">Remove</orvo-menu-item>',
  );
  // The sub-menu stands beside the first menu. Nested in it, its entries would be read as entries
  // of the first menu too, and its events would bubble into the log.
  document.body.insertAdjacentHTML(
    'beforeend',
    '<orvo-menu id="add"><orvo-menu-item value="unit">Unit</orvo-menu-item></orvo-menu>',
  );
  await open(menu);
  await userEvent.hover(page.getByRole('menuitem', { name: 'Add' }));
  await expect.poll(popovers).toBe(2);
  await userEvent.hover(page.getByRole('menuitem', { name: 'Remove' }));
  await expect.poll(popovers).toBe(1);
  await userEvent.click(page.getByRole('menuitem', { name: 'Add' }));
  await userEvent.click(page.getByRole('menuitem', { name: 'Unit' }));
  await expect.poll(popovers).toBe(0);
  // 'unit' is an entry of the sub-menu, yet the first menu reports it, after its own dismissal.
  expect(events.slice(1)).toEqual(['WillDismiss', 'Dismissed', 'unit']);
});

test('the arrow keys lead into a sub-menu and back', async () => {
  const { menu } = await menuWith('<orvo-menu-item opens="add">Add</orvo-menu-item>');
  document.body.insertAdjacentHTML(
    'beforeend',
    '<orvo-menu id="add"><orvo-menu-item value="unit">Unit</orvo-menu-item></orvo-menu>',
  );
  await open(menu);
  const focused = () => (document.activeElement as HTMLOrvoSelectItemElement).label;
  await userEvent.keyboard('{ArrowDown}');
  await expect.poll(focused).toBe('Add');
  // A sub-menu takes the focus only if a key opened it; one opened by hovering leaves it in the
  // parent.
  await userEvent.keyboard('{ArrowRight}');
  await expect.poll(focused).toBe('Unit');
  await userEvent.keyboard('{ArrowLeft}');
  await expect.poll(focused).toBe('Add');
  expect(popovers()).toBe(1);

  await userEvent.keyboard('{ArrowRight}');
  await expect.poll(focused).toBe('Unit');
  await userEvent.keyboard('{Enter}');
  await expect.poll(popovers).toBe(0);
  await expect.poll(() => document.activeElement?.id).toBe('open');
});

test('the open list follows its entries when the page wants it', async () => {
  const { menu } = await menuWith('<orvo-menu-item value="a">A</orvo-menu-item>', 'live-update');
  await open(menu);
  // The changed entry renders again and announces it, and `live-update` lets the menu pass the new
  // entries to the open list.
  menu.querySelector('orvo-menu-item')!.metaLabel = 'new';
  await expect.poll(() => document.querySelector('orvo-select-item')!.metaLabel).toBe('new');
  expect(popovers()).toBe(1);
});

test('ready-made options win, are searched, and stay as the page made them', async () => {
  // Frozen, so that any write to an option would throw. The values are objects, so the last check
  // can prove that the very same one comes back.
  const items = ['Overtime', 'Regular', 'Time off'].map((label) => Object.freeze({ label, value: { label } }));
  const { menu, events } = await menuWith('<orvo-menu-item>Ignored</orvo-menu-item>', 'filterable');
  menu.items = items;
  await open(menu);
  await expect.poll(rows).toEqual(['Overtime', 'Regular', 'Time off']);
  await userEvent.fill(page.getByRole('searchbox'), 'TIME');
  // Case is ignored and a match may lie inside a word: 'TIME' finds 'Overtime' as well as 'Time
  // off'.
  await expect.poll(rows).toEqual(['Overtime', 'Time off']);
  await userEvent.fill(page.getByRole('searchbox'), 'zzz');
  await expect.poll(rows).toEqual(['No options found.']);
  await userEvent.fill(page.getByRole('searchbox'), '');
  await userEvent.click(page.getByRole('menuitem', { name: 'Regular' }));
  await expect.poll(() => events.at(-1)).toBe(items[1].value);
});

test('2,000 options: few are drawn, all can be reached', async () => {
  const { menu } = await menuWith('', 'selectable');
  // The selected option lies far down, so the list has to open at row 1000 with only a part of its
  // rows drawn.
  menu.items = Array.from({ length: 2000 }, (_, at) => ({ label: `Option ${at}`, value: at, selected: at === 1000 }));
  await open(menu);
  expect(rows().length).toBeLessThan(100);
  await expect.element(page.getByRole('option', { name: 'Option 1000', exact: true })).toBeInViewport();
  await userEvent.keyboard('{End}');
  await expect.poll(() => (document.activeElement as HTMLOrvoSelectItemElement).label).toBe('Option 1999');
  await userEvent.keyboard('{Home}{ArrowDown}');
  await expect.poll(() => (document.activeElement as HTMLOrvoSelectItemElement).label).toBe('Option 1');
  const box = document.querySelector('orvo-select-item-group')!;
  box.scrollTop = box.scrollHeight;
  await expect.poll(() => rows().length).toBeGreaterThan(60);
});

test('options that the page adds at the end of the list appear in the open menu', async () => {
  const options = (count: number) => Array.from({ length: count }, (_, at) => ({ label: `Option ${at}`, value: at }));
  const { menu } = await menuWith('', 'custom-infinite-scroll');
  menu.items = options(30);
  // New `items` make the menu render, which hands them to the open list. This needs no
  // `live-update`, as `custom-infinite-scroll` is enough.
  menu.addEventListener('orvoScroll', () => (menu.items = options(50)), { once: true });
  await open(menu);
  await expect.poll(() => document.activeElement?.localName).toBe('orvo-select-item');
  const box = document.querySelector('orvo-select-item-group')!;
  box.scrollTop = box.scrollHeight;
  // Read back because the browser limits the position to the last one it can scroll to, which is
  // less than `scrollHeight`.
  const place = box.scrollTop;
  await expect.poll(() => rows().length).toBe(50);
  expect(box.scrollTop).toBe(place);
});

test('ticks outlive a change of the list, and the next opening', async () => {
  const { menu, events } = await menuWith(
    '<orvo-menu-item value="a">A</orvo-menu-item><orvo-menu-item value="b">B</orvo-menu-item>',
    'multiple live-update',
  );
  const ticks = () => [...document.querySelectorAll('orvo-checkbox')].map(({ checked }) => checked);
  const press = async (key: string, label: string) => {
    await userEvent.keyboard(key);
    // The space bar ticks whatever row has the focus, so the move must have arrived first.
    await expect.poll(() => document.activeElement?.textContent).toContain(label);
    await userEvent.keyboard(' ');
  };
  await open(menu);
  await press('{ArrowDown}', 'B');
  await expect.poll(ticks).toEqual([false, true]);
  menu.querySelector('orvo-menu-item')!.metaLabel = 'new';
  await expect.poll(() => document.querySelector('orvo-checkbox')!.textContent).toBe('Anew');
  // The entries themselves are still unselected, as they are written only after closing. The tick
  // at 'B' therefore has to survive in the open list while its options are replaced.
  expect(ticks()).toEqual([false, true]);
  await press('{ArrowUp}', 'A');
  await expect.poll(ticks).toEqual([true, true]);
  await userEvent.click(document.querySelector('orvo-backdrop')!, { position: { x: 5, y: 700 } });
  // With `multiple`, closing by the backdrop is what reports the choice, as a list of options with
  // their ticks.
  await expect.poll(() => events.at(-1)).toMatchObject([{ checked: true }, { checked: true }]);
  await open(menu);
  // After closing, the menu wrote the ticks into its entries by value, and this opening reads them
  // from there.
  expect(ticks()).toEqual([true, true]);
});
