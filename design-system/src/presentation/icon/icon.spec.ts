import { afterEach, expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { mount } from '../../../test/mount';
import { isIconUrl, isSafeSvgNode } from './icon-image';

const drawing = (element: Element) => element.shadowRoot!.querySelector('svg');
const answer = (body: string, status = 200) => new Response(body, { status });

afterEach(() => vi.restoreAllMocks());

test('one request serves all icons with a name, in the colour of the text', async () => {
  const fetched = vi.spyOn(window, 'fetch');
  await mount(
    'orvo-icon',
    '<b style="color: red">' + '<orvo-icon name="planet" color="currentColor"></orvo-icon>'.repeat(3) + '</b>',
  );
  const icons = [...document.querySelectorAll('orvo-icon')];
  await expect.poll(() => icons.every(drawing)).toBe(true);
  expect(fetched.mock.calls.filter(([address]) => String(address).includes('planet'))).toHaveLength(1);
  expect(getComputedStyle(drawing(icons[0])!).fill).toBe('rgb(255, 0, 0)');
});

test('an icon that lost its meaning is silent again', async () => {
  const icon = await mount('orvo-icon', '<orvo-icon name="mail" icon-aria-label="Unread"></orvo-icon>');
  expect(icon.getAttribute('aria-label')).toBe('Unread');
  icon.iconAriaLabel = undefined;
  await expect.poll(() => icon.getAttribute('aria-hidden')).toBe('true');
  expect(icon.hasAttribute('aria-label')).toBe(false);
});

test('an unknown name shows the stand-in', async () => {
  const icon = await mount('orvo-icon', '<orvo-icon name="no-such-thing"></orvo-icon>');
  await expect.poll(() => drawing(icon)?.querySelector('rect')).toBeTruthy();
});

test('an icon that got no answer comes when the connection is back', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  const fetched = vi.spyOn(window, 'fetch').mockRejectedValue(new TypeError('offline'));
  const icon = await mount('orvo-icon', '<orvo-icon name="https://pics.test/late.svg"></orvo-icon>');
  await vi.advanceTimersByTimeAsync(100);
  expect(drawing(icon)).toBeNull();
  fetched.mockImplementation(async () => answer('<svg><path d="M0 0"/></svg>'));
  await vi.advanceTimersByTimeAsync(5000);
  vi.useRealTimers();
  await expect.poll(() => drawing(icon)?.querySelector('path')).toBeTruthy();
});

test.each([
  ['<svg><script>alert(1)</script></svg>', false],
  ['<svg><g><path ONCLICK="alert(1)"/></g></svg>', false],
  ['<svg><path d="M0 0" fill="none"/></svg>', true],
])('%s is safe: %s', (markup, safe) => {
  const root = new DOMParser().parseFromString(markup, 'text/html').body.firstElementChild!;
  expect(isSafeSvgNode(root)).toBe(safe);
});

test('a drawing from elsewhere can neither link nor frame nor change an address', async () => {
  const svg =
    '<?xml version="1.0"?><svg><a href="javascript:alert(1)"><text>x</text></a><foreignObject><iframe src="/"></iframe></foreignObject>' +
    '<animate attributeName="href" to="javascript:alert(1)"/><use href="#a"/><use href="https://pics.test/b.svg#b"/><path id="a" d="M0 0"/></svg>';
  vi.spyOn(window, 'fetch').mockImplementation(async () => answer(svg));
  const icon = await mount('orvo-icon', '<orvo-icon name="https://pics.test/trick.svg"></orvo-icon>');
  await expect.poll(() => drawing(icon)).toBeTruthy();
  const inside = drawing(icon)!;
  expect(inside.querySelectorAll('foreignObject, iframe, animate, [href*="script"], [href*="pics"]')).toHaveLength(0);
  expect(inside.querySelector('use')?.getAttribute('href')).toBe('#a');
});

test('a page that answers in place of an image shows nothing of itself', async () => {
  vi.spyOn(window, 'fetch').mockImplementation(async () => answer('<html><body><div>Sign in</div></body></html>'));
  const icon = await mount('orvo-icon', '<orvo-icon name="https://pics.test/page.svg"></orvo-icon>');
  await expect.poll(() => drawing(icon)).toBeTruthy();
  expect(icon.shadowRoot!.textContent).toBe('');
});

test('an address is told from a name', () => {
  expect([isIconUrl(' a/b.svg '), isIconUrl('close'), isIconUrl('')]).toEqual(['a/b.svg', null, null]);
});

test.each([
  ['orvo-icon', 'name="calendar"', 'img'],
  ['orvo-feature-icon', 'name="calendar"', 'img'],
  ['orvo-avatar', 'initials="AL"', 'img'],
  ['orvo-progress-linear', 'default value="0.5"', 'progressbar'],
  ['orvo-switch', '', 'switch'],
] as const)('%s takes a name that comes or changes late', async (tag, attributes, role) => {
  const element = await mount(tag, `<${tag} ${attributes}></${tag}>`);
  for (const name of ['Calendar', 'Calendrier']) {
    element.setAttribute('aria-label', name);
    await expect.element(page.getByRole(role, { name, exact: true })).toBeInTheDocument();
  }
});
