/**
 * Joins the texts of all rooms (`<room>/texts/<language>.json`, flat: key → text): one file a language for what every
 * page may need, and one for each area, which comes with its pages. Fails on a key that has two texts, lacks one in a
 * language, or is used where its text isn't there.
 */
import { existsSync, mkdirSync, readFileSync, readdirSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { comesWith, importsOf, sources } from './source-imports';

const LANGUAGES = ['en-US', 'fr-CA'];
const OUT = 'build/texts';
/** Rooms that every page rests on; all others are areas. */
const FLOORS = new Set(['core', 'elements', 'platform', 'auth', 'ui-kit', 'shell', 'ds', 'main.ts']);
/** The families of translation keys: what is in quotes and of none of them counts as no key. */
const KEY = /(?:mobile|pellix|wfm|vemp|selmo|hrsd|kelq|meridane)\.[A-Za-z][\w.-]*|ChkSortBy\w+|checkoptions\.[\w.-]+/;
const KEY_IN_CODE = new RegExp(`(['"\`])(${KEY.source})\\1`, 'g');
const IS_KEY = new RegExp(`^(?:${KEY.source})$`);
/** What a template or a call has translated, and attributes that take a key: there a new family shows itself. */
const TRANSLATED = [
  /(?:\{\{|=")(?:(?!\{\{|\}\}|=")[^])*?\|\s*transloco\b/g,
  /\b\w*(?:Key|Token|Text)="[^"]*"/g,
  /\b(?:translationKey:|translate\()\s*['"][^'"]*['"]/g,
];
const QUOTED_PATH = /(['"])([A-Za-z]\w*(?:\.[\w-]+)+)\1/g;
/** Service codes of the tenant record, and codes of notifications, that look like keys. */
const NOT_KEYS = new Set([
  'selmo.root',
  'selmo.timeoff.request',
  'selmo.timeoff-request-approve',
  'selmo.shift-swap-approve',
  'selmo.schedule-changed',
  'mobile.gateway',
  'mobile.logging',
  'hrsd.api.gateway.root',
]);
/** Ids and other constants bring nothing to see. */
const CONSTANT = /^[A-Z][A-Z0-9_]*$/;

/** A line never breaks before these marks, nor behind the first of a pair. */
const unbroken = (text: string): string => text.replace(/« /g, '«\u00a0').replace(/ (?=[»:;?!])/g, '\u00a0');

type Texts = Map<string, string>;
const problems = new Set<string>();

/** A folder of the shell that has texts of its own counts as an area: they come with its pages, too. */
function roomOf(file: string): string {
  const [room = '', topic = ''] = file.replace(/^src\/(app\/)?/, '').split('/');
  return room === 'shell' && existsSync(join('src/app/shell', topic, 'texts')) ? topic : room;
}
const isArea = (room: string): boolean => !FLOORS.has(room);
const COMMENT_LINE = /^\s*(?:\/?\*|\/\/).*$/gm;
const codeOf = (file: string): string => readFileSync(file, 'utf8').replace(COMMENT_LINE, '');
const keysIn = (file: string): string[] =>
  [...codeOf(file).matchAll(KEY_IN_CODE)].map((match) => match[2]!).filter((key) => !NOT_KEYS.has(key));
const translatedIn = (file: string): string[] =>
  TRANSLATED.flatMap((place) => codeOf(file).match(place) ?? [])
    .flatMap((found) => [...found.matchAll(QUOTED_PATH)])
    .map((match) => match[2]!);

/** The texts of each room; those of the floors count as one. */
function readTexts(language: string): Map<string, Texts> {
  const rooms = new Map<string, Texts>([['', new Map()]]);
  const all: Texts = new Map();
  const files = readdirSync('src', { recursive: true, encoding: 'utf8' }).map((name) => join('src', name));
  for (const file of files.filter((path) => path.endsWith(join('texts', `${language}.json`)))) {
    const room = isArea(roomOf(file)) ? roomOf(file) : '';
    const texts = rooms.get(room) ?? new Map<string, string>();
    rooms.set(room, texts);
    for (const [key, written] of Object.entries(JSON.parse(readFileSync(file, 'utf8')) as Record<string, string>)) {
      const text = language.startsWith('fr') ? unbroken(written) : written;
      if (all.has(key) && all.get(key) !== text) problems.add(`${key} has two texts in ${language} (${file})`);
      all.set(key, text);
      texts.set(key, text);
    }
  }
  return rooms;
}

/** By area: the other areas of which it shows parts, and whose texts its pages need as well. */
function shownAreas(files: readonly string[]): Map<string, Set<string>> {
  const shown = new Map<string, Set<string>>();
  for (const file of files.filter((one) => isArea(roomOf(one)))) {
    const others = shown.get(roomOf(file)) ?? new Set();
    shown.set(roomOf(file), others);
    for (const { file: other, names } of importsOf(file)) {
      if (isArea(roomOf(other)) && !names.every((name) => CONSTANT.test(name))) others.add(roomOf(other));
    }
  }
  // what these show in turn; a set goes on with what is added meanwhile
  for (const others of shown.values()) for (const other of others) shown.get(other)?.forEach((one) => others.add(one));
  return shown;
}

const files = sources();
const shown = shownAreas(files);
const first = comesWith('src/main.ts');
/** Keys of areas that the menu, the search and the home page show before one of their pages is opened. */
const firstKeys = new Set([...first].filter((file) => isArea(roomOf(file))).flatMap(keysIn));

const inLanguages = LANGUAGES.map((language) => ({ language, rooms: readTexts(language) }));
const everyKey = new Map(inLanguages.flatMap(({ rooms }) => [...rooms].flatMap(([, texts]) => [...texts])));

for (const key of new Set([...everyKey.keys(), ...files.flatMap(translatedIn)])) {
  if (!IS_KEY.test(key))
    problems.add(`${key} is of a family that tools/texts.ts doesn't know: nobody checks its texts.`);
}

mkdirSync(OUT, { recursive: true });
const write = (name: string, texts: Texts) =>
  writeFileSync(join(OUT, `${name}.json`), JSON.stringify(Object.fromEntries([...texts].sort())));

for (const { language, rooms } of inLanguages) {
  const all: Texts = new Map([...rooms.values()].flatMap((texts) => [...texts]));
  for (const key of everyKey.keys()) if (!all.has(key)) problems.add(`${key} has no text in ${language}`);

  const common = new Map([...all].filter(([key]) => rooms.get('')!.has(key) || firstKeys.has(key)));
  write(language, common);
  const ofAreas = new Map<string, Texts>();
  for (const area of rooms.keys()) {
    if (area === '') continue;
    const texts = [area, ...(shown.get(area) ?? [])].flatMap((room) => [...(rooms.get(room) ?? [])]);
    ofAreas.set(area, new Map(texts.filter(([key]) => !common.has(key))));
    write(`${area}.${language}`, ofAreas.get(area)!);
  }

  for (const file of files) {
    const own = isArea(roomOf(file)) ? ofAreas.get(roomOf(file)) : undefined;
    for (const key of keysIn(file)) {
      if (!common.has(key) && !own?.has(key)) problems.add(`${key} has no text in ${language} for ${file}`);
    }
  }
}

for (const file of files.filter((one) => !isArea(roomOf(one)) && !first.has(one))) {
  const isUnprepared = !readFileSync(file, 'utf8').includes('TextFiles');
  for (const { file: other, names } of importsOf(file)) {
    if (isArea(roomOf(other)) && isUnprepared && !names.every((name) => CONSTANT.test(name))) {
      problems.add(`${file} shows parts of ${other}, whose texts it must open with TextFiles.`);
    }
  }
}

for (const area of inLanguages[0]!.rooms.keys()) {
  const index = files.find((file) => roomOf(file) === area && /^src\/(app\/)?(shell\/)?[^/]+\/index\.ts$/.test(file));
  if (area && !(index && readFileSync(index, 'utf8').includes(`texts: '${area}'`))) {
    problems.add(`The record of the area (${area}/index.ts) must say texts: '${area}', or its texts never come.`);
  }
}

if (problems.size > 0) {
  console.error([...problems].slice(0, 60).join('\n'));
  console.error(`texts: ${problems.size} problems`);
  process.exitCode = process.argv.includes('--lenient') ? 0 : 1;
} else {
  console.log(`texts: ${everyKey.size} keys in ${LANGUAGES.join(' and ')}`);
}
