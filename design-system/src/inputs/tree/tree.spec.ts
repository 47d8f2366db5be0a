/*
 * Mounts trees from HTML strings in a browser and drives them with keys and clicks, so the tree,
 * its items and its branches are tested together. Components render a little later than the event
 * that changes them, which is why many results are polled for. The helpers find an item by its
 * value in the whole document, so a value has to be unique within a test.
 */
import { expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { mount } from '../../../test/mount';

const leaf = (name: string, more = '') =>
  `<orvo-tree-item value="${name}" ${more}><div slot="item">${name}</div></orvo-tree-item>`;
/**
 * The branch is expandable but not expanded, so a parent starts closed.
 */
const parent = (name: string, more: string, ...below: string[]) =>
  `<orvo-tree-item value="${name}" ${more}><div slot="item">${name}</div><orvo-tree-branch slot="branch" expandable>${below.join('')}</orvo-tree-branch></orvo-tree-item>`;
const item = (name: string) => document.querySelector<HTMLOrvoTreeItemElement>(`orvo-tree-item[value="${name}"]`)!;
const focused = () => document.activeElement?.getAttribute('value');

const fruit = [
  leaf('Apple'),
  parent('Berries', '', leaf('Blackberry'), leaf('Blueberry')),
  parent('Cars', '', leaf('Audi'), leaf('Volvo')),
];

test('keys walk through what is open, and open and close it', async () => {
  await mount('orvo-tree', `<orvo-tree>${fruit.join('')}</orvo-tree>`);
  // Tab lands on Apple, because the tree gives the tab stop to the first item when none has it.
  await userEvent.tab();
  // Both ends hold: up from Apple and down from Cars stay put. The first ArrowRight opens Berries,
  // the second goes in; the first ArrowLeft comes out of Blueberry, the second closes Berries, so
  // ArrowDown then lands on Cars.
  const steps: [key: string, place: string][] = [
    ['ArrowUp', 'Apple'],
    ['ArrowDown', 'Berries'],
    ['ArrowDown', 'Cars'],
    ['ArrowDown', 'Cars'],
    ['b', 'Apple'], // only what comes after is searched; else the first
    ['b', 'Berries'],
    ['ArrowRight', 'Berries'],
    ['ArrowRight', 'Blackberry'],
    ['End', 'Cars'],
    ['ArrowUp', 'Blueberry'],
    ['ArrowLeft', 'Berries'],
    ['ArrowLeft', 'Berries'],
    ['ArrowDown', 'Cars'],
    ['Enter', 'Cars'],
    ['ArrowDown', 'Audi'],
    ['Home', 'Apple'],
  ];
  for (const [key, place] of steps) {
    await userEvent.keyboard(`{${key}}`);
    await expect.poll(focused, { message: `after ${key}` }).toBe(place);
    // A poll for a place that doesn't change passes at once, perhaps before the branch has
    // rendered. The next key depends on its aria-hidden, so it gets a frame.
    await new Promise(requestAnimationFrame);
  }
  expect(item('Berries').getAttribute('aria-expanded')).toBe('false');
  await userEvent.keyboard('*');
  await expect.poll(() => item('Berries').getAttribute('aria-expanded')).toBe('true');

  await item('Blueberry').select();
  // Blueberry holds the tab stop when its branch closes, so the stop has to move up to Berries.
  await item('Berries').toggleSubTree(); // as by a click
  await expect.poll(() => item('Berries').tabIndex).toBe(0);
});

test('a group is checked with all below it, and says when only some are', async () => {
  const tree = await mount(
    'orvo-tree',
    `<orvo-tree multi-selectable>
      ${parent('Berries', 'selectable-group', leaf('Blackberry', 'selectable'), leaf('Blueberry', 'selectable checked="true"'))}
      ${leaf('Apple', 'selectable')}
    </orvo-tree>`,
  );
  const changed = vi.fn();
  const group = item('Berries');
  // The leaves' events rise through the group as well; comparing the target leaves them out.
  group.addEventListener('orvoTreeItemChanged', ({ target }) => target === group && changed());
  await expect.poll(() => group.getAttribute('aria-checked')).toBe('mixed');
  expect(changed).not.toHaveBeenCalled();

  await userEvent.click(group.querySelector('[slot="item"]')!);
  await expect.poll(() => group.getAttribute('aria-checked')).toBe('true');
  // Berries isn't in the list, because a group's own value doesn't count.
  expect(await tree.getTreeValue()).toEqual(['Blackberry', 'Blueberry']);

  await group.expand();
  const mark = () => item('Blackberry').shadowRoot!.querySelector('orvo-checkbox-icon')!;
  await expect.poll(() => mark().getBoundingClientRect().height).toBeGreaterThan(0);
  // If mark and row both toggled on this click, Blackberry would end up checked again.
  await userEvent.click(mark());
  await expect.poll(() => group.getAttribute('aria-checked')).toBe('mixed');
  expect(await tree.getTreeValue()).toEqual(['Blueberry']);
});

test('one choice replaces the other, and the chosen one stays when it is chosen again', async () => {
  const tree = await mount(
    'orvo-tree',
    `<orvo-tree single-selectable>${leaf('Apple', 'selectable')}${leaf('Pear', 'selectable')}</orvo-tree>`,
  );
  await userEvent.tab();
  // Space chooses Apple, ArrowDown moves to Pear, and Space chooses Pear, which unchecks Apple.
  await userEvent.keyboard(' {ArrowDown} ');
  expect(await tree.getTreeValue()).toBe('Pear');
  expect(item('Apple').checked).toBe(false);

  const changed = vi.fn();
  tree.addEventListener('orvoTreeItemChanged', (event) => changed((event as CustomEvent).detail.checked));
  await userEvent.click(item('Pear').shadowRoot!.querySelector('orvo-radio-icon')!);
  expect(await tree.getTreeValue()).toBe('Pear');
  expect(changed).toHaveBeenCalledExactlyOnceWith(true);
});

test('an item that is a link is followed by Enter and by a click', async () => {
  const tree = await mount(
    'orvo-tree',
    '<orvo-tree><orvo-tree-item><a slot="item" href="#pay">Pay</a></orvo-tree-item></orvo-tree>',
  );
  // Preventing the default keeps the test page from going to #pay.
  const followed = vi.fn((event: Event) => event.preventDefault());
  tree.querySelector('a')!.addEventListener('click', followed);
  await userEvent.tab();
  await userEvent.keyboard('{Enter}');
  await userEvent.click(tree.querySelector('a')!);
  // One comes from Enter, which the item turns into a click on the link, and one from the mouse.
  expect(followed).toHaveBeenCalledTimes(2);
  expect(await tree.getTreeValue()).toBeNull();
});
