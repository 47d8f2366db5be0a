import { expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { mount } from '../../../test/mount';
import { countThatFits, roomFor, type ToolbarButton } from './toolbar-buttons';

test('buttons fit from the start, with room for what opens the rest', () => {
  const room = roomFor(400, 0);
  expect([room, countThatFits([100, 100, 100, 100, 100], room), countThatFits([100, 100], room)]).toEqual([324, 3, 2]);
});

const labels = ['Approve', 'Decline', 'Forward', 'Export', 'Archive'];

async function mountToolbar(buttons: Partial<ToolbarButton>[], width = 900) {
  const toolbar = await mount('orvo-toolbar', `<div style="width: ${width}px"><orvo-toolbar></orvo-toolbar></div>`);
  toolbar.leftButtons = buttons;
  const shown = () =>
    Array.from(toolbar.querySelectorAll('.orvo-toolbar-button')).flatMap((one) =>
      one.checkVisibility({ visibilityProperty: true }) ? (one.textContent?.trim() ?? '') : [],
    );
  await expect.poll(() => shown().length).toBeGreaterThan(0);
  const resize = (to: number) => (toolbar.parentElement!.style.width = `${to}px`);
  return { toolbar, shown, resize };
}

const more = page.getByRole('button', { name: 'More' });

test('what doesn’t fit moves into the menu, all at once, and comes back', async () => {
  const pressed = vi.fn();
  const buttons = labels.map((label, at) => ({
    label,
    value: `value of ${label}`,
    hasDivider: at === 4,
    clickHandler: () => pressed(label),
  }));
  const { toolbar, shown, resize } = await mountToolbar(buttons);
  expect(shown()).toEqual(labels);
  await expect.element(more).not.toBeInTheDocument();
  const moves: string[] = [];
  toolbar.addEventListener('orvoItemAdded', (event) => moves.push(`-${event.detail.element.textContent}`));
  toolbar.addEventListener('orvoItemRemoved', (event) => moves.push(`+${event.detail.element.textContent}`));
  resize(340);
  await expect.poll(shown).toEqual(labels.slice(0, 2));
  expect(moves).toEqual(['-Archive', '-Export', '-Forward']);
  const chosen = new Promise((hear) =>
    toolbar.addEventListener('orvoMenuChanged', (event) =>
      hear((event as CustomEvent<{ value: string }>).detail.value),
    ),
  );
  await userEvent.click(more);
  await userEvent.click(page.getByRole('menuitem', { name: 'Export' }));
  await expect.poll(() => pressed.mock.calls).toEqual([['Export']]);
  expect(await chosen).toBe('value of Export');
  resize(900);
  await expect.poll(shown).toEqual(labels);
  expect(moves.slice(3)).toEqual(['+Forward', '+Export', '+Archive']);
});

test('a button can stay in the menu, open another element, or turn on and off', async () => {
  document.body.innerHTML = '';
  const { toolbar } = await mountToolbar([
    { tooltip: 'Bold', icon: 'create', selectable: true },
    { label: 'Sort', opens: 'sorting', clickHandler: () => expect.unreachable() },
    { label: 'Print', hidden: true },
  ]);
  const bold = page.getByRole('button', { name: 'Bold' });
  await userEvent.click(bold);
  await expect.element(page.getByRole('button', { name: 'Bold', pressed: true })).toBeVisible();
  expect(toolbar.querySelector('.orvo-toolbar-btn-selected')).not.toBeNull();
  document.body.insertAdjacentHTML('beforeend', '<orvo-popover id="sorting">By name</orvo-popover>');
  await userEvent.click(page.getByRole('button', { name: 'Sort' }));
  await expect.element(page.getByRole('dialog')).toHaveTextContent('By name');
  await userEvent.keyboard('{Escape}');
  await userEvent.click(more);
  await expect.element(page.getByText('Print')).toBeVisible();
});

test('a page can fill either side itself', async () => {
  const toolbar = await mount(
    'orvo-toolbar',
    '<orvo-toolbar><b slot="right">12 people</b><i slot="left">Team</i></orvo-toolbar>',
  );
  const [team, people] = ['i', 'b'].map((tag) => toolbar.querySelector(tag)!.getBoundingClientRect().left);
  expect(team).toBeLessThan(people);
});
