/** Tells what the first download is made of, and fails the build when it passes its limit. */
import { firstDownload, LIMIT_KB } from './first-download';

/** Rooms below it are summed up. */
const SMALL_KB = 1;

const { brotli, raw, files, rooms } = firstDownload();
const large = rooms.filter(([, size]) => size >= SMALL_KB);
const rest = brotli - large.reduce((sum, [, size]) => sum + size, 0);
console.log(`First download: ${brotli} kB brotli, ${raw} kB raw, in ${files.length} files (at most ${LIMIT_KB} kB).`);
console.log(`  ${[...large.map(([room, size]) => `${room} ${size}`), `others ${rest.toFixed(1)}`].join(', ')}`);
if (brotli > LIMIT_KB) process.exitCode = 1;
