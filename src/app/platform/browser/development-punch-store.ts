import type { NativeExec } from '../plugins/native-call';
import type { NewOfflinePunch, PluginSession, StoredOfflinePunch } from '../plugins/tdor-database';

export const PUNCH_STORE = 'developmentPunchStore';

interface KnownUser {
  readonly session: PluginSession;
  readonly values: Record<string, unknown>;
  punches: readonly StoredOfflinePunch[];
}
interface Stored {
  current: string | null;
  readonly users: Record<string, KnownUser>;
  readonly properties: Record<string, string>;
}

const read = (): Stored => {
  const stored = JSON.parse(localStorage.getItem(PUNCH_STORE) ?? '{}') as Partial<Stored>;
  return { current: null, users: {}, properties: {}, ...stored };
};

function find(stored: Stored, command: string, criteria: { readonly serverUrl?: string }): unknown {
  const user = stored.users[stored.current ?? ''];
  const users = Object.values(stored.users);
  const ofServer = users.filter(({ session }) => session.serverUrl === criteria.serverUrl);
  switch (command) {
    case 'CURRENT_SESSION':
      return user?.session;
    case 'ALL_SERVER_URLS':
      return [...new Set(users.map(({ session }) => session.serverUrl))];
    case 'USERS_BY_SERVER':
      return ofServer.map(({ session }) => session);
    case 'USERS_WITH_PUNCHES':
      return ofServer.filter(({ punches }) => punches.length > 0).map(({ session }) => session);
    case 'OFFLINE_PUNCHES':
      return user?.punches ?? [];
    default:
      return user?.values[command];
  }
}

function keep(stored: Stored, command: string, value: unknown): void {
  if (command === 'CURRENT_SESSION') {
    const session = value as PluginSession | null;
    stored.current = session && `${session.personId} ${session.serverUrl}`;
    if (!session) return;
    const known = stored.users[stored.current!] as KnownUser | undefined;
    stored.users[stored.current!] = { ...(known ?? { values: {}, punches: [] }), session };
    return;
  }
  const user = stored.users[stored.current ?? ''];
  if (!user) throw new Error('There is no session.');
  if (command !== 'OFFLINE_PUNCHES') {
    user.values[command] = value;
    return;
  }
  const { deleted, ...punch } = value as NewOfflinePunch & { readonly deleted?: 'all' | readonly string[] };
  if (deleted) user.punches = user.punches.filter(({ id }) => deleted !== 'all' && !deleted.includes(id ?? ''));
  else {
    const { punchXferJson, punchLocationData, punchInvalid } = punch;
    const [id, punchTime] = [crypto.randomUUID(), Math.floor(Date.now() / 1_000)];
    const punchValid = punchInvalid ? '' : 'true';
    user.punches = [...user.punches, { id, punchTime, punchValid, punchXferJson, punchLocationData }];
  }
}

/** Answers as the workforce plug-in of a device does, for developers: what it keeps lies open in the local storage. */
export const developmentPlugins: NativeExec = (ok, failed, service, action, args) => {
  try {
    const [command, value, text] = args as readonly [string, unknown, string | undefined];
    if (service === 'LocalAuth') return ok?.({ status: window.confirm(command) });
    if (service !== 'DatabaseAccess') return failed?.(`${service} is missing`);
    const stored = read();
    if (action === 'getStringPropertyValue') {
      return ok?.({ status: true, value: stored.properties[String(value)] ?? '' });
    }
    if (action === 'getObjectValues') {
      return ok?.({ status: true, value: JSON.stringify(find(stored, command, value ?? {}) ?? null) });
    }
    if (action === 'setStringPropertyValue') stored.properties[String(value)] = text ?? '';
    else keep(stored, command, value);
    localStorage.setItem(PUNCH_STORE, JSON.stringify(stored));
    ok?.({ status: true, value: '' });
  } catch (error) {
    failed?.(error);
  }
};
