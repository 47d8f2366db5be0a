// `npm run test:page -- FILE`: the tests of one page. `ng test --include FILE` takes three times as long: it compiles all others.
import { spawnSync } from 'node:child_process';
import { mkdirSync, rmSync, writeFileSync } from 'node:fs';

const [file = 'src/**/*.page.spec.ts', ...options] = process.argv.slice(2);
const settings = `build/test-page-${process.pid}.json`;
const include = ['src/**/*.d.ts', 'src/page-test-setup.ts', file].map((path) => `../${path}`);
mkdirSync('build', { recursive: true });
writeFileSync(settings, JSON.stringify({ extends: '../tsconfig.spec.json', include }));
// who cuts it off leaves nothing behind either
process.on('SIGINT', () => undefined);
const args = ['test', '--no-watch', '--no-progress', '--include', file, '--ts-config', settings, ...options];
process.exitCode = spawnSync('node_modules/.bin/ng', args, { stdio: 'inherit' }).status ?? 1;
rmSync(settings);
