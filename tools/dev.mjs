// `npm run dev`: builds the elements, then the app, then starts its peers; each shows an edit by itself.
import { spawn } from 'node:child_process';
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
const serveApp = () =>
  run('ng', ['serve', ...process.argv.slice(2)], { onText: once(/Local:\s+(http\S+?)\/?\s/, startPeers) });

run('tsx', ['watch', '--clear-screen=false', '--include', 'src/**/texts/*.json', 'tools/texts.ts', '--lenient']);
run('stencil', ['build', '--dev', '--watch'], { cwd: 'design-system', onText: once(/build finished/, serveApp) });
