/**
 * Cuts the pronouncing dictionary into files by the first two letters of a word: a phone that looks up two names loads two
 * small files, not four megabytes.
 */
import { existsSync, mkdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';

const PACKAGE = 'node_modules/cmu-pronouncing-dictionary';
const OUT = 'build/pronunciations';
const MARK = join(OUT, 'version.txt');

async function write(version: string): Promise<void> {
  const { dictionary } = (await import(`../${PACKAGE}/index.js`)) as { dictionary: Readonly<Record<string, string>> };
  const files = new Map<string, Record<string, string[]>>();
  for (const [entry, transcription] of Object.entries(dictionary)) {
    const word = entry.replace(/\(\d+\)$/, ''); // "a(2)" is another way to say "a"
    const letters = word.replace(/[^a-z]/g, '').slice(0, 2);
    if (!letters) continue;
    const words = files.get(letters) ?? {};
    files.set(letters, words);
    if (!Object.hasOwn(words, word)) words[word] = [];
    words[word]?.push(transcription);
  }
  rmSync(OUT, { recursive: true, force: true });
  mkdirSync(OUT, { recursive: true });
  for (const [letters, words] of files) writeFileSync(join(OUT, `${letters}.json`), JSON.stringify(words));
  writeFileSync(MARK, version);
  console.log(`pronunciations: ${files.size} files`);
}

if (!existsSync(PACKAGE)) {
  console.warn('pronunciations: the dictionary is missing, names get no suggestions. `npm install` brings it.');
} else {
  const { version } = JSON.parse(readFileSync(join(PACKAGE, 'package.json'), 'utf8')) as { version: string };
  if (!existsSync(MARK) || readFileSync(MARK, 'utf8') !== version) await write(version);
}
