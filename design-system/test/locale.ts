import { expect } from 'vitest';
import { mount } from './mount';

/** Sets the language as the app's root page does, and waits until the elements name the days in it. */
export async function useLocale(language: string, firstWeekday: string): Promise<void> {
  await mount('orvo-lumora-shell', `<orvo-lumora-shell language="${language}"></orvo-lumora-shell>`);
  const calendar = await mount('orvo-calendar', '<orvo-calendar></orvo-calendar>');
  await expect.poll(() => calendar.querySelector('th .hidden')?.textContent).toBe(firstWeekday);
}
