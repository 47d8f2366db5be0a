/*
 * Keeps on the device what a person needs to punch without a connection, and reads it back.
 * `rememberUser` stores the session and then three values beside it; `setOfflineSession` finds a
 * stored user among the servers, makes that user current and builds an `OfflineUser` from the
 * values; `getUserInitInfo` shapes the same values for display. They share the current session of
 * `tdorDatabase`: it has to be set before values are written or read, as these belong to whoever
 * is current.
 */
import { PluginSession, tdorDatabase, valueOf } from '../../platform/plugins/tdor-database';
import {
  AccessProfileEntry,
  CANCEL_DEDUCTIONS_RIGHT,
  LastPunch,
  MobileExtras,
  OFFLINE_PUNCH_RIGHT,
  QarnSessionInfo,
  RecentTransfer,
  SHARE_LOCATION_RIGHT,
  UserDataRecord,
  isAllowed,
} from './session-info';

/** Somebody whose account allows to punch without a connection, as the device remembers them. */
export interface StoredUser extends PluginSession {
  readonly userName: string;
  readonly mobileExtras: MobileExtras;
}
export interface LastUserPunch {
  readonly localTime: string;
  readonly localTimeFormatted: string;
  readonly timeZone: string;
  readonly transferString: string;
  readonly epochTimeMS: number;
}
export interface OfflineData {
  readonly canPunchOffline: boolean;
  readonly canCancelDeductions: boolean;
  readonly mustShareLocation: boolean;
  readonly localAuthType: string;
  /**
   * Null while no last punch is kept for the user.
   */
  readonly lastUserPunch: LastUserPunch | null;
  readonly mruTransfers: readonly RecentTransfer[];
}
export interface OfflineUser {
  readonly personId: string;
  readonly userName: string;
  readonly personName: string;
  readonly offlineData: OfflineData;
}

/** The clock on the wall in the language's own way; it has no zone that could move it. */
export function formatDateTime(
  dateTime: string,
  locales?: Intl.LocalesArgument,
): { readonly date: string; readonly time: string } {
  try {
    // A trailing z is taken off before one is added, so "2024-03-18T08:00:00" and the same text
    // with a Z give one instant. Formatted in UTC it shows 8 o'clock again, whatever the zone of
    // the device.
    const instant = new Date(`${dateTime.replace(/z$/i, '')}Z`);
    const format = (options: Intl.DateTimeFormatOptions) =>
      new Intl.DateTimeFormat(locales, { ...options, timeZone: 'UTC' }).format(instant);
    return {
      date: format({ year: 'numeric', month: 'numeric', day: 'numeric' }),
      time: format({ hour: 'numeric', minute: 'numeric' }),
    };
  } catch {
    // Formatting an invalid date throws a RangeError, so a text that can't be read is shown as it
    // stands, without a time.
    return { date: dateTime, time: '' };
  }
}

/**
 * This and the next two ask for no person: the answer changes with the current session.
 */
const rights = async () => valueOf<readonly AccessProfileEntry[]>(await tdorDatabase.getUserValue('FACP'), []);
const transfers = async () => valueOf<readonly RecentTransfer[]>(await tdorDatabase.getUserValue('MRU'), []);
const lastPunch = async () => valueOf<LastPunch | null>(await tdorDatabase.getUserValue('LAST_PUNCH_TS'), null);

/** The server doesn't know yet of those that the device still keeps. */
function laterOf(own: LastPunch | null, ofServer: LastPunch | null): LastPunch | null {
  // Punch texts may have a small "t", as in "2023-11-14t17:13:20.000"; upper case gives the ISO
  // form before it is parsed.
  const timeOf = ({ punchDtm }: LastPunch) => Date.parse(punchDtm.toUpperCase());
  // With equal times, or one that can't be parsed, the comparison is false and the server's punch
  // wins.
  return own && (!ofServer || timeOf(own) > timeOf(ofServer)) ? own : ofServer;
}

/**
 * What a session needs to be punched from without a connection. The token of the session isn't kept. The device may be
 * slow: once the session has ended, the next user's may be the current one, and the rest would be kept as theirs.
 */
export async function rememberUser(
  session: QarnSessionInfo,
  record: UserDataRecord,
  hasEnded: () => boolean,
): Promise<void> {
  const { mobileExtras, ...rest } = session;
  // Destructuring makes a copy without the token; the caller's session still has it.
  const { xsrf: _secret, ...kept } = mobileExtras;
  // `offlineUser` becomes the text "true" or "false", which `offlineUsersOf` relies on.
  await tdorDatabase.setCurrentSession({ ...rest, offlineUser: String(session.offlineUser), mobileExtras: kept });
  if (hasEnded()) return;
  // Read after the session was set, so it is this user's own, and before LAST_PUNCH_TS is
  // overwritten below.
  const last = laterOf(await lastPunch(), record.lastPunch ?? null);
  const values = { FACP: record.facps, MRU: record.mruTransfers ?? [], LAST_PUNCH_TS: last };
  for (const name of ['FACP', 'MRU', 'LAST_PUNCH_TS'] as const) {
    // Asked anew before each write, as the session may end during any await. Writing all three at
    // once would leave nothing to stop.
    if (hasEnded()) return;
    await tdorDatabase.setUserValue(name, values[name]);
  }
}

export async function offlineUsersOf(serverUrl: string): Promise<readonly StoredUser[]> {
  const users = valueOf<readonly StoredUser[]>(await tdorDatabase.getAllUsersByServer(serverUrl), []);
  // Compared with a text, since that is what `rememberUser` stores.
  return users.filter(({ offlineUser }) => offlineUser === 'true');
}

/** Makes the person the one for whom punches are kept from now on. */
export async function setOfflineSession(personId: string, locales?: Intl.LocalesArgument): Promise<OfflineUser> {
  const servers = valueOf<readonly string[]>(await tdorDatabase.getAllServerUrls(), []);
  const users = (await Promise.all(servers.map(offlineUsersOf))).flat();
  // Ids may be stored as numbers, hence the texts. If several servers know the person, the first
  // in the order of `servers` is taken.
  const user = users.find((one) => String(one.personId) === String(personId));
  // Thrown before anything is set, so an unknown person leaves the current session as it was.
  if (!user) throw new Error('The person may not punch offline on this device.');
  // Has to be finished before the rights, the last punch and the transfers are read, or they would
  // be another user's.
  await tdorDatabase.setCurrentSession(user);
  const facps = await rights();
  const last = await lastPunch();
  const { date, time } = last ? formatDateTime(last.punchDtm, locales) : { date: '', time: '' };
  return {
    personId: String(user.personId),
    userName: user.userName,
    personName: user.personName,
    offlineData: {
      canPunchOffline: isAllowed(facps, OFFLINE_PUNCH_RIGHT) && user.mobileExtras.hasPunchTile === true,
      canCancelDeductions: isAllowed(facps, CANCEL_DEDUCTIONS_RIGHT),
      mustShareLocation: isAllowed(facps, SHARE_LOCATION_RIGHT),
      localAuthType: user.mobileExtras.punchLocalAuth ?? 'notrequired',
      lastUserPunch: last && {
        localTime: last.punchDtm,
        localTimeFormatted: `${date} ${time}`.trim(),
        timeZone: last.timeZone?.name ?? '',
        transferString: last.transferString ?? '',
        epochTimeMS: last.epochTimeMS ?? 0,
      },
      mruTransfers: await transfers(),
    },
  };
}

export interface UserInitInfo {
  readonly sessionInfo: QarnSessionInfo | null;
  readonly facpCancelDeduct: boolean;
  readonly facpRequestLocation: boolean;
  readonly mru: readonly (RecentTransfer & { readonly transferDisplay: string; readonly display: string })[];
  readonly lastPunch: {
    readonly punchDtm: string;
    readonly date: string;
    readonly time: string;
    readonly timezone: string;
  };
}

/** `noTransfer` names the choice of none. Here a right counts when it is listed, whatever may be done by it. */
export async function getUserInitInfo(
  sessionInfo: QarnSessionInfo | null,
  noTransfer: string,
  locales?: Intl.LocalesArgument,
): Promise<UserInitInfo> {
  // These come from the database's current session; `sessionInfo` is merely handed through.
  const [facps, recent, last] = await Promise.all([rights(), transfers(), lastPunch()]);
  const has = (right: string) => facps.some(({ name }) => name === right);
  // "a/b/c" is displayed as ".../c", and "a" as ".../a".
  const entries = recent.map((transfer) => ({
    ...transfer,
    transferDisplay: transfer.transferString,
    display: `.../${transfer.transferString.split('/').pop()}`,
  }));
  // Its empty `transferDisplay` sorts it to the top; the sort is stable, so it stays there even
  // beside another empty one.
  const none = { transferString: '', transferDisplay: '', orgJob: '', display: noTransfer };
  return {
    sessionInfo,
    facpCancelDeduct: has(CANCEL_DEDUCTIONS_RIGHT),
    facpRequestLocation: has(SHARE_LOCATION_RIGHT),
    mru: [none, ...entries].sort((a, b) => a.transferDisplay.localeCompare(b.transferDisplay)),
    lastPunch: last?.punchDtm
      ? { punchDtm: last.punchDtm, ...formatDateTime(last.punchDtm, locales), timezone: last.timeZone?.name ?? '' }
      : { punchDtm: '', date: '', time: '', timezone: '' },
  };
}
