import { beforeEach, expect, test, vi } from 'vitest';
import { Pan, recognizeGestures } from './pointer-gestures';

let host: HTMLElement;
const handlers = {
  handleTap: vi.fn(),
  handleDragStart: vi.fn<(pan: Pan) => void>(),
  handleDrag: vi.fn<(pan: Pan) => void>(),
  handleDragRelease: vi.fn<(pan: Pan) => void>(),
};

/** An event of a pointer at this time, in ms. */
function send(type: string, timeStamp: number, clientX = 0, clientY = 0, pointerId = 1): void {
  const event = new MouseEvent(type, { clientX, clientY, button: 0 });
  Object.defineProperties(event, { timeStamp: { value: timeStamp }, pointerId: { value: pointerId } });
  host.dispatchEvent(event);
}

beforeEach(() => {
  vi.clearAllMocks();
  host = document.createElement('div');
  recognizeGestures(host, handlers);
});

test('a press that hardly moves is a tap, and the click that ends a pan is none', () => {
  send('pointerdown', 0);
  send('pointermove', 10, 6, 6);
  send('pointerup', 20, 6, 6);
  send('click', 21);
  expect([handlers.handleTap.mock.calls.length, handlers.handleDragStart.mock.calls.length]).toEqual([1, 0]);

  send('pointerdown', 100);
  send('pointermove', 110, 30);
  send('pointerup', 120, 30);
  send('click', 121);
  send('click', 500); // of the keyboard
  expect(handlers.handleTap).toHaveBeenCalledTimes(2);
});

test('a pan counts from where it was recognised, with the speed of its end', () => {
  send('pointerdown', 0);
  send('pointermove', 16, -12);
  send('pointermove', 32, -44);
  send('pointermove', 40, 500, 0, 2); // another finger
  send('pointerup', 32, -44);
  expect(handlers.handleDragStart.mock.lastCall?.[0]).toMatchObject({ deltaX: 0, isVertical: false });
  expect(handlers.handleDragRelease.mock.lastCall?.[0]).toMatchObject({ deltaX: -32, speedX: 2, direction: 'left' });
});

test.each([
  ['a finger that rests before it leaves', 'pointerup'],
  ['a gesture that the system takes away', 'pointercancel'],
])('%s throws nothing', (_, end) => {
  send('pointerdown', 0);
  send('pointermove', 16, -12);
  send('pointermove', 32, -80);
  send(end, end === 'pointerup' ? 300 : 33, -80);
  expect(handlers.handleDragRelease.mock.lastCall?.[0].speedX).toBe(0);
});
