import { afterEach, expect, test, vi } from 'vitest';
import { mount } from '../../../test/mount';

afterEach(() => vi.restoreAllMocks());

test('where the browser lets no field grow, a long text does, and the page stays where it is with the next letter', async () => {
  vi.spyOn(CSS, 'supports').mockReturnValue(false);
  const style = '<style>textarea { field-sizing: fixed !important; max-height: none !important }</style>';
  const area = await mount('orvo-textarea', `${style}<orvo-textarea></orvo-textarea>`);
  const native = area.querySelector('textarea')!;
  area.value = 'line\n'.repeat(80);
  await expect.poll(() => native.offsetHeight).toBeGreaterThan(2 * innerHeight);
  scrollTo(0, innerHeight);
  area.value += 'x';
  await expect.poll(() => native.value).toContain('x');
  await new Promise(requestAnimationFrame);
  expect(scrollY).toBe(innerHeight);
  area.value = '';
  await expect.poll(() => native.offsetHeight).toBeLessThan(200);
});
