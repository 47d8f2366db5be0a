// npm run showcase -w design-system: shows the built elements at http://localhost:4390/design-system/showcase/
import { readFile } from 'node:fs/promises';
import { createServer } from 'node:http';
import { extname, join, normalize } from 'node:path';
import { fileURLToPath } from 'node:url';

/**
 * Two folders up from here is the folder that holds design-system, which is why the targets in
 * `places` start with /design-system or /node_modules.
 */
const root = fileURLToPath(new URL('../..', import.meta.url));
const types = { '.html': 'text/html', '.js': 'text/javascript', '.css': 'text/css', '.svg': 'image/svg+xml' };
/** Where the app's build puts the library's files, and where they come from. */
const places = [
  ['/ds/assets/icons/', '/design-system/src/assets/icons/'],
  ['/ds/assets/icons/', '/node_modules/ionicons/dist/svg/'],
  ['/ds/assets/', '/design-system/src/assets/'],
  ['/ds/svg/', '/design-system/src/presentation/feature-icon/svg/'],
  ['/src/@ionic/', '/node_modules/@ionic/'],
  ['', ''],
];

createServer(async (request, response) => {
  const { pathname } = new URL(request.url, 'http://localhost');
  const path = normalize(decodeURIComponent(pathname)) + (pathname.endsWith('/') ? 'index.html' : '');
  // Several prefixes can match, and they are tried in order: an icon is looked for among the
  // library's own first, then in ionicons. The empty prefix at the end matches every path and
  // takes it as it stands below the root.
  for (const [prefix, folder] of places.filter(([start]) => path.startsWith(start))) {
    const file = join(root, folder + path.slice(prefix.length));
    const body = await readFile(file).catch(() => undefined);
    // Only a failed read moves on to the next place; an empty file is still a Buffer and is
    // served.
    if (!body) continue;
    response.writeHead(200, { 'content-type': types[extname(file)] ?? 'application/octet-stream' }).end(body);
    return;
  }
  response.writeHead(404).end();
}).listen(Number(process.env.PORT ?? 4390), 'localhost');
