// `npm run dev`: builds the elements, then the app, then starts its peers; each shows an edit by itself.
import { spawn } from 'node:child_process';
import { readdirSync, statSync, utimesSync } from 'node:fs';
import { createServer } from 'node:net';
import { join } from 'node:path';
import { ensurePackages } from './install.mjs';

ensurePackages();
const children = [];
const stop = (code) => {
  for (const child of children) child.kill();
  process.exit(code);
};
const run = (command, args, { cwd, env, onText } = {}) => {
  const child = spawn(new URL(`../node_modules/.bin/${command}`, import.meta.url).pathname, args, {
    cwd,
    env: { ...process.env, ...env },
    stdio: ['inherit', onText ? 'pipe' : 'inherit', 'inherit'],
  });
  child.stdout?.on('data', (data) => {
    process.stdout.write(data);
    onText(String(data));
  });
  child.on('exit', (code) => stop(code ?? 0));
  children.push(child);
};
process.on('SIGINT', () => stop(0)).on('SIGTERM', () => stop(0));

const firstPort = Number(process.env.STAND_IN_PORT ?? 4300);
const PEERS = 13;
// they would say so only after the build
for (let port = firstPort; port < firstPort + PEERS; port++) {
  const server = createServer().listen(port, '127.0.0.1', () => server.close());
  server.on('error', () => {
    console.error(`Port ${port} is taken. Choose others: STAND_IN_PORT=${firstPort + 100} npm run dev`);
    stop(1);
  });
}

/** Calls back with the first match in a program's output. */
const once = (pattern, then) => {
  let found;
  return (text) => {
    if (found) return;
    found = pattern.exec(text);
    if (found) then(found);
  };
};
const startPeers = ([, app]) =>
  run('tsx', ['watch', '--clear-screen=false', 'stand-in/main.ts'], { env: { STAND_IN_APP: app } });
/** Angular notices only what is saved after its first build. */
const saveAgain = (since) => {
  const files = readdirSync('src', { recursive: true }).map((name) => join('src', name));
  for (const file of files) if (statSync(file).mtimeMs > since) utimesSync(file, new Date(), new Date());
};
const serveApp = () => {
  const begin = Date.now();
  const onText = once(/Local:\s+(http\S+?)\/?\s/, (found) => {
    saveAgain(begin);
    startPeers(found);
  });
  run('ng', ['serve', '--port', String(firstPort + PEERS), ...process.argv.slice(2)], { onText });
};

run('tsx', ['watch', '--clear-screen=false', '--include', 'src/**/texts/*.json', 'tools/texts.ts', '--lenient']);
run('stencil', ['build', '--dev', '--watch'], { cwd: 'design-system', onText: once(/build finished/, serveApp) });
