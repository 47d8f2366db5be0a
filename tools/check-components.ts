/** Fails on what `ng build` takes without a word, or never gets over. */
import { readFileSync, readdirSync } from 'node:fs';
import { join } from 'node:path';
import { sources } from './source-imports';

/**
 * When two components of one file share their styles, `ng build` prints its result and never ends, since it loses one of
 * the two style bundles that it has opened. What components share belongs in a file (`styleUrl`).
 */
function hasTwinStyles(code: string): boolean {
  const styles = [...code.matchAll(/^ {2}styles: (['`])([^'`]*)\1/gm)].map((match) => match[2]);
  return new Set(styles).size < styles.length || /^ {2}styles(,|: \w)|^ {2}styles: \[\s*\w/m.test(code);
}

const attributesOf = new Map(
  readdirSync('src/ds').map((name) => {
    const directive = readFileSync(join('src/ds', name), 'utf8');
    const element = /selector: '([\w-]+)'/.exec(directive)?.[1];
    return [element, new Set([...directive.matchAll(/^ {2}@Input\(.*\) set (\w+)/gm)].map((match) => match[1]))];
  }),
);
const OF_HTML = /^(?:class|id|slot|role|tabindex|name|(?:aria|data)-.*)$/;
/** Directives, and marks for a place in the component around. */
const OF_APP = new Set(['formControlName', 'rowIcon', 'rowValue', 'bspaNumericDecimal', 'kelq-page-toolbar']);
const ELEMENT = /<(orvo-[\w-]+)((?:\s+[^\s=>/]+(?:="[^"]*")?)*)/g;

/** Angular refuses them only as `[attribute]`. Written plainly, as after a renaming, they do nothing. */
const unknownAttributes = (code: string): string[] =>
  [...code.matchAll(ELEMENT)].flatMap(([, element = '', attributes = '']) =>
    [...attributes.matchAll(/\s([^\s=]+)(?:="[^"]*")?/g)]
      .map(([, name = '']) => name)
      .filter((name) => /^\w/.test(name) && !OF_HTML.test(name) && !OF_APP.has(name))
      .filter((name) => !attributesOf.get(element)?.has(name))
      .map((name) => `<${element}> has no "${name}"`),
  );

const faults = sources().flatMap((file) => {
  const code = readFileSync(file, 'utf8');
  const found = unknownAttributes(code);
  if (hasTwinStyles(code)) found.push('components share inline styles; put them into a file of their own');
  return found.map((fault) => `${file}: ${fault}`);
});
for (const fault of faults) console.error(fault);
if (faults.length > 0) process.exit(1);
