/** What a phone fetches before the first page can appear: index.html, its scripts and styles, all they import at once, and the texts. */
import { readFileSync } from 'node:fs';
import { dirname, join, normalize } from 'node:path';
import { brotliCompressSync } from 'node:zlib';

/** What the build says of its scripts. */
export const STATS = 'build/stats.json';
/** French texts are the longer ones. */
const TEXTS = 'assets/localization/translations/fr-CA.json';

/** People open the app on bad connections. Its size unpacked has a limit in angular.json. */
export const LIMIT_KB = 300;

export interface Size {
  readonly file: string;
  /** In kB, like the next. */
  readonly raw: number;
  readonly brotli: number;
}

export interface FirstDownload {
  readonly raw: number;
  readonly brotli: number;
  readonly files: readonly Size[];
  /** What each room of the app, and each library, puts into it: kB, compressed, the largest first. */
  readonly rooms: readonly (readonly [room: string, brotli: number])[];
}

const kb = (bytes: number): number => Math.round(bytes / 100) / 10;

function roomOf(source: string): string {
  const [, library] = /(?:^|\/)node_modules\/(@?[^/]+)/.exec(source) ?? [];
  if (library) return library;
  return source.startsWith('design-system')
    ? 'design-system'
    : (/^src\/(?:app\/)?([^/]+)/.exec(source)?.[1] ?? 'build');
}

interface Import {
  readonly path: string;
  readonly kind: string;
}
export interface BuildStats {
  readonly inputs: Readonly<Record<string, { readonly imports: readonly Import[] }>>;
  readonly outputs: Readonly<
    Record<
      string,
      {
        readonly inputs: Readonly<Record<string, { readonly bytesInOutput: number }>>;
        readonly imports: readonly Import[];
        readonly exports: readonly string[];
      }
    >
  >;
}
export const buildStats = (): BuildStats => JSON.parse(readFileSync(STATS, 'utf8')) as BuildStats;

/** By room, from what the build says of each script's sources. */
function shares(files: readonly Size[]): FirstDownload['rooms'] {
  const { outputs } = buildStats();
  const rooms = new Map<string, number>();
  const add = (room: string, brotli: number) => rooms.set(room, (rooms.get(room) ?? 0) + brotli);
  for (const { file, brotli } of files) {
    const inputs = Object.entries(file.endsWith('.js') ? (outputs[file]?.inputs ?? {}) : {});
    const total = inputs.reduce((sum, [, { bytesInOutput }]) => sum + bytesInOutput, 0);
    for (const [source, { bytesInOutput }] of inputs) add(roomOf(source), (brotli * bytesInOutput) / total);
    if (total === 0) add(file === TEXTS ? 'texts' : file.endsWith('.css') ? 'styles' : 'page', brotli);
  }
  return [...rooms].map(([room, size]) => [room, Math.round(size * 10) / 10] as const).sort(([, a], [, b]) => b - a);
}

export function firstDownload(build = 'www'): FirstDownload {
  const read = (file: string): Buffer => readFileSync(join(build, file));
  const found = new Set<string>(['index.html', TEXTS]);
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
    .matchAll(/<(?:script|link rel="stylesheet")[^>]*\s(?:src|href)="([^":]+\.(?:js|css))"/g))
    visit(match[1]!);

  const sizes = [...found].map((file) => ({
    file,
    raw: read(file).length,
    brotli: brotliCompressSync(read(file)).length,
  }));
  const total = (key: 'raw' | 'brotli'): number => kb(sizes.reduce((sum, size) => sum + size[key], 0));
  const files = sizes.map(({ file, raw, brotli }) => ({ file, raw: kb(raw), brotli: kb(brotli) }));
  return { raw: total('raw'), brotli: total('brotli'), files, rooms: shares(files) };
}
