import { once } from 'node:events';
import type { Server } from 'node:http';
import { areas } from '../areas';
import { Sessions } from '../identity/sessions';
import { signingKey } from '../identity/signing-key';
import { appFiles } from '../shell/app-files';
import { addresses as addressesFrom, portOf, serviceNames } from './addresses';
import { Clock } from './clock';
import { controlServer } from './control';
import { Faults } from './faults';
import { Journal } from './journal';
import { ReadCopy } from './read-copy';
import { Router } from './router';
import { type Frame, serviceServer } from './service';
import { newSettings } from './settings';
import type { World } from './world';

export interface Options {
  readonly port: number;
  /** Where a development server serves the app; this stand-in does it itself when missing. */
  readonly app?: string;
  /** A day or an instant; the real time when missing. */
  readonly today?: string;
  /** The app's production build. */
  readonly build: string;
  readonly log?: boolean;
  /** Serves the app's files uncompressed. */
  readonly plain?: boolean;
}

export interface StandIn {
  readonly world: World;
  close(): Promise<void>;
}

/**
 * `once` rejects when the server emits an error first, so a port in use fails the start.
 */
async function listen(server: Server, port: number): Promise<void> {
  server.listen(port, '127.0.0.1');
  await once(server, 'listening');
}

async function stop(server: Server): Promise<void> {
  if (!server.listening) return;
  // Listens for the event before closing, so it can't be missed.
  const closed = once(server, 'close');
  server.close();
  // Open connections, such as those that a fault left hanging, would hold back the close event.
  server.closeAllConnections();
  await closed;
}

export async function startStandIn({ port, app, today, build, log = false, plain = false }: Options): Promise<StandIn> {
  const addresses = { ...addressesFrom(port), ...(app && { app }) };
  const clock = new Clock(today);
  const settings = newSettings();
  const sessions = new Sessions(await signingKey(), clock, settings, addresses.services);
  const world: World = { addresses, clock, settings, sessions, areas };
  // Asks the areas for their routes anew, so whatever they set up in that call starts afresh with
  // each router.
  const newRouter = (): Router => new Router(areas.flatMap((area) => area.routes?.(world) ?? []));
  const frame: Frame = {
    world,
    journal: new Journal(),
    faults: new Faults(),
    router: newRouter(),
    readCopy: new ReadCopy(world),
    hanging: new Set(),
    log,
    files: appFiles(build, plain),
  };
  const reset = (): void => {
    clock.reset();
    // Written into the same object, because the world and the sessions hold on to it; a new object
    // would not reach them.
    Object.assign(settings, newSettings());
    sessions.reset();
    frame.faults.clear();
    frame.journal.clear();
    for (const socket of frame.hanging) socket.destroy();
    frame.router = newRouter();
    frame.readCopy = new ReadCopy(world);
  };

  const servers = [
    { server: controlServer(frame, reset), port },
    ...serviceNames.map((service) => ({ server: serviceServer(service, frame), port: portOf(port, service) })),
  ];
  const close = async (): Promise<void> => {
    await Promise.all(servers.map(({ server }) => stop(server)));
  };
  // Waits for each outcome instead of stopping at the first failure, so that `close` finds the
  // servers that did start and frees their ports.
  const outcomes = await Promise.allSettled(servers.map((one) => listen(one.server, one.port)));
  const failed = outcomes.find((outcome) => outcome.status === 'rejected');
  if (failed) {
    await close();
    throw failed.reason;
  }
  return { world, close };
}
