// `npm run bench`: installs what is missing, builds what has changed, and measures the app on a slow phone.
// `npm run bench -- FOLDER` compares it with the build in that folder, a copy of an older `www`: both take turns.
import { spawnSync } from 'node:child_process';
import { ensureBuild } from './build.mjs';
import { ensureChromium, ensurePackages } from './install.mjs';

ensureChromium();
ensurePackages();
ensureBuild();
process.exitCode =
  spawnSync('node_modules/.bin/tsx', ['tools/measure.ts', ...process.argv.slice(2)], { stdio: 'inherit' }).status ?? 1;
