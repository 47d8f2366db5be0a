/** The scripts that a page needs beside `main`: its own, and those of the elements that it places. */
import { readFileSync, readdirSync } from 'node:fs';
import { buildStats } from './first-download';

const ELEMENTS = 'design-system/dist/esm';
const TAG_IN_PAGE = /^src\/ds\/(orvo-[\w-]+)\.ts$/;
const TAG_IN_ELEMENT = /\bh\("(orvo-[\w-]+)"/g;

/** By tag: the script that defines the element. */
function elementFiles(): Map<string, string> {
  const files = new Map<string, string>();
  for (const name of readdirSync(ELEMENTS).filter((one) => one.endsWith('.entry.js'))) {
    const exported = readFileSync(`${ELEMENTS}/${name}`, 'utf8').matchAll(/ as (orvo_\w+)/g);
    for (const [, element] of exported) files.set(element!.replaceAll('_', '-'), `${ELEMENTS}/${name}`);
  }
  return files;
}

export function filesOfPage(page: string): string[] {
  const { outputs } = buildStats();
  const scripts = Object.keys(outputs).filter((file) => file.endsWith('.js'));
  const elements = elementFiles();
  const found = new Set<string>();

  const visit = (source: string): void => {
    const file = scripts.find((script) => source in outputs[script]!.inputs);
    if (!file) throw new Error(`No script of the build holds ${source}`);
    visitScript(file);
  };
  const visitScript = (file: string): void => {
    if (found.has(file)) return;
    found.add(file);
    const { imports, inputs } = outputs[file]!;
    for (const { path, kind } of imports) if (kind === 'import-statement' && path in outputs) visitScript(path);
    for (const source of Object.keys(inputs)) {
      const inside = source.startsWith(ELEMENTS) ? readFileSync(source, 'utf8').matchAll(TAG_IN_ELEMENT) : [];
      const tags = [TAG_IN_PAGE.exec(source)?.[1], ...[...inside].map((match) => match[1])];
      for (const tag of tags) if (tag && elements.has(tag)) visit(elements.get(tag)!);
    }
  };

  visit('src/main.ts');
  visit(page);
  return [...found];
}
