/** What the sources of the app import, read from their text: enough for import lines as prettier leaves them. */
import { existsSync, readFileSync, readdirSync } from 'node:fs';
import { dirname, join } from 'node:path';

export interface Import {
  /** A file of the project. */
  readonly file: string;
  /** Empty for a whole module. */
  readonly names: readonly string[];
  /** `import(…)`: fetched when the code runs. */
  readonly isLater: boolean;
}

const IMPORT = /^(?:import|export)\s+(type\s)?(?:([^'";]*?)\sfrom\s+)?'(\.[^']+)'|\bimport\('(\.[^']+)'\)/gm;

/** All TypeScript and HTML files that the app is built from. */
export const sources = (): string[] =>
  readdirSync('src', { recursive: true, encoding: 'utf8' })
    .map((name) => join('src', name))
    .filter((file) => /\.(ts|html)$/.test(file) && !/\.(spec|fixtures)\.ts$/.test(file));

function fileOf(from: string, path: string): string | undefined {
  const base = join(dirname(from), path);
  return [`${base}.ts`, join(base, 'index.ts'), base].find((file) => existsSync(file) && file.includes('.'));
}

export function importsOf(source: string): Import[] {
  if (!source.endsWith('.ts')) return [];
  const found: Import[] = [];
  for (const [, isType, names = '', now, later] of readFileSync(source, 'utf8').matchAll(IMPORT)) {
    const file = fileOf(source, (now ?? later)!);
    if (!file || isType) continue;
    const listed = names.replace(/[{}]/g, '').split(',');
    const wanted = listed.map((name) => name.trim()).filter((name) => name !== '' && !name.startsWith('type '));
    found.push({ file, names: wanted, isLater: later !== undefined });
  }
  return found;
}

/** The file and all that comes with it at once, templates included. */
export function comesWith(start: string): Set<string> {
  const found = new Set<string>();
  const visit = (file: string): void => {
    if (found.has(file)) return;
    found.add(file);
    for (const { file: next, isLater } of importsOf(file)) if (!isLater) visit(next);
    const template = file.replace(/\.ts$/, '.html');
    if (existsSync(template)) found.add(template);
  };
  visit(start);
  return found;
}
