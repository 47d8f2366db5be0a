/*
 * Checks the popover in a real browser: the order of fallback placements, the ways to close it,
 * its place beside the trigger, the full-screen form and the events of a dismissal. The tests that
 * need a popover go through one helper, which mounts a page, opens the popover by a real click and
 * records its events by name. Sizes and focus are read from the live layout, so values that settle
 * later are polled.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { mount } from '../../../test/mount';
import { getFallbackPositions } from './popover-positions';

/**
 * The listener is added before the viewport changes, so the event can't be missed. The new size
 * must differ from the current one, as without a resize event the promise never settles.
 */
const setWindow = async (width: number, height = 844) => {
  const resized = new Promise((resolve) => addEventListener('resize', resolve, { once: true }));
  await page.viewport(width, height);
  await resized;
};

// Drops inline styles left on the body, so that one test's page state doesn't affect the placement
// in the next.
afterEach(() => {
  document.body.removeAttribute('style');
});

/**
 * Returns once the popover reports itself presented. The listeners are added before the click, so
 * the recorded list also holds the two events of the opening; a larger top moves the trigger down
 * and takes away the room below it.
 */
async function open(attributes = '', top = 100) {
  const popover = await mount(
    'orvo-popover',
    `<div style="height: 90vh"><button id="trigger" aria-label="Help" style="position: absolute; top: ${top}px; left: 120px; height: 40px">?</button>
     <input id="field" style="position: absolute; top: 400px"><main><p id="text">Text</p></main>
     <orvo-popover ${attributes}>What this means <a href="#x">More</a></orvo-popover></div>`,
  );
  const trigger = document.getElementById('trigger')!;
  const events = vi.fn();
  for (const name of ['WillPresent', 'DidPresent', 'WillDismiss', 'DidDismiss']) {
    popover.addEventListener(`orvoPopover${name}`, () => void events(name));
  }
  trigger.addEventListener('click', () => void popover.present(trigger));
  await userEvent.click(trigger);
  await expect.poll(() => popover.presented).toBe(true);
  return { popover, trigger, events };
}

test('each position falls back along its own side first', () => {
  expect(getFallbackPositions('bottom')).toEqual([
    'bottom',
    'bottom-start',
    'bottom-end',
    'top',
    'top-start',
    'top-end',
  ]);
  expect(getFallbackPositions('left-end')).toEqual([
    'left-end',
    'left',
    'left-start',
    'right-end',
    'right',
    'right-start',
  ]);
  expect(() => getFallbackPositions('middle')).toThrow('Invalid side');
  expect(() => getFallbackPositions('top-middle')).toThrow('Invalid alignment');
});

test('it opens beside its trigger and closes by key, tap and the way back, once each', async () => {
  // The last entry is the id that must hold the focus afterwards: a tapped field keeps it, every
  // other way gives it back to the trigger.
  const ways: [string, () => unknown, string][] = [
    ['Escape', () => userEvent.keyboard('{Escape}'), 'trigger'],
    ['a tap on text', () => userEvent.click(document.getElementById('text')!), 'trigger'],
    ['a tap on a field', () => userEvent.click(document.getElementById('field')!), 'field'],
    ['the trigger again', () => userEvent.click(document.getElementById('trigger')!), 'trigger'],
    ['back', () => dispatchEvent(new PopStateEvent('popstate')), 'trigger'],
  ];
  for (const [name, close, focused] of ways) {
    const { popover, trigger, events } = await open();
    expect(popover.getAttribute('aria-label')).toBe('Help');
    // The 8 is the default offset, and the default placement is below the trigger.
    expect(popover.getBoundingClientRect().top).toBe(trigger.getBoundingClientRect().bottom + 8);
    await expect.poll(() => document.activeElement?.textContent, { message: name }).toBe('More');
    await close();
    await expect.poll(() => popover.checkVisibility(), { message: name }).toBe(false);
    // One tap sends both pointerup and click, yet the popover may report only one dismissal. On
    // the trigger the click first runs present, which returns as the popover is still presented,
    // and then reaches the document and closes it.
    expect(events.mock.calls.flat(), name).toEqual(['WillPresent', 'DidPresent', 'WillDismiss', 'DidDismiss']);
    await expect.poll(() => document.activeElement?.id, { message: name }).toBe(focused);
  }
});

test('without room below it opens above, also after its text has changed', async () => {
  const { popover, trigger, events } = await open('', 780);
  const gap = () => trigger.getBoundingClientRect().top - popover.getBoundingClientRect().bottom;
  expect(gap()).toBe(8);
  // The text node itself is changed, since the popover observes character data and not added or
  // removed nodes.
  popover.querySelector('a')!.firstChild!.nodeValue = 'Much more about it, so that there are several lines '.repeat(3);
  await expect.poll(gap).toBe(8);
  await popover.dismiss();
  events.mockClear();
  popover.querySelector('a')!.firstChild!.nodeValue = 'Less';
  // Gives the mutation observer time to run; a closed popover must neither report nor open because
  // its text changed.
  await new Promise((resolve) => setTimeout(resolve, 50));
  expect(events).not.toHaveBeenCalled();
  expect(popover.presented).toBe(false);
});

test('a small phone shows it in full, and puts it back in its place', async () => {
  // 380 equals the default breakpoint, which still counts as full screen.
  await setWindow(380);
  const { popover } = await open('header-title="Overtime"');
  const place = document.querySelector('main')!;
  expect(popover.getBoundingClientRect()).toMatchObject({ x: 0, y: 0, width: 380, height: 844 });
  expect(place.closest('[inert]')).not.toBeNull();
  await expect.poll(() => popover.querySelector('.popover-header-close-btn.hydrated')).not.toBeNull();
  popover.querySelector<HTMLElement>('.popover-header-close-btn')!.click();
  // No waiting is needed here: the close button dismisses synchronously, including the move back
  // and the end of the inert state.
  expect(popover.previousElementSibling).toBe(place);
  expect(place.closest('[inert]')).toBeNull();
  await setWindow(390);
  await popover.present(document.getElementById('trigger')!);
  expect(popover.getBoundingClientRect().width).toBeLessThan(380);
});

test('two dismissals both report, also of a closed popover', async () => {
  const { popover, events } = await open();
  await popover.dismiss(1, 'a');
  // Asked for before the second dismissal, so the promise catches that one and not the first.
  const detail = popover.onDidDismiss();
  await popover.dismiss(2, 'b');
  expect(await detail).toEqual({ data: 2, role: 'b' });
  // Two events come from the opening and two from each dismissal: 2 + 2 + 2 = 6.
  expect(events).toHaveBeenCalledTimes(6);
});
