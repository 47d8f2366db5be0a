import { expect, test, vi } from 'vitest';
import { mount } from '../../../test/mount';

const pixel = (color: string) =>
  `data:image/svg+xml,${encodeURIComponent(`<svg xmlns="http://www.w3.org/2000/svg" width="9" height="9"><rect fill="${color}"/></svg>`)}`;

test('an image is loaded when it comes into view, and again for a new address', async () => {
  const image = await mount(
    'orvo-img',
    '<div style="height: 3000px"></div><orvo-img alt="Badge" style="height: 50px"></orvo-img>',
  );
  const loaded = vi.fn();
  const failed = vi.fn();
  image.addEventListener('orvoImgDidLoad', loaded);
  image.addEventListener('orvoError', failed);
  const inner = image.shadowRoot!.querySelector('img')!;
  image.src = pixel('red');
  await new Promise((done) => setTimeout(done, 150));
  expect(inner.hasAttribute('src')).toBe(false);
  image.scrollIntoView();
  await expect.poll(() => loaded.mock.calls.length).toBe(1);
  image.src = pixel('blue');
  document.body.append(image); // moved before it was seen
  await expect.poll(() => loaded.mock.calls.length).toBe(2);
  image.src = 'data:image/png,broken';
  await expect.poll(() => failed.mock.calls.length).toBe(1);
  image.src = undefined; // the picture before belongs to something else
  await expect.poll(() => inner.hasAttribute('src')).toBe(false);
});
