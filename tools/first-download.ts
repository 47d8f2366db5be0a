/** What a phone fetches before the first page can appear: index.html, its scripts and styles, and all they import at once. */
import { readFileSync } from 'node:fs';
import { dirname, join, normalize } from 'node:path';
import { brotliCompressSync } from 'node:zlib';

const root = 'www';

/** People open the app on bad connections. Its size unpacked has a limit in angular.json. */
export const LIMIT_KB = 300;

export interface Size {
  readonly file: string;
  /** In kB, like the next. */
  readonly raw: number;
  readonly brotli: number;
}

const kb = (bytes: number): number => Math.round(bytes / 100) / 10;
const read = (file: string): Buffer => readFileSync(join(root, file));

export function firstDownload(): { readonly raw: number; readonly brotli: number; readonly files: readonly Size[] } {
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
  for (const match of read('index.html')
    .toString()
    .matchAll(/(?:src|href)="([^":]+\.(?:js|css))"/g))
    visit(match[1]!);

  const files = [...found].map((file) => ({
    file,
    raw: read(file).length,
    brotli: brotliCompressSync(read(file)).length,
  }));
  const total = (key: 'raw' | 'brotli'): number => kb(files.reduce((sum, size) => sum + size[key], 0));
  return {
    raw: total('raw'),
    brotli: total('brotli'),
    files: files.map(({ file, raw, brotli }) => ({ file, raw: kb(raw), brotli: kb(brotli) })),
  };
}
