import { afterEach, expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { mount } from '../../../test/mount';

const item = (name: string) =>
  `<orvo-tree-item selectable value="${name}"><div slot="item">${name}</div></orvo-tree-item>`;
const markup = (treeAttributes: string, attributes = '') =>
  `<form><orvo-input-container><orvo-label>Unit</orvo-label><orvo-tree-select name="unit" ${attributes}><orvo-tree ${treeAttributes}>
    ${item('Office')}<orvo-tree-item><div slot="item">Stores</div><orvo-tree-branch slot="branch" expandable>${item('Boston')}${item('Queens')}</orvo-tree-branch></orvo-tree-item>
  </orvo-tree></orvo-tree-select></orvo-input-container></form>`;
const field = () => page.getByRole('button', { name: /Unit/ });
const submitted = () => new FormData(document.querySelector('form')!).get('unit');

test.each([1024, 400])('at %i px the tree itself opens, and is back after the choice', async (width) => {
  await page.viewport(width, 800);
  const select = await mount('orvo-tree-select', markup('single-selectable'));
  const tree = select.querySelector('orvo-tree')!;
  const events: string[] = [];
  for (const name of ['orvoPresented', 'orvoDismissed']) select.addEventListener(name, () => events.push(name));

  await userEvent.click(field());
  await userEvent.click(page.getByRole('treeitem', { name: 'Stores' }));
  expect(await select.present()).toBeUndefined();
  await userEvent.click(page.getByRole('treeitem', { name: 'Boston' }));
  await expect.poll(() => events).toEqual(['orvoPresented', 'orvoDismissed']);
  expect([tree.parentElement, tree.checkVisibility(), submitted()]).toEqual([select, false, 'Boston']);
  await expect.element(field()).toHaveAccessibleName('Unit: Boston');
  await expect.poll(() => document.activeElement).toBe(select);
});

test('several choices stay open to the end; a disabled field opens nothing', async () => {
  await page.viewport(1024, 800);
  const select = await mount('orvo-tree-select', markup('multi-selectable', 'multiple'));
  await userEvent.click(field());
  await userEvent.click(page.getByRole('treeitem', { name: 'Office' }));
  await userEvent.click(page.getByRole('treeitem', { name: 'Stores' }));
  await userEvent.click(page.getByRole('treeitem', { name: 'Queens' }));
  await userEvent.keyboard('{Escape}');
  await expect.poll(submitted).toBe('Office,Queens');
  await expect.poll(() => select.getAttribute('aria-expanded')).toBe('false');
  select.disabled = true;
  expect(await select.present()).toBeUndefined();
});

afterEach(() => page.viewport(390, 844));
