/*
 * Tests a nested navigation menu through the keyboard, the mouse and its methods. The tests share
 * one menu with groups two levels deep, and small readers tell which groups are open, where the
 * focus is and which entry can be tabbed to. The last test mounts an empty group and fills it
 * through properties instead.
 */
import { expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { mount } from '../../../test/mount';

/**
 * The heading between the entries is no menu item; the arrow keys have to pass over it.
 */
const menu = `<orvo-nav-item-group level="root">
  <orvo-nav-item id="home" value="Home" focusable></orvo-nav-item>
  <h2>Work</h2>
  <orvo-nav-item-group id="pay" header="Pay">
    <orvo-nav-item id="statements" value="Statements"></orvo-nav-item>
    <orvo-nav-item-group id="tax" header="Tax">
      <orvo-nav-item id="w2" value="W-2"></orvo-nav-item>
      <orvo-nav-item id="w4" value="W-4"></orvo-nav-item>
    </orvo-nav-item-group>
  </orvo-nav-item-group>
  <orvo-nav-item-group id="time" header="Time"><orvo-nav-item id="clock" value="Clock"></orvo-nav-item></orvo-nav-item-group>
</orvo-nav-item-group>`;

const mountMenu = () => mount('orvo-nav-item-group', menu);
const group = (id: string) => document.getElementById(id) as HTMLOrvoNavItemGroupElement;
const item = (id: string) => document.getElementById(id) as HTMLOrvoNavItemElement;
const open = () => ['pay', 'tax', 'time'].filter((id) => group(id).expand);
/** Where the focus is: an entry's id, a group's header. */
const focused = () => document.activeElement?.id || (document.activeElement as HTMLOrvoNavItemElement).value;
const tabStops = () => Array.from(document.querySelectorAll('orvo-nav-item')).filter((one) => one.tabIndex === 0);

test('arrow keys walk the menu, open and close it; one entry is the tab stop', async () => {
  await mountMenu();
  await userEvent.tab();
  const after = async (key: string) => {
    await userEvent.keyboard(`{Arrow${key}}`);
    // A fixed pause and not a poll: some keys must leave the focus where it is, which a poll
    // couldn't tell from a move still to come.
    await new Promise((done) => setTimeout(done, 150));
    return focused();
  };
  expect(await after('Left')).toBe('home');
  // Up from the first entry wraps round to the last one of the same level.
  expect(await after('Up')).toBe('Time');
  expect(await after('Down')).toBe('home');
  expect(await after('Down')).toBe('Pay');
  // Left on a closed group at the top has nothing to close and no parent to go to.
  expect(await after('Left')).toBe('Pay');
  expect(await after('Right')).toBe('statements');
  // Wraps within the open group only, from its first entry to its last, which is the header of
  // Tax.
  expect(await after('Up')).toBe('Tax');
  expect(await after('Right')).toBe('w2');
  expect(await after('Up')).toBe('w4');
  expect(await after('Down')).toBe('w2');
  expect(await after('Left')).toBe('Tax');
  // Going Left out of Tax closed it, but Pay, which holds it, stays open.
  expect(open()).toEqual(['pay']);
  expect(await after('Left')).toBe('Pay');
  expect(open()).toEqual([]);
  expect(tabStops().map((one) => one.value)).toEqual(['Pay']);
});

test('collapsing all leaves the branch with the selected entry open', async () => {
  const root = await mountMenu();
  // Selecting an entry opens the groups around it, here two levels.
  item('w4').selected = true;
  await expect.poll(open).toEqual(['pay', 'tax']);
  await root.expandOrCollapse(true);
  expect(open()).toEqual(['pay', 'tax', 'time']);
  await expect.poll(() => item('clock').checkVisibility()).toBe(true);
  // Puts the focus into a group that is about to close, so the tab stop has to move to that
  // group's header.
  item('clock').focus();
  await root.expandOrCollapse(false);
  expect(open()).toEqual(['pay', 'tax']);
  await expect.poll(() => tabStops().map((one) => one.value)).toEqual(['Time']); // not the hidden entry
});

test('clearing the selection closes the groups, except one that stays open', async () => {
  const root = await mountMenu();
  // Pay is the only group that survives the clearing; Tax inside it closes, although it held the
  // selected entry.
  group('pay').maintainOpen = true;
  await root.expandOrCollapse(true);
  item('w4').selected = true;
  await root.deselect();
  expect([open(), item('w4').selected]).toEqual([['pay'], false]);
});

test('a press on a header opens its group; Enter on a link follows it', async () => {
  await mountMenu();
  // The first item found inside a group is its header.
  await userEvent.click(group('time').querySelector('orvo-nav-item')!);
  expect(open()).toEqual(['time']);
  const clicked = vi.fn();
  item('clock').addEventListener('click', clicked);
  item('clock').href = '#clock';
  // The link appears only with a later render, and Enter has nothing to follow before that.
  await expect.poll(() => item('clock').shadowRoot!.querySelector('a')).not.toBeNull();
  item('clock').focus();
  await userEvent.keyboard('{Enter}');
  // One click exactly: following the link must not raise a second one.
  expect([location.hash, clicked.mock.calls.length]).toEqual(['#clock', 1]);
  // The hash belongs to the page and not to the mounted menu, so it is put back by hand.
  location.hash = '';
});

test('rich labels and attributes from a loaded menu run nothing', async () => {
  const owner = await mount('orvo-nav-item-group', '<orvo-nav-item-group></orvo-nav-item-group>');
  // An image rendered as given would fail to load and set the flag on window that is looked for
  // below.
  owner.htmlHeader = '<b>Pay</b><img src="x" onerror="window.wasRun = true">';
  // Browsers ignore the leading space and the line break in such an address, so a plain comparison
  // of its beginning would miss the scheme. The data attribute is the one that must come through.
  owner.htmlAttributes = {
    onclick: 'window.wasRun = true',
    href: ' java\nscript:alert(1)',
    innerHTML: '<i>Markup</i>',
    'data-page': 'pay',
  };
  const header = () => owner.querySelector('orvo-nav-item')!;
  await expect.poll(() => header().shadowRoot!.querySelector('b')?.textContent).toBe('Pay');
  // Would set the flag if the onclick text had become a handler.
  header().click();
  expect([header().getAttribute('data-page'), header().href, 'wasRun' in window]).toEqual(['pay', undefined, false]);
  expect(header().querySelector('i')).toBeNull();
});
