// Before the app is built: the elements and their directives, unless they are newer than their sources.
import { spawnSync } from 'node:child_process';
import { existsSync, statSync } from 'node:fs';
import { newest } from './build.mjs';

const LOADER = 'design-system/dist/esm/loader.js';
const built = existsSync(LOADER) ? statSync(LOADER).mtimeMs : 0;
const changed = Math.max(newest('design-system/src'), newest('design-system/tools'));
if (changed > built) process.exitCode = spawnSync('npm', ['run', 'build:elements'], { stdio: 'inherit' }).status ?? 1;
