/** Pages with much to draw: how long a tap may have to wait while they open. */
import type { Page } from '@playwright/test';
import { settled } from '../journeys/settled';
import { SLOWDOWN } from './first-start';

export interface Opening {
  readonly what: string;
  readonly path: string;
  /** Who may see it; Maya when missing. */
  readonly user?: string;
}
export const OPENINGS: readonly Opening[] = [
  { what: 'the profile of a person', path: '/person/100311' },
  { what: 'the news', path: '/news' },
  { what: 'app usage', path: '/insights' },
  { what: 'model my pay', path: '/model-my-pay' },
  { what: 'my action items', path: '/action-items' },
  { what: 'team timesheets', path: '/team/timesheets', user: 'leila.haddad' },
];
/** In milliseconds: 200, after which an answer to a tap feels late, and the tenth by which runs on one machine differ. */
export const TASK_LIMIT = 220;

interface TraceEvent {
  readonly name: string;
  /** What the thread itself worked, in microseconds: other programs of this machine don't count. */
  readonly tdur?: number;
}

/**
 * The longest task from the tap on, in milliseconds of a slow phone. The app itself has started before. The page runs at
 * full speed and the time is multiplied: the browser's own brake slows five to eight times when it is asked for four.
 */
export async function longestTask(page: Page, path: string): Promise<number> {
  const browser = page.context().browser()!;
  await page.goto('/settings');
  await settled(page);
  await browser.startTracing(page, { categories: ['toplevel', 'disabled-by-default-devtools.timeline'] });
  await page.evaluate((address) => {
    history.pushState(null, '', address);
    dispatchEvent(new PopStateEvent('popstate'));
  }, path);
  await settled(page);
  const { traceEvents } = JSON.parse((await browser.stopTracing()).toString()) as {
    traceEvents: readonly TraceEvent[];
  };
  const tasks = traceEvents.filter(({ name }) => name.endsWith('RunTask'));
  return (Math.max(...tasks.map(({ tdur = 0 }) => tdur)) / 1000) * SLOWDOWN;
}
