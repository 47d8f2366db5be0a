import { fileURLToPath } from 'node:url';
import { demoUsers, PASSWORD } from './demo-users';
import { serviceNames } from './frame/addresses';
import { startStandIn } from './frame/stand-in';
import { tenants } from './tenants';

const port = Number(process.env['STAND_IN_PORT'] ?? 4300);

try {
  const { world } = await startStandIn({
    port,
    app: process.env['STAND_IN_APP'],
    today: process.env['STAND_IN_TODAY'],
    log: !!process.env['STAND_IN_LOG'],
    plain: !!process.env['STAND_IN_PLAIN'],
    build: process.env['STAND_IN_BUILD'] ?? fileURLToPath(new URL('../www', import.meta.url)),
  });
  console.log(`
  The app        ${world.addresses.app}
  Access code    ${tenants[0]?.accessCode}
  Sign in as     ${demoUsers[0]?.username}  ${PASSWORD}

  Other companies and users, what the app sent, and faults to try: ${world.addresses.control}
`);
} catch (error) {
  if ((error as NodeJS.ErrnoException).code !== 'EADDRINUSE') throw error;
  console.error(
    `Something already runs on one of the ports ${port} to ${port + serviceNames.length}.\nStop it, or choose others: STAND_IN_PORT=${port + 100} npm start`,
  );
  process.exit(1);
}
