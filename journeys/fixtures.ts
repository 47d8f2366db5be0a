import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { test as base } from '@playwright/test';
import { TODAY } from './clock';
import { StandIn } from './stand-in';

/** Every process has ports of its own, so that several runs on one machine never meet. */
export const ownPort = 11_000 + (process.pid % 1000) * 20;

interface Peers {
  readonly today?: string;
  readonly port?: number;
  /** The folder of the app's build. */
  readonly build?: string;
  /** Compressing the app's files anew for each process takes longer than a walk. */
  readonly isPlain?: boolean;
}

export async function startPeers({
  today = TODAY,
  port = ownPort,
  build = process.env['STAND_IN_BUILD'] ?? 'www',
  isPlain = true,
}: Peers = {}): Promise<{
  standIn: StandIn;
  stop: () => Promise<void>;
}> {
  const server = spawn(process.execPath, ['--import', 'tsx', 'stand-in/main.ts'], {
    env: {
      ...process.env,
      STAND_IN_PORT: String(port),
      STAND_IN_TODAY: today,
      STAND_IN_PLAIN: isPlain ? 'yes' : '',
      STAND_IN_BUILD: build,
    },
    stdio: ['ignore', 'pipe', 'inherit'],
  });
  // it prints its addresses as soon as all of them answer, and ends when a port is taken
  await Promise.race([once(server.stdout, 'data'), once(server, 'exit')]);
  if (server.exitCode !== null) {
    if (port > ownPort + 60) throw new Error('The stand-in does not start: its own words are above.');
    return startPeers({ today, port: port + 20, build, isPlain });
  }
  return {
    standIn: new StandIn(port),
    stop: async () => {
      server.kill();
      await once(server, 'exit');
    },
  };
}

export const test = base.extend<{ standIn: StandIn }, { peers: StandIn }>({
  peers: [
    async ({}, use) => {
      const { standIn, stop } = await startPeers();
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
