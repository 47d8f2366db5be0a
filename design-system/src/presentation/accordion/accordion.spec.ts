/*
 * Runs the accordion and its panels in a browser and checks what users and listeners notice: the
 * order of events, movement by keys, the single mode and the look handed down. Each test mounts
 * its own markup through `accordion`. Opening takes a moment, so most states are polled rather
 * than read at once.
 */
import { expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { mount } from '../../../test/mount';

/**
 * The middle panel is disabled and the last has a role, so one markup serves the tests for keys
 * and for the region.
 */
const accordion = (attributes: string) => `<orvo-accordion ${attributes}>
  <orvo-accordion-panel header="Taxes"><p>18 %</p></orvo-accordion-panel>
  <orvo-accordion-panel header="Hours" disabled><p>38.5</p></orvo-accordion-panel>
  <orvo-accordion-panel header="Deductions" role="region"><p>None</p></orvo-accordion-panel>
</orvo-accordion>`;
const header = (name: string) => page.getByRole('button', { name });
/**
 * Focus inside a shadow root shows up on the document as its host, here the panel, whose `header`
 * names it.
 */
const focused = () => (document.activeElement as HTMLOrvoAccordionPanelElement).header;

test('pointer and keys open a panel; every change is told in order', async () => {
  const host = await mount('orvo-accordion', accordion(''));
  const panel = host.querySelector('orvo-accordion-panel')!;
  const told: string[] = [];
  for (const name of ['Triggered', 'WillOpen', 'WillClose', 'DidOpen', 'DidClose']) {
    host.addEventListener(`orvoAccordionPanel${name}`, () => told.push(name));
  }
  const passedOn = vi.fn();
  host.addEventListener('orvoExpansionContentWasTriggered', passedOn);
  await userEvent.click(header('Taxes'));
  await expect.element(page.getByRole('button', { name: 'Taxes', expanded: true })).toBeVisible();
  await expect.poll(() => told).toEqual(['Triggered', 'WillOpen', 'DidOpen']);
  // The panel is open already, so this must tell nothing: the entries from place 3 on belong to
  // Enter, which reaches the header still focused by the click.
  await panel.expandPanel();
  await userEvent.keyboard('{Enter}');
  await expect.poll(() => told.slice(3)).toEqual(['Triggered', 'WillClose', 'DidClose']);
  expect(passedOn).not.toHaveBeenCalled();
});

test('the arrow keys go around all headers, a disabled one included, which nothing opens', async () => {
  const host = await mount('orvo-accordion', accordion(''));
  await userEvent.tab();
  // Tab lands on the first header; going up from there wraps to the last.
  await userEvent.keyboard('{ArrowUp}');
  await expect.poll(focused).toBe('Deductions');
  await userEvent.keyboard('{ArrowDown}');
  await expect.poll(focused).toBe('Taxes');
  await userEvent.keyboard('{ArrowDown}');
  await expect.poll(focused).toBe('Hours');
  await userEvent.keyboard('{Enter} ');
  // `force` skips the wait for an enabled element, which `aria-disabled` would never satisfy.
  await userEvent.click(header('Hours'), { force: true });
  expect(host.querySelectorAll('orvo-accordion-panel')[1].active).toBe(false);
  await userEvent.keyboard('{End}');
  await expect.poll(focused).toBe('Deductions');
});

test('with one panel at a time, opening the next closes the last', async () => {
  const host = await mount('orvo-accordion', accordion('single'));
  const [taxes, , deductions] = Array.from(host.querySelectorAll('orvo-accordion-panel'));
  await taxes.expandPanel();
  await expect.element(page.getByText('18 %')).toBeVisible();
  await deductions.expandPanel();
  await expect.poll(() => [taxes.active, deductions.active]).toEqual([false, true]);
  await expect.element(page.getByRole('region', { name: 'Deductions' })).toBeVisible();
});

test('the accordion’s look is its panels’ look, also of those that come later', async () => {
  const host = await mount('orvo-accordion', accordion('heading-level="4" gray-bg'));
  // The panel brings `full-width` itself and gets the gray background from the accordion; neither
  // may displace the other.
  host.insertAdjacentHTML('beforeend', '<orvo-accordion-panel header="Later" full-width></orvo-accordion-panel>');
  await expect.element(page.getByRole('heading', { name: 'Later', level: 4 })).toBeVisible();
  const last = host.querySelector('orvo-accordion-panel:last-child')!;
  expect([...last.classList]).toEqual(
    expect.arrayContaining(['orvo-accordion-panel-gray-bg', 'orvo-accordion-panel-full-width']),
  );
});
