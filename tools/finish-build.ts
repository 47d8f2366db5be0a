/** What `ng build` leaves to do. */
import { mkdirSync, readFileSync, renameSync, writeFileSync } from 'node:fs';
import { dirname } from 'node:path';
import { STATS } from './first-download';

// what the build says of its scripts is no part of the app
mkdirSync(dirname(STATS), { recursive: true });
renameSync('www/stats.json', STATS);

// The page that the host application "Quillon" loads: the app's own, with the mark that tells the app where it runs.
const page = readFileSync('www/index.html', 'utf8');
const marked = page.replace('<head>', '<head data-native-host="quillon">');
if (marked === page) throw new Error('www/index.html has no <head> to mark');
mkdirSync('www/zaveruvoz', { recursive: true });
writeFileSync('www/zaveruvoz/index.html', marked);
