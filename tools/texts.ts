/**
 * Joins the texts of all rooms (`<room>/texts/<language>.json`, flat: key → text) into one file a language, and fails
 * on a key that has two texts, lacks one in a language, or is used in the code without having any.
 */
import { mkdirSync, readFileSync, readdirSync, writeFileSync } from 'node:fs';
import { join, relative } from 'node:path';

const LANGUAGES = ['en-US', 'fr-CA'];
const OUT = 'build/texts';
/** The families of translation keys; anything else in quotes is no key. */
const KEY_IN_CODE = /(['"`])((?:mobile|pellix|wfm|vemp|selmo|hrsd|kelq)\.[A-Za-z][\w.-]*)\1/g;

/** Service codes of the tenant record that look like keys. */
const NOT_KEYS = new Set(['mobile.gateway', 'mobile.logging', 'hrsd.api.gateway.root']);

const files = (dir: string, wanted: (path: string) => boolean): string[] =>
  readdirSync(dir, { recursive: true, encoding: 'utf8' })
    .map((name) => join(dir, name))
    .filter(wanted);

function joinLanguage(language: string, problems: string[]): Map<string, string> {
  const texts = new Map<string, string>();
  for (const file of files('src', (path) => path.endsWith(join('texts', `${language}.json`)))) {
    for (const [key, text] of Object.entries(JSON.parse(readFileSync(file, 'utf8')) as Record<string, string>)) {
      if (texts.has(key) && texts.get(key) !== text) problems.push(`${key} has two texts in ${language} (${file})`);
      texts.set(key, text);
    }
  }
  return texts;
}

function usedKeys(): Map<string, string> {
  const used = new Map<string, string>();
  for (const file of files('src', (path) => /\.(ts|html)$/.test(path) && !/\.(spec|fixtures)\.ts$/.test(path))) {
    for (const match of readFileSync(file, 'utf8').matchAll(KEY_IN_CODE)) {
      if (!NOT_KEYS.has(match[2]!)) used.set(match[2]!, relative('.', file));
    }
  }
  return used;
}

const problems: string[] = [];
const joined = new Map(LANGUAGES.map((language) => [language, joinLanguage(language, problems)]));
const everyKey = new Set([...joined.values()].flatMap((texts) => [...texts.keys()]));
const used = usedKeys();
for (const [language, texts] of joined) {
  for (const key of everyKey) if (!texts.has(key)) problems.push(`${key} has no text in ${language}`);
  for (const [key, file] of used) if (!texts.has(key)) problems.push(`${key} has no text in ${language} (${file})`);
}

mkdirSync(OUT, { recursive: true });
for (const [language, texts] of joined) {
  writeFileSync(join(OUT, `${language}.json`), JSON.stringify(Object.fromEntries([...texts].sort())));
}
const distinct = [...new Set(problems)];
if (distinct.length > 0) {
  console.error(distinct.slice(0, 60).join('\n'));
  console.error(`texts: ${distinct.length} problems`);
  process.exitCode = process.argv.includes('--lenient') ? 0 : 1;
} else {
  console.log(`texts: ${everyKey.size} keys in ${LANGUAGES.join(' and ')}`);
}
