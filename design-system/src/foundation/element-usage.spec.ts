/*
 * Puts a mock agent on the window, reports hand-made elements and reads what the agent received.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { trackElementUsage } from './element-usage';

// The agent is global, so one left behind would reach the next test; the last test also relies on
// starting without one.
afterEach(() => delete window.orvoUsageAgent);

function elementWith(attributes: Record<string, string>): HTMLElement {
  const element = document.createElement('orvo-probe');
  for (const [name, value] of Object.entries(attributes)) element.setAttribute(name, value);
  return element;
}

test('reports ten attributes at most, without those of the page framework', () => {
  const track = vi.fn();
  window.orvoUsageAgent = { isReady: () => true, track };
  const plain = Object.fromEntries(Array.from({ length: 9 }, (_, n) => [`a${n}`, `${n}`]));
  trackElementUsage(elementWith({ '_ngcontent-abc-c1': '', '_nghost-abc': '', 'ng-reflect-x': 'y', ...plain }));
  const [name, record] = track.mock.calls[0];
  expect(name).toBe('orvo-probe');
  expect(record).toMatchObject({ selector: 'orvo-probe', version: '5.6.4', hostname: location.hostname, a6: '6' });
  // The limit counts before the framework's attributes are dropped: of the first ten, three go and
  // a0 to a6 stay, beside the four fixed fields.
  expect(Object.keys(record)).toHaveLength(4 + 7);
});

test('tells that a field has a value, never which', () => {
  const track = vi.fn();
  window.orvoUsageAgent = { isReady: () => true, track };
  trackElementUsage(elementWith({ value: '4 812.50', 'aria-label': 'Salary of Ann Lee', size: 's' }));
  // The empty texts show that both attributes were present, while size keeps its value.
  expect(track.mock.calls[0][1]).toMatchObject({ value: '', 'aria-label': '', size: 's' });
});

test('a missing, unready or failing agent costs the element nothing', () => {
  const track = vi.fn(() => {
    throw new Error('blocked');
  });
  trackElementUsage(elementWith({}));
  window.orvoUsageAgent = { isReady: () => false, track };
  trackElementUsage(elementWith({}));
  // The mock throws inside the code's own catch, so only its call count shows that an unready
  // agent was left alone.
  expect(track).not.toHaveBeenCalled();
  window.orvoUsageAgent = { isReady: () => true, track };
  expect(() => trackElementUsage(elementWith({}))).not.toThrow();
});
