import { PluginAnswer, PluginCallback, answerOf } from './native-call';
import { taldorDatabase, taldorUtilities } from './workforce-plugin';

/** What the database of the workforce plug-in is asked for. */
export const DatabaseCommand = {
  CURRENT_SESSION: 'CURRENT_SESSION',
  ALL_SERVER_URLS: 'ALL_SERVER_URLS',
  USERS_BY_SERVER: 'USERS_BY_SERVER',
  USERS_WITH_PUNCHES: 'USERS_WITH_PUNCHES',
  OFFLINE_PUNCHES: 'OFFLINE_PUNCHES',
  /** The rights of the current session's user, their transfers and their last punch. */
  FACP: 'FACP',
  MRU: 'MRU',
  LAST_PUNCH_TS: 'LAST_PUNCH_TS',
  OFFLINE_PATH: 'OFFLINE_PATH',
  GLOBAL_PROPERTY: 'GLOBAL_PROPERTY',
} as const;
type Command = keyof typeof DatabaseCommand;

export interface PluginSession {
  readonly serverUrl: string;
  readonly personName: string;
  readonly personId: string;
  readonly offlineUser: string;
  readonly serverTime: string;
  readonly [more: string]: unknown;
}
export interface StoredOfflinePunch {
  /** By which the device forgets it again. */
  readonly id?: string;
  /** Of the device, in seconds since 1970. */
  readonly punchTime: number | string;
  /** Whether the device trusts that time: "true" or "yes". */
  readonly punchValid: string;
  readonly punchXferJson: string;
  readonly punchLocationData: string;
}
export interface NewOfflinePunch {
  readonly punchXferJson: string;
  readonly punchLocationData: string;
  readonly punchInvalid?: string;
}

const read = (command: Command, criteria: unknown = {}) =>
  answerOf((ok, failed) => taldorDatabase.getObjectValues(command, criteria, ok, failed));
const write = (command: Command, value: unknown) =>
  answerOf((ok, failed) => taldorDatabase.setObjectValues(command, value, ok, failed));

/** Each answers; where the plug-in is missing, with a refusal. */
export const tdorDatabase = {
  setCurrentSession: (session: PluginSession | null) => write('CURRENT_SESSION', session),
  getCurrentSession: () => read('CURRENT_SESSION'),
  getAllServerUrls: () => read('ALL_SERVER_URLS'),
  getAllUsersByServer: (serverUrl: string) => read('USERS_BY_SERVER', { serverUrl }),
  getUsersWithOfflinePunchesForServer: (serverUrl: string) => read('USERS_WITH_PUNCHES', { serverUrl }),
  saveOfflinePunch: (punch: NewOfflinePunch) => write('OFFLINE_PUNCHES', punch),
  /** Those of the current session's user. */
  getOfflinePunches: (criteria: { readonly serverTime: string }) => read('OFFLINE_PUNCHES', criteria),
  /** All of the current user's, or those that are named. */
  deleteOfflinePunches: (ids?: readonly string[]) => write('OFFLINE_PUNCHES', { deleted: ids ?? 'all' }),
  getUserValue: (command: 'FACP' | 'MRU' | 'LAST_PUNCH_TS' | 'OFFLINE_PATH') => read(command),
  setUserValue: (command: 'FACP' | 'MRU' | 'LAST_PUNCH_TS', value: unknown) => write(command, value),
  getGlobalProperty: (key: string) =>
    answerOf((ok, failed) => taldorDatabase.getStringPropertyValue('GLOBAL_PROPERTY', key, ok, failed)),
  setGlobalProperty: (key: string, value: string) =>
    answerOf((ok, failed) => taldorDatabase.setStringPropertyValue('GLOBAL_PROPERTY', key, value, ok, failed)),
  getGlobalLocationAccuracy: () => tdorDatabase.getGlobalProperty('GLOBAL_LOCATION_ACCURACY'),
};

const perform = (type: 'READ' | 'WRITE', action: string, value?: string): Promise<PluginAnswer> =>
  answerOf((ok: PluginCallback, failed: PluginCallback) =>
    taldorUtilities.performCommand(JSON.stringify({ type, action, value }), ok, failed),
  );
export const tdorUtilities = {
  perform,
  canShowOptInDialog: () => perform('READ', 'CAN_SHOW_OPTIN'),
  getTraceMenuOptions: () => perform('READ', 'TRACE_MENU_OPTIONS'),
};

/** What a plug-in has answered in JSON, or the given value where it has nothing. */
export function valueOf<T>({ status, value }: PluginAnswer, otherwise: T): T {
  if (!status || !value) return otherwise;
  try {
    return (JSON.parse(value) as T | null) ?? otherwise;
  } catch {
    return otherwise;
  }
}
