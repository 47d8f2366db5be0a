// `npm run dev`: the element watcher first; the app's server once the first element build is written.
import { spawn } from 'node:child_process';
import { ensurePackages } from './install.mjs';

ensurePackages();
const children = [];
const stop = (code) => {
  for (const child of children) child.kill();
  process.exit(code);
};
const run = (command, args, cwd, onText) => {
  const child = spawn(new URL(`../node_modules/.bin/${command}`, import.meta.url).pathname, args, {
    cwd,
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

run('tsx', ['watch', '--include', 'src/**/texts/*.json', 'tools/texts.ts', '--lenient'], '.');
run('tsx', ['watch', 'stand-in/main.ts'], '.');
let serving = false;
run('stencil', ['build', '--dev', '--watch'], 'design-system', (text) => {
  if (serving || !/build finished/.test(text)) return;
  serving = true;
  run('ng', ['serve', ...process.argv.slice(2)], '.');
});
