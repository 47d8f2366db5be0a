/*
 * Exercises the backdrop with real touches, with events of chosen times, and with two instances at
 * once. The first test needs the browser's own touch handling, since a dispatched event would not
 * bring the click that follows a tap.
 */
import { expect, test, vi } from 'vitest';
import { cdp } from 'vitest/browser';
import { mount } from '../../../test/mount';

/**
 * Describes just the one call used here; the session from cdp() is cast to it.
 */
interface Protocol {
  send(method: string, parameters: object): Promise<unknown>;
}

test('a tap closes what lies above, and never reaches the page beneath', async () => {
  const backdrop = await mount(
    'orvo-backdrop',
    '<button style="position: fixed; inset: 0">Delete</button><orvo-backdrop style="position: fixed"></orvo-backdrop>',
  );
  const beneath = vi.fn();
  document.querySelector('button')!.addEventListener('click', beneath);
  // Removing the backdrop at touch start leaves the button exposed when the finger lifts, the
  // moment at which a click could fall through.
  const tapped = vi.fn(() => backdrop.remove());
  document.addEventListener('orvoBackdropTap', tapped);
  // Touch positions count from the outer page, while the test may run in a frame, so the frame's
  // offset is added.
  const frame = window.frameElement?.getBoundingClientRect() ?? { x: 0, y: 0 };
  const touchPoints = [{ x: frame.x + 100, y: frame.y + 100 }];
  const browser = cdp() as unknown as Protocol;
  await browser.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints });
  await browser.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] });
  await expect.poll(() => tapped.mock.calls.length).toBe(1);
  // The absence of a click can't be polled for, so the test leaves time for a late one to arrive.
  await new Promise((done) => setTimeout(done, 400));
  document.removeEventListener('orvoBackdropTap', tapped);
  expect(beneath).not.toHaveBeenCalled();
});

test('the mouse event that follows a touch is no second tap; a later one is', async () => {
  const backdrop = await mount('orvo-backdrop', '<orvo-backdrop></orvo-backdrop>');
  const tapped = vi.fn();
  const passedOn = vi.fn();
  backdrop.addEventListener('orvoBackdropTap', tapped);
  document.body.addEventListener('mousedown', passedOn);
  // An own property hides the event's built-in time, which can't be assigned.
  const at = (event: Event, time: number) => Object.defineProperty(event, 'timeStamp', { value: time });
  backdrop.dispatchEvent(at(new Event('touchstart', { bubbles: true }), 10_000));
  // 300 ms after the touch is within the limit of 2500 and gives no tap; 13,000 is 3000 ms after
  // it and does.
  backdrop.dispatchEvent(at(new MouseEvent('mousedown', { bubbles: true }), 10_300));
  expect(tapped).toHaveBeenCalledTimes(1);
  backdrop.dispatchEvent(at(new MouseEvent('mousedown', { bubbles: true }), 13_000));
  expect(tapped).toHaveBeenCalledTimes(2);
  // The ignored mouse event was not stopped and did reach the body, so that call is cleared before
  // the last check.
  passedOn.mockClear();
  backdrop.tappable = false;
  backdrop.dispatchEvent(at(new MouseEvent('mousedown', { bubbles: true }), 16_000));
  document.body.removeEventListener('mousedown', passedOn);
  expect(tapped).toHaveBeenCalledTimes(2);
  expect(passedOn).not.toHaveBeenCalled();
});

test('the page stands still until the last backdrop has gone', async () => {
  await mount('orvo-backdrop', '<orvo-backdrop></orvo-backdrop><orvo-backdrop></orvo-backdrop>');
  const blocked = () => document.body.classList.contains('orvo-scroll-blocked');
  expect(blocked()).toBe(true);
  document.querySelector('orvo-backdrop')!.remove();
  expect(blocked()).toBe(true);
  document.querySelector('orvo-backdrop')!.remove();
  expect(blocked()).toBe(false);
});
