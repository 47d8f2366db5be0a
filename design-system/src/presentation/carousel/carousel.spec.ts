/*
 * Checks that arrows and bullets move the carousel and keep its spoken position right, and that
 * the end of a touch is told just after a movement.
 */
import { expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { mount } from '../../../test/mount';

const slides = ['Hours', 'Pay', 'Leave'].map((name) => `<orvo-slide>${name}</orvo-slide>`).join('');

test('buttons lead from slide to slide and stop at the ends', async () => {
  const carousel = await mount('orvo-carousel', `<orvo-carousel>${slides}</orvo-carousel>`);
  const next = page.getByRole('button', { name: 'Next slide' });
  const position = page.getByRole('status');
  await userEvent.click(next);
  await expect.element(position).toHaveTextContent('Currently on slide 2');
  await userEvent.click(page.getByRole('button', { name: 'Go to slide 3' }));
  await expect.element(position).toHaveTextContent('Currently on slide 3');
  // Slide 3 is the last, so there is nothing for the arrow to lead to.
  await expect.element(next).toBeDisabled();
  carousel.navButtons = false;
  await expect.element(next).not.toBeInTheDocument();
});

test('tells the end of a swipe, not of a tap', async () => {
  const carousel = await mount('orvo-carousel', `<orvo-carousel>${slides}</orvo-carousel>`);
  const ended = vi.fn();
  carousel.addEventListener('orvoSlideTouchEnd', ended);
  // The events start at a slide and have to bubble, because the carousel listens on its host.
  const touch = (name: string) =>
    carousel.querySelector('orvo-slide')!.dispatchEvent(new Event(name, { bubbles: true }));
  ['touchstart', 'touchend'].forEach(touch);
  expect(ended).not.toHaveBeenCalled();
  // However many moves a swipe has, its end is told once.
  ['touchstart', 'touchmove', 'touchmove', 'touchend'].forEach(touch);
  expect(ended).toHaveBeenCalledOnce();
});
