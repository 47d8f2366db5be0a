// Plain JavaScript without dependencies: it runs on a fresh clone, before anything is installed.
import { execFileSync, spawnSync } from 'node:child_process';
import { accessSync, constants, existsSync, statSync } from 'node:fs';
import { delimiter, join } from 'node:path';

const changed = (file) => (existsSync(file) ? statSync(file).mtimeMs : 0);

const run = (command, args) => execFileSync(command, args, { stdio: 'inherit' });

/** Installs the project's packages when they are missing or older than the lock file. */
export function ensurePackages() {
  const [major, minor] = process.versions.node.split('.').map(Number);
  if (major < 20 || (major === 20 && minor < 19)) {
    console.error(`Node.js 20.19 or newer is needed; this is ${process.version}.`);
    process.exit(1);
  }
  if (changed('node_modules/.package-lock.json') >= changed('package-lock.json')) return;
  console.log('Installing packages (about a minute the first time) …');
  run('npm', ['ci', '--no-audit', '--no-fund', '--loglevel=error']);
}

function onPath(name) {
  return (process.env.PATH ?? '').split(delimiter).some((dir) => {
    try {
      accessSync(join(dir, name), constants.X_OK);
      return true;
    } catch {
      return false;
    }
  });
}

/** The one without windows does the same in two thirds of the time. */
const BROWSERS = ['chromium-headless-shell', 'chromium'];

/** Packages of Debian, where we may install them. */
function install(packages, errors = 'inherit') {
  if (process.getuid?.() !== 0 || !onPath('apt-get')) return;
  const env = { ...process.env, DEBIAN_FRONTEND: 'noninteractive' };
  const apt = (...args) =>
    spawnSync('apt-get', ['-qq', '-o', 'Acquire::Retries=0', ...args], { env, stdio: ['ignore', 'ignore', errors] });
  console.log(`Installing ${packages.join(', ')} for the tests …`);
  apt('update');
  apt('install', '-y', '--no-install-recommends', ...packages);
}

/** The browser that the tests drive: Debian's own when we may install it, else a clear word on what to install. */
export function ensureChromium() {
  if (process.env.CHROMIUM_BIN || onPath(BROWSERS[0])) return;
  // where people work, the browser that they have is good enough
  if (BROWSERS.some(onPath) && !process.env.CI) return;
  install([BROWSERS[0], 'fonts-liberation']);
  // older distributions have only the whole one
  if (!BROWSERS.some(onPath)) install([BROWSERS[1], 'fonts-liberation']);
  if (BROWSERS.some(onPath)) return;
  console.error(
    'The tests need a Chromium browser. On Debian: sudo apt-get install chromium-headless-shell fonts-liberation\n' +
      'Elsewhere: install Chromium or Chrome and set CHROMIUM_BIN to its program.',
  );
  process.exit(1);
}

/** What drives the other engines, and the packages that hold it. */
const ENGINES = { 'firefox-esr': 'firefox-esr', WebKitWebDriver: 'webkit2gtk-driver', Xvfb: 'xvfb' };

/** Whether Firefox and WebKit can be tried, too: the other tests run without them. */
export function ensureEngines() {
  const missing = () => Object.entries(ENGINES).flatMap(([program, holder]) => (onPath(program) ? [] : [holder]));
  if (missing().length > 0) install(missing(), 'ignore');
  if (missing().length === 0) return true;
  console.log(`Firefox and WebKit weren't tried. On Debian: sudo apt-get install ${missing().join(' ')}`);
  return false;
}
