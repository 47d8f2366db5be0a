/*
 * Checks the button from outside, through the events it lets out, the accessible name a browser
 * computes, and the state of the native button in its shadow root. Each test mounts its own
 * markup, acts by pointer, keyboard or script, and counts what arrives. Where a change reaches the
 * native button after a later render, the test polls instead of reading at once.
 */
import { expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { mount } from '../../../test/mount';

const nativeOf = (button: HTMLElement) => button.shadowRoot!.querySelector('button')!;

/**
 * Returns the mock itself, so a test can read both the number of calls and the events passed to
 * them.
 */
function count(target: EventTarget, name: string) {
  const listener = vi.fn();
  target.addEventListener(name, listener);
  return listener;
}

test('one press, by pointer, key or script, is one click and one trigger', async () => {
  const button = await mount('orvo-button', '<orvo-button>Approve</orvo-button>');
  const clicked = count(button, 'click');
  const triggered = count(button, 'orvoMenuTrigger');
  await userEvent.click(button);
  button.focus();
  await userEvent.keyboard('{Enter}');
  await userEvent.keyboard(' ');
  button.click();
  // One each for the pointer, Enter, Space and the scripted click; a click let out by both the
  // host and its native button would make more.
  expect(clicked).toHaveBeenCalledTimes(4);
  expect(triggered).toHaveBeenCalledTimes(4);
  expect(triggered.mock.calls[0][0].detail).toBeInstanceOf(MouseEvent);
});

test('a disabled button is silent and passed by Tab, until it is enabled', async () => {
  const button = await mount('orvo-button', '<orvo-button disabled>Approve</orvo-button><button id="next">n</button>');
  // Listening on the body also catches a click that gets past the host by bubbling.
  const clicked = count(document.body, 'click');
  const triggered = count(button, 'orvoMenuTrigger');
  button.click();
  // Without force the driver would wait for the button to become enabled and the test would time
  // out.
  await userEvent.click(button, { force: true });
  await userEvent.keyboard('{Tab}');
  expect(document.activeElement?.id).toBe('next');
  expect(clicked).not.toHaveBeenCalled();
  expect(triggered).not.toHaveBeenCalled();
  button.disabled = false;
  // The click comes before any wait for a render, so enabling has to take effect at once.
  button.click();
  expect(triggered).toHaveBeenCalledOnce();
});

test('assistive technology hears the host from the native button, also what changes later', async () => {
  const button = await mount(
    'orvo-button',
    '<orvo-button aria-label="Delete" aria-expanded="false" tooltip-text="Delete" description="For good"></orvo-button>',
  );
  const native = nativeOf(button);
  // The label moves to the native button and leaves the host, so that the name isn't announced on
  // both.
  expect(button.hasAttribute('aria-label')).toBe(false);
  expect(native.getAttribute('aria-describedby')).toBe('btn-tooltip btn-desc');
  await expect.element(page.getByRole('button', { name: 'Delete', expanded: false })).toBeInTheDocument();
  button.setAttribute('aria-expanded', 'true');
  await expect.poll(() => native.getAttribute('aria-expanded')).toBe('true');
  // Its source on the host is gone by now, so an update of another attribute must not wipe the
  // name already taken over.
  expect(native.getAttribute('aria-label')).toBe('Delete');
  button.removeAttribute('aria-expanded');
  await expect.poll(() => native.hasAttribute('aria-expanded')).toBe(false);
});

// Covers two routes to the native button: a set of attributes given as a property, and the host's
// own tabindex, whose removal brings back the native default of 0.
test('the native button takes what the page has for it, and returns to the tab order', async () => {
  const button = await mount('orvo-button', '<orvo-button tabindex="-1">Sort</orvo-button>');
  const native = nativeOf(button);
  button.innerButtonsDelegatedAttributes = { 'aria-haspopup': 'menu', 'data-column': 'name' };
  await expect.poll(() => native.getAttribute('aria-haspopup')).toBe('menu');
  expect([native.dataset['column'], native.tabIndex]).toEqual(['name', -1]);
  button.removeAttribute('tabindex');
  await expect.poll(() => native.tabIndex).toBe(0);
});

// A description serves as the name only when there is nothing better: it names the bare icon, but
// beside the text "Delete" it stays out of the name. The exact match matters, as a partial one
// would accept a name with the description appended.
test.each([
  ['<orvo-button icon-only parent-icon="help" description="Explain"></orvo-button>', 'Explain'],
  ['<orvo-button icon-only title="Close"><orvo-icon slot="icon-only" name="close"></orvo-icon></orvo-button>', 'Close'],
  ['<orvo-button description="Cannot be undone">Delete</orvo-button>', 'Delete'],
])('%s is called "%s"', async (html, name) => {
  await mount('orvo-button', html);
  await expect.element(page.getByRole('button', { name, exact: true })).toBeInTheDocument();
});

test('the name of an icon alone follows its title into another language', async () => {
  const button = await mount('orvo-button', '<orvo-button icon-only parent-icon="help" title="Help"></orvo-button>');
  button.title = 'Aide';
  await expect.element(page.getByRole('button', { name: 'Aide' })).toBeVisible();
});

// The type given is submit, yet the native button gets "button": in the role of a link it must not
// send a form.
test('a link acts on Enter, not on Space', async () => {
  const button = await mount('orvo-button', '<orvo-button role="link" type="submit">Open</orvo-button>');
  const clicked = count(button, 'click');
  expect([nativeOf(button).type, nativeOf(button).getAttribute('role')]).toEqual(['button', 'link']);
  button.focus();
  await userEvent.keyboard(' ');
  expect(clicked).not.toHaveBeenCalled();
  await userEvent.keyboard('{Enter}');
  expect(clicked).toHaveBeenCalledOnce();
});

// The second field matters: browsers submit a form with several text fields on Enter only if it
// has a submit button, so this shows that the form knows the button as its own.
test('a submit button submits the form around it once, also by Enter in a field, but not while disabled', async () => {
  const button = await mount(
    'orvo-button',
    '<form><input><input><orvo-button type="submit" name="act" value="save">Save</orvo-button></form>',
  );
  const form = document.querySelector('form')!;
  const clicked = count(form, 'click');
  const submitted = vi.fn((event: SubmitEvent) => {
    // Keeps the test page from navigating away.
    event.preventDefault();
    // Passing the submitter adds its name and value to the data, so "save" proves that the form
    // names the right button as the sender.
    return new FormData(form, event.submitter).get('act');
  });
  form.addEventListener('submit', submitted);
  await userEvent.click(button);
  expect(submitted).toHaveReturnedWith('save');
  expect(clicked).toHaveBeenCalledOnce();
  await userEvent.type(form.querySelector('input')!, 'x{Enter}');
  expect(submitted).toHaveBeenCalledTimes(2);
  button.disabled = true;
  // Enter in a field is blocked by the disabled default button, so the test waits until that state
  // has arrived there.
  await expect.poll(() => nativeOf(button).disabled).toBe(true);
  await userEvent.type(form.querySelector('input')!, '{Enter}');
  expect(submitted).toHaveBeenCalledTimes(2);
});

test('a mark inside an icon-only button is clicked once, wherever the button was hit', async () => {
  const button = await mount(
    'orvo-button',
    '<orvo-button icon-only aria-label="Pay"><orvo-checkbox-icon slot="icon-only">x</orvo-checkbox-icon></orvo-button>',
  );
  const mark = button.querySelector<HTMLElement>('orvo-checkbox-icon')!;
  mark.style.visibility = 'visible'; // other elements stay hidden until they are there
  const clicked = count(mark, 'click');
  // This position is near the button's left edge, beside the mark, so the click has to be passed
  // on to it. The later click hits the mark directly and must not be passed on a second time,
  // which would make the total 3.
  await userEvent.click(button, { position: { x: 3, y: 22 } });
  expect(clicked).toHaveBeenCalledTimes(1);
  await userEvent.click(mark);
  expect(clicked).toHaveBeenCalledTimes(2);
});

test('the look follows the background and the label', async () => {
  const button = await mount('orvo-button', '<div style="background: #005151"><orvo-button></orvo-button></div>');
  expect([...button.classList]).toEqual(expect.arrayContaining(['orvo-on-dark', 'orvo-no-button-text']));
  button.append('Save');
  // The label arrives after the first render, so the class has to follow the slot's content.
  await expect.poll(() => button.classList.contains('orvo-no-button-text')).toBe(false);
  await expect.element(page.getByRole('button', { name: 'Save' })).toBeVisible();
});

// The row is black at 8 percent. Read without its transparency it would count as dark on both
// pages; over white it comes to about 235 of 255 per channel, so the first case must be light.
test.each([
  ['#fff', 'orvo-on-light'],
  ['#005151', 'orvo-on-dark'],
])('on the light shade of a touched row, %s shows through', async (page, look) => {
  const row = `<div style="background: ${page}"><div style="background: rgba(0, 0, 0, 0.08)"><orvo-button>x</orvo-button></div></div>`;
  const button = await mount('orvo-button', row);
  expect(button.classList.contains(look)).toBe(true);
});

test('a button makes room for the badge of its icon', async () => {
  const button = await mount(
    'orvo-button',
    '<orvo-button icon-only aria-label="Filter"><orvo-icon slot="icon-only" name="filter" has-badge badge-value="12" badge-position="middle"></orvo-icon></orvo-button>',
  );
  await expect.poll(() => button.classList.contains('orvo-has-badge')).toBe(true);
  const badge = button.querySelector('orvo-icon')!.shadowRoot!.querySelector('orvo-badge')!;
  // The room needed grows with the measured badge: one 24 pixels wide gives 4 + 6 + 24 - 20 = 14.
  // The comparison allows for a difference below 0.05.
  const space = 4 + 6 + badge.getBoundingClientRect().width - 20;
  expect(parseFloat(getComputedStyle(button).paddingRight)).toBeCloseTo(space, 1);
});

// With "parent" the badge looks up the background behind it and uses it for both text and border.
// White is no dark colour, hence the class for light surroundings.
test('a badge on a card takes the colour of the card for its text', async () => {
  const badge = await mount(
    'orvo-badge',
    '<div style="background: #fff"><orvo-badge color="parent" value="3"></orvo-badge></div>',
  );
  expect(badge.classList.contains('orvo-on-light')).toBe(true);
  expect([badge.style.color, badge.style.borderColor]).toEqual(['rgb(255, 255, 255)', 'rgb(255, 255, 255)']);
});

// An aria-label replaces the content in the accessible name, so the badge's number would be lost
// unless it is added to the label. The count is checked from a slotted icon, including a later
// change, and then from the button's own badge properties.
test('a button whose name hides what is in it speaks the number at its icon too', async () => {
  const button = await mount(
    'orvo-button',
    '<orvo-button icon-only aria-label="Filter"><orvo-icon slot="icon-only" name="filter" has-badge badge-value="3"></orvo-icon></orvo-button>',
  );
  await expect.element(page.getByRole('button', { name: 'Filter, 3', exact: true })).toBeVisible();
  button.querySelector('orvo-icon')!.badgeValue = 4;
  await expect.element(page.getByRole('button', { name: 'Filter, 4', exact: true })).toBeVisible();

  await mount(
    'orvo-button',
    '<orvo-button icon-only parent-icon="filter" parent-icon-aria-label="Filter" has-badge badge-value="5"></orvo-button>',
  );
  await expect.element(page.getByRole('button', { name: 'Filter, 5', exact: true })).toBeVisible();
});
