import { startDevelopmentPlugins } from '../app/platform/provide-platform';
import { PluginRunner } from './runner';
import { GLOBAL_PROPERTIES, USERS } from './settings';

type Part = Node | readonly [label: string, run: () => unknown, id?: string];

/** A page of its own beside the app: nothing of the app runs on it. */
export async function startPluginRunner(): Promise<void> {
  await startDevelopmentPlugins();
  const make = <K extends keyof HTMLElementTagNameMap>(tag: K, text = '') =>
    Object.assign(document.createElement(tag), { textContent: text });
  const main = make('main');
  main.style.cssText = 'position:fixed;inset:0;overflow:auto;padding:16px;font:1rem/1.5 system-ui,sans-serif';
  const field = (name: string, label: string, text: string) => {
    const line = make('p', `${label}: `);
    const value = make('output', text);
    value.dataset['field'] = name;
    line.append(value);
    return line;
  };
  const section = (title: string, ...parts: readonly Part[]): void => {
    const nodes = parts.map((part) => {
      if (part instanceof Node) return part;
      const [label, run, id = ''] = part;
      const button = Object.assign(make('button', label), { type: 'button', id, onclick: () => void run() });
      button.style.cssText = 'min-height:44px;margin:0 8px 8px 0;padding:0 16px;font:inherit';
      return button;
    });
    main.append(make('h2', title), ...nodes);
  };
  const runner = new PluginRunner(
    (name, text) => main.querySelectorAll(`[data-field=${name}]`).forEach((value) => (value.textContent = text)),
    (id, isOn) => main.querySelector(`#${id}`)?.toggleAttribute('disabled', !isOn),
  );
  const server = () => field('server', 'Server', 'none');
  const variants = (name: string, action: string, labels: readonly string[]): Part[] =>
    labels.map((label, i) => [`${name} ${label}`, () => runner.control(action, String(i))]);

  main.append(make('h1', 'Taldor-Authored Plugins Playground'));
  section(
    'Automation controls',
    ...variants('Wi-Fi', 'AUTOMATION_WIFI', ['normal', '1', '2', '3']),
    ...variants('GEO', 'AUTOMATION_GEO', ['normal', '1', '2', '3']),
    ...variants('Radius', 'AUTOMATION_RADIUS', ['0', '1', '2', '3']),
    ...variants('EMM', 'AUTOMATION_EMM', ['0', '1', '2', '3']),
    ['Get AppID', () => runner.control('APP_ID')],
    ['Can Show OPTIN', runner.canShowOptIn],
  );
  section('Punch tile map', ['Known places', runner.showPunchMap]);
  section('Timecard map', ['Punches', runner.showTimecardMap]);
  section('App review', ['Read configuration', runner.readReview], ['Send login event', runner.sendReviewEvent]);
  section('In-app browser', ['Open', () => window.open('build-info.json', '_blank', 'noopener')]);
  section('Location', ['Current location', runner.findPlace], ['Wi-Fi location', runner.findWifi]);
  const frame = Object.assign(make('iframe'), {
    id: 'iframeWebview',
    title: 'Test frame',
    src: 'iframe.html',
    width: '100%',
    height: '100',
  });
  frame.style.border = '0';
  section('Embedded frame', frame);
  section(
    'Server selection',
    server(),
    ['Server01', () => runner.selectServer('S1')],
    ['Server02', () => runner.selectServer('S2')],
    ['Bogus One', () => runner.selectServer('99')],
  );
  section(
    'Current session',
    server(),
    field('user', 'Session user', 'none'),
    field('offline', 'Offline', 'NO'),
    ['Toggle offline', () => runner.toggleOffline()],
    ...(['S1', 'S2'] as const).flatMap((id) =>
      USERS[id].map((name, i): Part => [name, () => runner.setSession(id, name, `${id}-${i + 1}`)]),
    ),
    ['Get current session', runner.getSession],
    ['Clear current session', () => runner.clearSession()],
  );
  section(
    'Database',
    server(),
    field('databaseUser', 'User', 'none'),
    ['GET_ALL_SERVER_URLS', runner.listServers],
    ['GET_ALL_USERNAMES', runner.listUsers],
    ['Toggle server', () => runner.nextServer()],
    ['Toggle user', () => runner.nextUser()],
    ['Set DB Session', () => runner.setDatabaseSession()],
  );
  section(
    'Offline punches',
    field('reset', 'Device was reset', 'NO'),
    ['Toggle device reset', () => runner.toggleReset()],
    ['SAVE_OFFLINE_PUNCH', () => runner.savePunch()],
    ['GET_OFFLINE_PUNCHES', runner.listPunches],
    ['DELETE_OFFLINE_PUNCHES', runner.deletePunches],
    ['Users with offline punches', runner.listUsersWithPunches],
    ...(['OFFLINE_PATH', 'FACP', 'MRU', 'LAST_PUNCH_TS'] as const).map((name): Part => [
      name,
      () => runner.getUserValue(name),
    ]),
  );
  section(
    'Global properties',
    field('clear', 'Clear instead of set', 'NO'),
    ['Toggle clear', () => runner.toggleClear()],
    ...(Object.keys(GLOBAL_PROPERTIES) as (keyof typeof GLOBAL_PROPERTIES)[]).flatMap((name): Part[] => [
      [`Set ${name}`, () => runner.setProperty(name)],
      [`Get ${name}`, () => runner.getProperty(name)],
    ]),
    ['Get GLOBAL_APP_VERSION', () => runner.getProperty('GLOBAL_APP_VERSION')],
  );
  section(
    'Log file tracing',
    ['Toggle tracing', () => runner.readTraceOptions()],
    ['Start', () => runner.control('START_TRACE', ''), 'START_TRACE'],
    ['Stop', () => runner.control('STOP_TRACE', ''), 'STOP_TRACE'],
    ['Share', () => runner.control('SHARE_TRACE', ''), 'SHARE_TRACE'],
  );
  document.body.replaceChildren(main);
  // until then the styles of the elements hide the page
  document.documentElement.classList.add('hydrated');
}
