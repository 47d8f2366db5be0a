/**
 * Fails when two components of one file share their styles: `ng build` then prints its result and never ends, since it
 * loses one of the two style bundles that it has opened. What components share belongs in a file (`styleUrl`).
 */
import { readFileSync } from 'node:fs';
import { sources } from './source-imports';

const twins = sources().filter((file) => {
  const code = readFileSync(file, 'utf8');
  const styles = [...code.matchAll(/^ {2}styles: (['`])([^'`]*)\1/gm)].map((match) => match[2]);
  return new Set(styles).size < styles.length || /^ {2}styles(,|: \w)|^ {2}styles: \[\s*\w/m.test(code);
});
for (const file of twins) console.error(`${file}: components share inline styles; put them into a file of their own`);
if (twins.length > 0) process.exit(1);
