import { expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { mount } from '../../../test/mount';

async function slider(attributes = '', value?: unknown) {
  const element = await mount('orvo-slider', `<orvo-slider style="width: 300px" ${attributes}></orvo-slider>`);
  if (value !== undefined) element.value = value;
  const changed = vi.fn();
  element.addEventListener('orvoChange', (event) => changed(event.detail.value));
  const track = element.shadowRoot!.querySelector('.slider-track')!;
  const at = (percent: number) => {
    const { left, top, width } = track.getBoundingClientRect();
    return { clientX: left + (width * percent) / 100, clientY: top, bubbles: true, composed: true };
  };
  return { element, changed, track, at };
}

test('keys move a thumb step by step, to its bounds and no further', async () => {
  const { element, changed } = await slider('min="0" max="1" step="0.1" value="0.2" aria-label="Share"');
  const thumb = page.getByRole('slider', { name: 'Share' });
  await userEvent.click(thumb);
  await userEvent.keyboard('{ArrowRight}{End}{ArrowUp}{Home}{PageUp}');
  expect(changed.mock.calls.flat()).toEqual([0.3, 1, 0, 0.1]);
  await expect.poll(() => thumb.element().ariaValueNow).toBe('0.1');
  expect(await element.getValue()).toBe(0.1);
});

test('the nearer thumb follows the pointer, and neither passes the other', async () => {
  const { changed, track, at } = await slider('max="100"', [20, 60]);
  track.dispatchEvent(new MouseEvent('mousedown', at(30)));
  document.dispatchEvent(new MouseEvent('mousemove', at(90)));
  document.dispatchEvent(new MouseEvent('mouseup'));
  document.dispatchEvent(new MouseEvent('mousemove', at(10)));
  expect(changed.mock.calls.flat()).toEqual([
    [30, 60],
    [60, 60],
  ]);
});

test('a finger taps or drags, scrolls the page past the slider, and a disabled one stays', async () => {
  const { element, changed, track, at } = await slider('max="10"');
  const touch = (type: string, percent: number, down = 0) => {
    const { clientX, clientY } = at(percent);
    const touches = [new Touch({ identifier: 1, target: track, clientX, clientY: clientY + down })];
    track.dispatchEvent(new TouchEvent(type, { touches, bubbles: true, composed: true }));
  };
  touch('touchstart', 20);
  touch('touchend', 20);
  touch('touchstart', 20);
  touch('touchmove', 71);
  touch('touchend', 71);
  expect(changed.mock.calls.flat()).toEqual([2, 7]);
  touch('touchstart', 40);
  touch('touchmove', 42, 30);
  touch('touchmove', 60, 90);
  touch('touchend', 60, 90);
  element.disabled = true;
  touch('touchstart', 20);
  touch('touchend', 20);
  expect(changed).toHaveBeenCalledTimes(2);
});

test('marks stand between equal parts, and the thumb snaps to them', async () => {
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => undefined);
  const { element, changed, track, at } = await slider('ticks="4" snap-to-tick value="50"');
  const marks = [...track.querySelectorAll<HTMLElement>('.tick')];
  expect(marks.map((mark) => [mark.style.left, mark.matches('.active-tick')])).toEqual([
    ['25%', true],
    ['50%', false],
    ['75%', false],
  ]);
  track.dispatchEvent(new MouseEvent('mousedown', at(70)));
  document.dispatchEvent(new MouseEvent('mouseup'));
  expect(changed.mock.calls.flat()).toEqual([75]);
  expect(warn).toHaveBeenCalledExactlyOnceWith(
    '[slider] max is not defined and has been set to 100 as a default value. Please set a value for max prop',
  );
  element.min = 80;
  await expect.poll(() => element.getValue()).toBe(80);
  vi.restoreAllMocks();
});
