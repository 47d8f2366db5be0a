/** What `ng build` leaves to do. */
import { mkdirSync, readFileSync, readdirSync, renameSync, writeFileSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { STATS } from './first-download';
import { packScripts } from './pack-scripts';
import { filesOfPage } from './page-files';

// what the build says of its scripts is no part of the app
mkdirSync(dirname(STATS), { recursive: true });
renameSync('www/stats.json', STATS);

const START_PAGE = 'www/index.html';
const replaceIn = (page: string, place: string, content: string): string => {
  if (!page.includes(place)) throw new Error(`${START_PAGE} has no ${place}`);
  return page.replace(place, content);
};

// a device without a company starts with the sign-in, any other one with the home page
const [main = '', ...signIn] = filesOfPage('src/app/auth/sign-in/sign-in.page.ts');
const home = filesOfPage(
  'src/app/shell/home/home.page.ts',
  'src/app/shell/frame/app-shell.component.ts',
  'src/app/shell/menu/side-menu.component.ts',
);
// the elements of the sign-in stand on the home page too
const inFirst = await packScripts('www', main, signIn);
const inSecond = await packScripts('www', main, home.filter((file) => !signIn.includes(file)).map(inFirst));
const placeOf = (file = main): string => inSecond(inFirst(file));
const newcomer = [main, placeOf(signIn[0])];
const files = { newcomer, user: [...new Set([...newcomer, ...home.map(placeOf)])] };
const filled = replaceIn(readFileSync(START_PAGE, 'utf8'), '{ newcomer: [], user: [] }', JSON.stringify(files));
// The frame of a tax form takes the policy over, and its scripts come from the company's server: none about scripts.
const policy = `<meta http-equiv="Content-Security-Policy" content="object-src 'none'; base-uri 'self'">`;
const page = replaceIn(filled, '<meta charset="utf-8">', `<meta charset="utf-8">\n    ${policy}`);
writeFileSync(START_PAGE, page);

// the icons that pages and elements name in one file: a page may show thirty
const ICONS = 'www/ds/assets/icons';
const isDrawn = new Set(readdirSync(ICONS));
const drawings: Record<string, string> = {};
for (const folder of ['src/app', 'design-system/src']) {
  for (const file of readdirSync(folder, { recursive: true, encoding: 'utf8' })) {
    if (!/(?<!\.spec)\.(tsx?|html)$/.test(file)) continue;
    // a name of one word is one only where an icon is meant
    const named = readFileSync(join(folder, file), 'utf8').matchAll(
      /\b(?:icon: '|icon = '|(?:name|icon)=")([\w-]+)|'([a-z]+(?:-[a-z]+)+)'/gi,
    );
    for (const [, name = '', hyphened = name] of named) {
      const drawing = `${hyphened}.svg`;
      if (isDrawn.has(drawing)) drawings[hyphened] ??= readFileSync(`${ICONS}/${drawing}`, 'utf8');
    }
  }
}
writeFileSync(`${ICONS}/app.json`, JSON.stringify(drawings));

// The page that the host application "Quillon" loads: the app's own, with the mark that tells the app where it runs.
mkdirSync('www/zaveruvoz', { recursive: true });
writeFileSync('www/zaveruvoz/index.html', replaceIn(page, '<head>', '<head data-native-host="quillon">'));

// the page on which the device's plug-ins are tried by hand
const runner = replaceIn(page, '<head>', '<head data-page="plugin-runner">');
writeFileSync('www/pluginRunner.html', runner.replace(/<title>.*<\/title>/, '<title>WF Meridane</title>'));
