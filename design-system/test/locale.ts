import { expect, vi } from 'vitest';
import { mount } from './mount';

/** Sets the language as the app's root page does, and waits until the elements speak it and name the days in it. */
export async function useLocale(language: string, firstWeekday: string): Promise<void> {
  await mount('orvo-lumora-shell', `<orvo-lumora-shell language="${language}"></orvo-lumora-shell>`);
  const calendar = await mount('orvo-calendar', '<orvo-calendar></orvo-calendar>');
  await vi.waitFor(
    () => {
      // without texts the button says no more than "Previous month"
      expect(calendar.querySelector('.step')?.ariaLabel).toMatch(/[,，、]/);
      expect(calendar.querySelector('th .hidden')?.textContent).toBe(firstWeekday);
    },
    { timeout: 10_000 },
  );
}
