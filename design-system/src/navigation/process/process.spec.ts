/*
 * Checks the process, its steps and its menu in a browser, mostly by comparing lists of step
 * names. One fixture has an order and starts with just step 1 active; the other has none, with
 * three sub-steps under step 2 and a heading before step 3. mountProcess also records the
 * selection events, so a test can compare the state of the steps with what the page was told. Some
 * state settles after a call or click has returned, and those expectations poll.
 */
import { expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { mount } from '../../../test/mount';

const step = (name: string, attributes = '') =>
  `<orvo-process-item step="${name}" label="Step ${name}" ${attributes}></orvo-process-item>`;
const linear = `<orvo-process>${step('1', 'is-active is-selected')}${step('2')}${step('3')}</orvo-process>`;
/**
 * Six steps, but five to walk through: 1, 2a, 2b, 2c and 3. Step 2 merely opens its sub-steps, so
 * goToItem(1) means 2a here.
 */
const nested = `<orvo-process is-non-linear>
  ${step('1', 'is-selected')}${step('2')}
  <orvo-expansion-content>${step('2a')}${step('2b')}${step('2c')}</orvo-expansion-content>
  <orvo-label>Later</orvo-label>${step('3')}
</orvo-process>`;

const item = (name: string) => document.querySelector<HTMLOrvoProcessItemElement>(`[step="${name}"]`)!;
/**
 * Names come in document order, whatever order the flags were set in. Parents count too: with 2b
 * selected the list is 2, 2b.
 */
const names = (state: 'isSelected' | 'isActive' | 'isCompleted' | 'isInProgress' | 'isFinal') =>
  Array.from(document.querySelectorAll('orvo-process-item')).flatMap((one) => (one[state] ? one.step : []));

async function mountProcess(html: string) {
  const process = await mount('orvo-process', html);
  const selected = vi.fn();
  process.addEventListener('orvoProcessItemSelected', (event) => selected(event.detail.step));
  return { process, told: () => selected.mock.calls.flat() };
}

test('steps with an order open one after the other', async () => {
  const { process, told } = await mountProcess(linear);
  await process.next();
  expect(names('isSelected')).toEqual(['1']);
  item('2').click();
  // Positions count from 0, so 2 is step 3, which is still locked, and 9 is past the end. Neither
  // call emits an event.
  await process.goToItem(2);
  await process.goToItem(9);
  expect(told()).toEqual([]);
  // Completing unlocks step 2 without going there; next then selects it and causes the first
  // event.
  await process.setCurrentItemComplete();
  await process.next();
  expect([names('isSelected'), names('isActive'), told()]).toEqual([['2'], ['1', '2'], ['2']]);
  await userEvent.click(item('1'));
  expect([names('isSelected'), told()]).toEqual([['1'], ['2', '1']]);
  // Step 3 becomes active although the first flag is false, because a step that is not completed
  // goes through incompleteItem, which sets isActive.
  await process.setItemState(2, false, false, false);
  expect(names('isActive')).toEqual(['1', '2', '3']);
  // Steps 2 and 3 are locked again; step 1 loses its completion but stays active.
  await process.resetSucceedingSteps(0);
  expect([names('isActive'), names('isCompleted')]).toEqual([['1'], []]);
});

test('after a reset the first step is shown, whatever was selected', async () => {
  const { process } = await mountProcess(linear);
  await process.setCurrentItemComplete();
  await process.next();
  await process.resetItems();
  expect([names('isSelected'), names('isActive'), names('isCompleted')]).toEqual([['1'], ['1'], []]);
});

test('a page may select a step itself, as after going back', async () => {
  const { process } = await mountProcess(linear);
  await process.setCurrentItemComplete();
  await process.next();
  // The process still remembers step 2 as the last one it showed. It looks for the selected flag
  // first and finds step 1, which is completed, so next leads to 2.
  item('2').isSelected = false;
  item('1').isSelected = true;
  await process.next();
  expect(names('isSelected')).toEqual(['2']);
});

test('steps without an order can be gone to at any time, and sub-steps tell how far their step is', async () => {
  const { process, told } = await mountProcess(nested);
  await expect.poll(() => names('isActive')).toHaveLength(6);
  // 2c ends its section because a heading follows the content around it; 3 has nothing after it.
  expect(names('isFinal')).toEqual(['2c', '3']);
  await userEvent.click(item('2')); // opens its sub-steps
  await expect.poll(() => item('2a').checkVisibility()).toBe(true);
  await userEvent.click(item('2b'));
  await expect.poll(() => names('isSelected')).toEqual(['2', '2b']);
  // One of three sub-steps done puts step 2 in progress.
  await item('2b').completeItem();
  expect([names('isInProgress'), names('isCompleted')]).toEqual([['2'], ['2b']]);
  await item('2a').completeItem();
  await item('2c').completeItem();
  expect([names('isInProgress'), names('isCompleted')]).toEqual([[], ['2', '2a', '2b', '2c']]);
  // From 2b to 2c, then out of the sub-steps to 3, which takes the selection from step 2 as well.
  await process.next();
  await process.next();
  await expect.poll(() => names('isSelected')).toEqual(['3']);
  // Opening step 2 was not a selection, so it does not appear here.
  expect(told()).toEqual(['2b', '2c', '3']);
  // Goes to 2a, which marks step 2 as selected too, so the reset has both to clear.
  await process.goToItem(1);
  await process.resetItems();
  expect(names('isSelected')).toEqual(['1']); // nor the step around the last one
});

test('who goes on to a sub-step that was closed sees it', async () => {
  const { process } = await mountProcess(nested);
  // Goes to 2a and then 2b, past step 2. next does not wait for the content to open, hence the
  // polling.
  await process.next();
  await process.next();
  await expect.poll(() => item('2a').checkVisibility()).toBe(true);
  await expect.poll(() => item('2').getAttribute('aria-expanded')).toBe('true');
  await userEvent.click(item('2'));
  await expect.poll(() => item('2a').checkVisibility()).toBe(false);
});

test('arrow keys reach every step, also past a heading, and go around', async () => {
  await mountProcess(nested);
  await userEvent.tab();
  const focused = () => (document.activeElement as HTMLOrvoProcessItemElement).step;
  const walk: string[] = [focused()];
  for (const key of ['Down', 'Down', 'Down', 'Up']) {
    await userEvent.keyboard(`{Arrow${key}}`);
    walk.push(focused());
  }
  // The closed sub-steps are skipped and the ends join: down from 3 gives 1, up from 1 gives 3.
  expect(walk).toEqual(['1', '2', '3', '1', '3']);
  await userEvent.keyboard('{Enter}');
  await expect.poll(() => names('isSelected')).toEqual(['3']);
});

test.each([false, true])(
  'the menu shows the process itself, and closes after a choice (dialog: %s)',
  async (isMobile) => {
    const menu = await mount('orvo-process-menu', `<orvo-process-menu header="Feedback">${linear}</orvo-process-menu>`);
    menu.isMobile = isMobile;
    const process = menu.querySelector('orvo-process')!;
    const chosen = vi.fn();
    const byKeyboard = vi.fn();
    menu.addEventListener('orvoProcessMenuItemSelected', (event) => chosen(event.detail.step, event.detail.index));
    menu.addEventListener('orvoProcessOpened', byKeyboard);
    await process.setCurrentItemComplete();
    const button = page.getByRole('button', { name: 'Step 1 of 3' });
    await userEvent.click(button);
    await userEvent.click(item('2'));
    await expect.poll(() => chosen.mock.calls).toEqual([['2', 1]]);
    await expect.poll(() => item('2').checkVisibility()).toBe(false);
    // The mouse opened it, so the keyboard event stays away; the process is back inside the menu
    // after the dialog had moved it out.
    expect([byKeyboard.mock.calls.length, menu.contains(process)]).toEqual([0, true]);
    (page.getByRole('button', { name: 'Step 2 of 3' }).element() as HTMLElement).focus();
    await userEvent.keyboard('{Enter}');
    await expect.poll(() => byKeyboard.mock.calls.length).toBe(1);
    await expect.poll(() => document.activeElement).toBe(item('2'));
    menu.remove(); // the user has gone back
    await expect.poll(() => document.querySelector('orvo-dialog')).toBeNull();
  },
);

test('without an order the button tells the header and how much is done', async () => {
  const menu = await mount(
    'orvo-process-menu',
    `<orvo-process-menu header="Onboarding" is-non-linear>${nested}</orvo-process-menu>`,
  );
  await item('1').completeItem();
  await expect.element(page.getByRole('button', { name: 'Onboarding' })).toBeVisible();
  // Step 2 is not counted, so the share is one of 1, 2a, 2b, 2c and 3.
  await expect.poll(() => menu.querySelector('orvo-progress-linear')!.value).toBe(1 / 5);
});
