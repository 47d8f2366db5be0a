import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { mkdtemp, readFile, writeFile } from 'node:fs/promises';
import { type AddressInfo, createServer, connect } from 'node:net';
import { tmpdir } from 'node:os';
import { join } from 'node:path';

export type Engine = 'firefox' | 'webkit';

/** A command of the WebDriver protocol: WebKit's driver takes it at an address, Firefox by a name. */
type Send = (address: string, name: string, parameters?: object) => Promise<unknown>;

export interface Driver {
  readonly send: Send;
  /** A folder that goes when it stops. */
  readonly home: string;
  readonly stop: () => Promise<void>;
}

/**
 * Runs programs in a process group and a home folder of their own. Both go when this process lets go of their input,
 * however it ends.
 */
async function inOwnHome(commands: string, files: Readonly<Record<string, string>> = {}) {
  const home = await mkdtemp(join(tmpdir(), 'orvo-engine-'));
  for (const [name, content] of Object.entries(files)) await writeFile(join(home, name), content);
  const programs = spawn('sh', ['-c', `${commands}\ncat; trap '' TERM; kill 0; wait; rm -rf "$HOME"`], {
    cwd: home,
    detached: true,
    env: {
      PATH: process.env['PATH'],
      HOME: home,
      XDG_RUNTIME_DIR: home,
      TZ: 'America/New_York',
      LANG: 'en_US.UTF-8',
    },
    stdio: ['pipe', 'ignore', 'ignore'],
  });
  return {
    home,
    stop: async () => {
      programs.stdin.end();
      await once(programs, 'exit');
    },
  };
}

/** Asks again until there is an answer. */
async function awaited<T>(question: () => Promise<T>): Promise<T> {
  for (const end = Date.now() + 60_000; ;)
    try {
      return await question();
    } catch (error) {
      if (Date.now() > end) throw error;
      await new Promise((go) => setTimeout(go, 50));
    }
}

async function freePort(): Promise<number> {
  const server = createServer().listen(0, '127.0.0.1');
  await once(server, 'listening');
  const { port } = server.address() as AddressInfo;
  server.close();
  return port;
}

async function startWebKit(): Promise<Driver> {
  const port = await freePort();
  const { home, stop } = await inOwnHome(`
    Xvfb -displayfd 3 -screen 0 800x1000x24 -nolisten tcp 3>display &
    until [ -s display ]; do sleep 0.1; done
    DISPLAY=:$(cat display) WEBKIT_DISABLE_COMPOSITING_MODE=1 WebKitWebDriver --port=${port} &`);
  const ask = async (method: string, path: string, parameters?: object): Promise<unknown> => {
    const answer = await fetch(`http://127.0.0.1:${port}/session${path}`, {
      method,
      body: method === 'POST' ? JSON.stringify(parameters ?? {}) : undefined,
    });
    const { value } = (await answer.json()) as { value: unknown };
    if (!answer.ok) throw new Error(`${path}: ${JSON.stringify(value)}`);
    return value;
  };
  const { sessionId } = (await awaited(() => ask('POST', '', { capabilities: {} }))) as { sessionId: string };
  return {
    send: (address, _, parameters) => {
      const [method, path] = address.split(' ') as [string, string];
      return ask(method, `/${sessionId}${path}`, parameters);
    },
    home,
    stop,
  };
}

const FIREFOX_SETTINGS = {
  'marionette.port': 0,
  // no window without a tap, as users have it, and as soon after it as in Safari
  'dom.disable_open_during_load': true,
  'dom.user_activation.transient.timeout': 1_000,
};

async function startFirefox(): Promise<Driver> {
  const settings = Object.entries(FIREFOX_SETTINGS).map(
    (setting) => `user_pref(${JSON.stringify(setting).slice(1, -1)});`,
  );
  const { home, stop } = await inOwnHome('firefox-esr --headless --marionette --no-remote --profile "$HOME" &', {
    'user.js': settings.join('\n'),
  });
  const port = await awaited(() => readFile(join(home, 'MarionetteActivePort'), 'utf8'));
  const socket = connect(Number(port), '127.0.0.1');
  const waiting = new Map<number, (error: unknown, result: unknown) => void>();
  let received = Buffer.alloc(0);
  // each message follows its length: "12:[1,2,null,{}]"
  socket.on('data', (data) => {
    received = Buffer.concat([received, data]);
    for (;;) {
      const start = received.indexOf(':') + 1;
      const end = start + Number(received.subarray(0, start - 1));
      if (!start || received.length < end) return;
      const message = JSON.parse(received.subarray(start, end).toString()) as [1, number, unknown, unknown];
      received = received.subarray(end);
      if (Array.isArray(message)) waiting.get(message[1])?.(message[2], message[3]);
    }
  });
  let last = 0;
  const send: Send = (_, name, parameters = {}) =>
    new Promise((resolve, reject) => {
      const id = ++last;
      waiting.set(id, (error, result) => {
        waiting.delete(id);
        if (error) reject(new Error(`${name}: ${JSON.stringify(error)}`));
        else resolve(result && typeof result === 'object' && 'value' in result ? result.value : result);
      });
      const message = JSON.stringify([0, id, name, parameters]);
      socket.write(`${Buffer.byteLength(message)}:${message}`);
    });
  await send('', 'WebDriver:NewSession');
  return {
    send,
    home,
    stop: async () => {
      socket.destroy();
      await stop();
    },
  };
}

export async function startDriver(engine: Engine): Promise<Driver> {
  const driver = await (engine === 'webkit' ? startWebKit() : startFirefox());
  // their windows don't get as narrow as that, but look like a phone's
  await driver.send('POST /window/rect', 'WebDriver:SetWindowRect', { x: 0, y: 0, width: 390, height: 844 });
  return driver;
}
