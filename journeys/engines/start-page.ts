import { mkdir, readFile, readdir, symlink, writeFile } from 'node:fs/promises';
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
    console[level] = (...words: unknown[]) => {
      complaints.push(words.map((word) => (word instanceof Error ? String(word) : JSON.stringify(word))).join(' '));
      write(...words);
    };
  }
}

/** The app's build with a start page that runs this first: these engines take no script that runs before the page's own. */
export async function prepareBuild(folder: string): Promise<void> {
  const from = process.env['STAND_IN_BUILD'] ?? 'www';
  await mkdir(folder);
  for (const name of await readdir(from))
    if (name !== 'index.html') await symlink(resolve(from, name), join(folder, name));
  const page = await readFile(join(from, 'index.html'), 'utf8');
  const script = `<script>(${String(prepare)})(${Date.now() - Date.parse(TODAY)})</script>`;
  await writeFile(
    join(folder, 'index.html'),
    page.replace('<head>', (head) => head + script),
  );
}
