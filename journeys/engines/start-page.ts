import { mkdtemp, readFile, readdir, rm, symlink, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join, resolve } from 'node:path';
import { TODAY } from '../clock';

/** Sets the browser's clock back, and notes what goes wrong in the page. */
function prepare(ahead: number): void {
  const now = () => real.now() - ahead;
  const real = Date;
  self.Date = new Proxy(real, {
    construct: (_, given, target) => Reflect.construct(real, given.length ? given : [now()], target) as Date,
    get: (_, name) => (name === 'now' ? now : (Reflect.get(real, name) as unknown)),
  });
  const complaints: string[] = [];
  Object.assign(self, { complaints });
  // the engine's own notices come without an error
  addEventListener('error', ({ error, message }) => error && complaints.push(message));
  addEventListener('unhandledrejection', ({ reason }) => complaints.push(String(reason)));
  for (const level of ['error', 'warn'] as const) {
    const write = console[level];
    console[level] = (...words: Partial<Error>[]) => {
      complaints.push(words.map((word) => word?.stack ?? JSON.stringify(word)).join(' '));
      write(...words);
    };
  }
}

/** The app's build with a start page that runs this first: these engines take no script that runs before the page's own. */
export async function preparedBuild(): Promise<{ build: string; remove: () => Promise<void> }> {
  const from = process.env['STAND_IN_BUILD'] ?? 'www';
  const build = await mkdtemp(join(tmpdir(), 'orvo-build-'));
  for (const name of await readdir(from))
    if (name !== 'index.html') await symlink(resolve(from, name), join(build, name));
  const script = `<script>(${String(prepare)})(${Date.now() - Date.parse(TODAY)})</script>`;
  const page = await readFile(join(from, 'index.html'), 'utf8');
  await writeFile(
    join(build, 'index.html'),
    page.replace('<head>', (head) => head + script),
  );
  return { build, remove: () => rm(build, { recursive: true }) };
}
