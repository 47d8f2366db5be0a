/** Fails the build when the first download passes its limit. */
import { firstDownload, LIMIT_KB } from './first-download';

const { brotli, raw, files } = firstDownload();
console.log(`First download: ${brotli} kB brotli, ${raw} kB raw, in ${files.length} files (at most ${LIMIT_KB} kB).`);
if (brotli > LIMIT_KB) {
  for (const size of [...files].sort((a, b) => b.brotli - a.brotli).slice(0, 10))
    console.error(`  ${size.brotli} kB  ${size.file}`);
  process.exitCode = 1;
}
