/*
 * Mounts a panel with its content and checks that either one can be moved and the other follows,
 * with the content's events told once and in order. It also covers orders that overtake each other
 * and a panel that begins open.
 */
import { expect, test } from 'vitest';
import { mount } from '../../../test/mount';

const panelWith = (attributes: string) =>
  `<orvo-expansion-panel ${attributes}><h3>Taxes</h3><orvo-expansion-content><button>Explain</button></orvo-expansion-content></orvo-expansion-panel>`;

test('panel and content follow each other, and each change is told in order', async () => {
  const panel = await mount('orvo-expansion-panel', panelWith(''));
  const content = panel.querySelector('orvo-expansion-content')!;
  const button = panel.querySelector('button')!;
  const told: string[] = [];
  for (const name of ['WillTrigger', 'IsExpanding', 'IsCollapsing', 'WasTriggered']) {
    // The two events in the middle carry no detail, so only their name is left after trimming.
    content.addEventListener(`orvoExpansionContent${name}`, (event) =>
      told.push(`${name} ${(event as CustomEvent<{ open: boolean } | null>).detail?.open ?? ''}`.trim()),
    );
  }
  expect(button.checkVisibility()).toBe(false);

  panel.expanded = true;
  // The first event tells the state being left, the last one the state reached.
  await expect.poll(() => told).toEqual(['WillTrigger false', 'IsExpanding', 'WasTriggered true']);
  expect([button.checkVisibility(), await content.isOpen()]).toEqual([true, true]);

  told.length = 0;
  await content.collapse();
  // The content is already closed by now, so this second call must add no events.
  await content.collapse();
  expect([panel.expanded, await panel.isOpen()]).toEqual([false, false]);
  await expect.poll(() => told).toEqual(['WillTrigger true', 'IsCollapsing', 'WasTriggered false']);
  expect(button.checkVisibility()).toBe(false);

  panel.expanded = true;
  panel.expanded = false; // both orders are on their way to the content
  panel.expanded = true;
  // Whatever order arrives in between, the last one set has to win.
  await expect.poll(() => content.isOpen()).toBe(true);
  expect(panel.expanded).toBe(true);
});

test('a panel that begins open shows its content at once', async () => {
  const panel = await mount('orvo-expansion-panel', panelWith('expanded'));
  expect(panel.querySelector('button')!.checkVisibility()).toBe(true);
});
