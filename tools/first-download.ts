/**
 * What a phone fetches before the first page can appear: index.html, its scripts and styles, and all they import at
 * once. Fails the build above the budget, since people open the app on bad connections.
 */
import { readFileSync } from 'node:fs';
import { dirname, join, normalize } from 'node:path';
import { brotliCompressSync } from 'node:zlib';

const BUDGET_KB = 300;
const root = 'www';

const read = (file: string) => readFileSync(join(root, file));
const entries = [
  ...read('index.html')
    .toString()
    .matchAll(/(?:src|href)="([^":]+\.(?:js|css))"/g),
].map((match) => match[1]!);

const found = new Set<string>(['index.html']);
const visit = (file: string): void => {
  if (found.has(file)) return;
  found.add(file);
  if (!file.endsWith('.js')) return;
  // `import{a as b}from"./chunk.js"` and `import"./chunk.js"`, but not `import("./chunk.js")`
  for (const match of read(file)
    .toString()
    .matchAll(/(?:^|[;}\n])\s*(?:import|export)\s*(?:[\w*{}\s,$]+from\s*)?["'](\.\/[^"']+)["']/g)) {
    visit(normalize(join(dirname(file), match[1]!)));
  }
};
entries.forEach(visit);

const kb = (bytes: number) => Math.round(bytes / 100) / 10;
const sizes = [...found].map((file) => ({
  file,
  raw: read(file).length,
  brotli: brotliCompressSync(read(file)).length,
}));
const total = sizes.reduce((sum, size) => sum + size.brotli, 0);
const raw = sizes.reduce((sum, size) => sum + size.raw, 0);
console.log(
  `First download: ${kb(total)} kB brotli, ${kb(raw)} kB raw, in ${found.size} files (at most ${BUDGET_KB} kB).`,
);
if (total > BUDGET_KB * 1000) {
  for (const size of sizes.sort((a, b) => b.brotli - a.brotli).slice(0, 10))
    console.error(`  ${kb(size.brotli)} kB  ${size.file}`);
  process.exitCode = 1;
}
