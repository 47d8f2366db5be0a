// `npm run bench`: installs what is missing, builds what has changed, and measures the app on a slow phone.
import { spawnSync } from 'node:child_process';
import { ensureBuild } from './build.mjs';
import { ensureChromium, ensurePackages } from './install.mjs';

ensureChromium();
ensurePackages();
ensureBuild();
process.exitCode = spawnSync('node_modules/.bin/tsx', ['tools/measure.ts'], { stdio: 'inherit' }).status ?? 1;
