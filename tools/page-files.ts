/** The scripts that a page needs beside `main`: its own, and those of the elements that it places. */
import { readFileSync, readdirSync } from 'node:fs';
import { buildStats } from './first-download';

const ELEMENTS = 'design-system/dist/esm';
const TAG_IN_PAGE = /^src\/ds\/(orvo-[\w-]+)\.ts$/;
const TAG_IN_ELEMENT = /\bh\("(orvo-[\w-]+)"/g;
/** Named in the code of elements that stand on a first page, but never on show there. */
const LATER = ['orvo-date-input-text'];
/** Stands around every page. */
const FRAME = 'orvo-lumora-shell';

/** By tag: what defines the element. */
function elementSources(): Map<string, string> {
  const sources = new Map<string, string>();
  for (const name of readdirSync(ELEMENTS).filter((one) => one.endsWith('.entry.js'))) {
    const source = readFileSync(`${ELEMENTS}/${name}`, 'utf8');
    for (const [, element] of source.matchAll(/ as (orvo_\w+)/g)) sources.set(element!.replaceAll('_', '-'), source);
  }
  return sources;
}

/** `components`: the page, and what it stands in. */
export function filesOfPage(...components: readonly string[]): string[] {
  const { inputs, outputs } = buildStats();
  const scripts = Object.keys(outputs).filter((file) => file.endsWith('.js'));
  const elements = elementSources();
  const [found, read, placed] = [new Set<string>(), new Set<string>(), new Set<string>()];

  const addScript = (file: string): void => {
    if (found.has(file)) return;
    found.add(file);
    for (const { path, kind } of outputs[file]!.imports)
      if (kind === 'import-statement' && path in outputs) addScript(path);
  };
  const addElement = (tag: string): void => {
    const source = elements.get(tag);
    if (!source || placed.has(tag) || LATER.includes(tag)) return;
    placed.add(tag);
    // the element's own script, or one that only leads to where the build has put it
    scripts.filter((file) => outputs[file]!.exports.includes(tag.replaceAll('-', '_'))).forEach(addScript);
    for (const [, inner] of source.matchAll(TAG_IN_ELEMENT)) addElement(inner!);
  };
  // scripts are shared among pages: only their sources tell which elements a page places
  const readSource = (source: string): void => {
    if (read.has(source)) return;
    read.add(source);
    const tag = TAG_IN_PAGE.exec(source)?.[1];
    if (tag) return addElement(tag);
    for (const { path, kind } of inputs[source]!.imports)
      if (kind === 'import-statement' && path.startsWith('src/')) readSource(path);
  };

  for (const source of ['src/main.ts', ...components]) {
    const file = scripts.find((script) => source in outputs[script]!.inputs);
    if (!file) throw new Error(`No script of the build holds ${source}`);
    addScript(file);
  }
  addElement(FRAME);
  components.forEach(readSource);
  return [...found];
}
