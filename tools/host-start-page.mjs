/** The page that the host application "Quillon" loads: the app's own, with the mark that tells the app where it runs. */
import { mkdirSync, readFileSync, writeFileSync } from 'node:fs';

const page = readFileSync('www/index.html', 'utf8');
const marked = page.replace('<head>', '<head data-native-host="quillon">');
if (marked === page) throw new Error('www/index.html has no <head> to mark');
mkdirSync('www/zaveruvoz', { recursive: true });
writeFileSync('www/zaveruvoz/index.html', marked);
