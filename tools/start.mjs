// `npm start`: installs what is missing, builds what has changed, and serves the app with its peers.
import { spawn } from 'node:child_process';
import { ensureBuild } from './build.mjs';
import { ensurePackages } from './install.mjs';

ensurePackages();
ensureBuild();
const server = spawn('node_modules/.bin/tsx', ['stand-in/main.ts'], { stdio: 'inherit' });
for (const signal of ['SIGINT', 'SIGTERM']) process.on(signal, () => server.kill(signal));
server.on('exit', (code) => process.exit(code ?? 0));
