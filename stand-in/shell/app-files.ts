import { createHash } from 'node:crypto';
import { readFile } from 'node:fs/promises';
import { extname, resolve, sep } from 'node:path';
import { promisify } from 'node:util';
import { brotliCompress, constants, gzip } from 'node:zlib';
import { Answer, html, problem } from '../frame/answer';
import type { Area, Received } from '../frame/area';
import { page } from '../frame/page';
import { appConfig } from './app-config';

const contentTypes: Readonly<Record<string, string>> = {
  '.css': 'text/css; charset=utf-8',
  '.gif': 'image/gif',
  '.html': 'text/html; charset=utf-8',
  '.ico': 'image/x-icon',
  '.jpg': 'image/jpeg',
  '.js': 'text/javascript; charset=utf-8',
  '.json': 'application/json; charset=utf-8',
  '.map': 'application/json; charset=utf-8',
  '.mjs': 'text/javascript; charset=utf-8',
  '.pdf': 'application/pdf',
  '.png': 'image/png',
  '.svg': 'image/svg+xml',
  '.ttf': 'font/ttf',
  '.txt': 'text/plain; charset=utf-8',
  '.wasm': 'application/wasm',
  '.webmanifest': 'application/manifest+json',
  '.webp': 'image/webp',
  '.woff': 'font/woff',
  '.woff2': 'font/woff2',
};
const compressed = new Set(['.css', '.html', '.js', '.json', '.map', '.mjs', '.svg', '.ttf', '.txt', '.wasm']);

/** The build names a file after its content: "main-4RTQ7DXK.js", "chunk-G1GWalDx.js". Such a file never changes. */
const HASHED = /-[A-Z0-9]{8}\.\w+$|\/chunk-[\w-]{8}\.js$/;

/** What whoever serves the app should send, too: it doesn't work as a tag of the page. */
const protection = {
  'content-security-policy': "frame-ancestors 'self'",
  'x-content-type-options': 'nosniff',
  'referrer-policy': 'strict-origin-when-cross-origin',
};

type Encoding = 'br' | 'gzip' | 'identity';

const encoders: Readonly<Record<Encoding, (content: Buffer) => Promise<Buffer>>> = {
  br: (content) => promisify(brotliCompress)(content, { params: { [constants.BROTLI_PARAM_QUALITY]: 9 } }),
  gzip: (content) => promisify(gzip)(content),
  identity: (content) => Promise.resolve(content),
};

function encodingFor(extension: string, accepted = ''): Encoding {
  if (!compressed.has(extension)) return 'identity';
  return (['br', 'gzip'] as const).find((one) => new RegExp(`\\b${one}\\b`).test(accepted)) ?? 'identity';
}

const notBuilt = (): Answer =>
  html(
    page({
      title: 'The app is not built yet',
      style: 'body { padding: 24px; }',
      body: '<h1>The app is not built yet</h1><p>Run <code>npm run build</code>, then load this page again.</p>',
    }),
    503,
  );

/** The start page that the host application loads; it keeps its own addresses below it. */
const HOST_PATH = '/zaveruvoz/';

/** Objects that are set on a frame from outside are gone when its first script runs: the page takes them itself. */
const withHostObjects = (content: Buffer): Buffer => {
  const taken = '<script>if (parent.quillonHost) Object.assign(self, parent.quillonHost.objectsFor(self))</script>';
  return Buffer.from(content.toString().replace(/<head[^>]*>/, (head) => head + taken));
};

/** Serves the production build: files as they are, and the start page for every route of the app. */
export function appFiles(
  build: string,
  plain = false,
): (request: Pick<Received, 'method' | 'path' | 'headers'>) => Promise<Answer> {
  const root = resolve(build);
  /** Compressed once; the key holds the content's hash, so a new build is seen. */
  const encoded = new Map<string, Promise<Buffer>>();

  return async ({ method, path, headers }) => {
    if (method !== 'GET' && method !== 'HEAD') throw problem(405, 'Files are only read');
    let wanted: string;
    try {
      wanted = decodeURIComponent(path);
    } catch {
      throw problem(400, 'Malformed address');
    }
    const isRoute = extname(wanted) === '';
    const isInHost = wanted.startsWith(HOST_PATH);
    const file = resolve(root, `.${isRoute ? `${isInHost ? HOST_PATH : '/'}index.html` : wanted}`);
    if (wanted.includes('\0') || !file.startsWith(root + sep)) throw problem(404, 'No such file');
    const found = await readFile(file).catch(() => undefined);
    const content = found && isInHost ? withHostObjects(found) : found;
    if (!content) {
      if (isRoute) return notBuilt();
      throw problem(404, 'No such file');
    }

    const hash = createHash('sha256').update(content).digest('base64url').slice(0, 16);
    const extension = extname(file);
    const common = {
      ...protection,
      'cache-control': HASHED.test(file) ? 'public, max-age=31536000, immutable' : 'no-cache',
      etag: `"${hash}"`,
      vary: 'accept-encoding',
    };
    if (headers['if-none-match'] === common.etag) return new Answer(304, common);
    const encoding = plain ? 'identity' : encodingFor(extension, headers['accept-encoding']);
    const key = `${encoding} ${hash}`;
    if (!encoded.has(key)) encoded.set(key, encoders[encoding](content));
    return new Answer(
      200,
      {
        ...common,
        'content-type': contentTypes[extension] ?? 'application/octet-stream',
        ...(encoding !== 'identity' && { 'content-encoding': encoding }),
      },
      await encoded.get(key),
    );
  };
}

export const ownFiles: Area = {
  routes: ({ addresses }) => [
    {
      service: 'app',
      on: 'GET /assets/config/app.config.json',
      open: true,
      answer: () => appConfig(addresses),
    },
  ],
};
