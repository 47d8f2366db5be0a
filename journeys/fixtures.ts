import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { test as base } from '@playwright/test';
import { StandIn } from './stand-in';

/** The day on which all journeys take place; the browser's clock is set to it. */
export const TODAY = '2024-03-18T09:00:00-04:00';

export async function startPeers(port: number): Promise<{ standIn: StandIn; stop: () => Promise<void> }> {
  const server = spawn(process.execPath, ['--import', 'tsx', 'stand-in/main.ts'], {
    env: { ...process.env, STAND_IN_PORT: String(port), STAND_IN_TODAY: TODAY },
    stdio: ['ignore', 'ignore', 'inherit'],
  });
  const standIn = new StandIn(port);
  await standIn.ready();
  return {
    standIn,
    stop: async () => {
      server.kill();
      await once(server, 'exit');
    },
  };
}

export const test = base.extend<{ standIn: StandIn }, { peers: StandIn }>({
  peers: [
    async ({}, use, worker) => {
      const port = Number(process.env['STAND_IN_PORT'] ?? 4300) + 1000 + worker.parallelIndex * 20;
      const { standIn, stop } = await startPeers(port);
      await use(standIn);
      await stop();
    },
    { scope: 'worker' },
  ],
  /** Also for a walk that doesn't speak to the peers itself: the one before it may have turned their clock. */
  standIn: [
    async ({ peers }, use) => {
      await peers.reset();
      await use(peers);
    },
    { auto: true },
  ],
  baseURL: async ({ peers }, use) => use(peers.appUrl),
  /** Runs on from there; `page.clock` moves it. */
  context: async ({ context }, use) => {
    await context.clock.install({ time: TODAY });
    await use(context);
  },
});

export { expect } from '@playwright/test';
