import { expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { mount } from '../../../test/mount';

const panelWith = (active: string) => `<orvo-tab-bar-panel>
  <orvo-tab-bar>
    ${['pay', 'tax', 'none'].map((id) => `<orvo-tab identifier="${id}" label="${id}" is-active="${id === active}"></orvo-tab>`).join('')}
  </orvo-tab-bar>
  <section id="pay">Statements</section><section id="tax">Tax forms</section>
</orvo-tab-bar-panel>`;

const shown = () =>
  Array.from(document.querySelectorAll('section')).flatMap((one) => (one.checkVisibility() ? one.id : []));
const active = () =>
  Array.from(document.querySelectorAll('orvo-tab')).flatMap((tab) => (tab.isActive ? tab.identifier : []));
const tab = (name: string) => page.getByRole('tab', { name });

test('exactly one container is shown, whatever is chosen', async () => {
  const panel = await mount('orvo-tab-bar-panel', panelWith('pay'));
  const chosen = vi.fn();
  const bar = panel.querySelector('orvo-tab-bar')!;
  bar.addEventListener('orvoTabSelected', (event) => chosen(event.detail.identifier));
  expect(shown()).toEqual(['pay']);
  await userEvent.click(tab('tax'));
  expect(shown()).toEqual(['tax']);
  await expect.poll(active).toEqual(['tax']);
  await userEvent.click(tab('tax'));
  expect(shown()).toEqual(['tax']);
  await userEvent.click(tab('none'));
  expect(shown()).toEqual(['tax']);
  await userEvent.click(tab('pay')); // before the line under "none" has arrived
  await expect.poll(active).toEqual(['pay']);
  expect([shown(), chosen.mock.calls.flat()]).toEqual([['pay'], ['tax', 'none', 'pay']]);
  await expect.element(page.getByRole('tabpanel', { name: 'pay' })).toHaveTextContent('Statements');
});

test('the line goes from tab to tab, as wide as each', async () => {
  const bar = await mount(
    'orvo-tab-bar',
    `<orvo-tab-bar><orvo-tab identifier="a" is-active style="width: 108px"></orvo-tab><orvo-tab identifier="b" style="width: 58px"></orvo-tab></orvo-tab-bar>`,
  );
  const line = bar.querySelector('orvo-tab')!.shadowRoot!.querySelector<HTMLElement>('.underline')!;
  await bar.selectTab(1);
  expect(line.style.transform).toBe('translateX(108px) scaleX(0.5)');
  await expect.poll(active).toEqual(['b']);
  expect(line.style.transform).toBe('');
});

test('a bar that isn’t on the screen changes its tab too', async () => {
  const bar = await mount(
    'orvo-tab-bar',
    '<orvo-tab-bar hidden><orvo-tab identifier="a" is-active></orvo-tab><orvo-tab identifier="b"></orvo-tab></orvo-tab-bar>',
  );
  await bar.selectTab(1);
  await expect.poll(active).toEqual(['b']);
});

test('arrow keys move the focus; Enter, or the focus alone, chooses', async () => {
  const panel = await mount('orvo-tab-bar-panel', panelWith('tax'));
  await userEvent.tab();
  await expect.element(tab('tax')).toHaveFocus();
  await userEvent.keyboard('{ArrowRight}{ArrowRight}');
  await expect.element(tab('pay')).toHaveFocus();
  expect(shown()).toEqual(['tax']);
  await userEvent.keyboard('{Enter}');
  expect(shown()).toEqual(['pay']);
  for (const one of panel.querySelectorAll('orvo-tab')) one.setActiveOnFocus = true;
  await userEvent.keyboard('{ArrowRight}');
  expect(shown()).toEqual(['tax']);
});

test('a page can mark another tab as the active one', async () => {
  const panel = await mount('orvo-tab-bar-panel', panelWith('pay'));
  panel.querySelectorAll('orvo-tab')[1].isActive = true;
  await expect.poll(active).toEqual(['tax']);
  expect(shown()).toEqual(['tax']);
});
