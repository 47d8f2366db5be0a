import { PluginCallback, nativeCall } from './native-call';

type Callbacks = [ok: PluginCallback, failed: PluginCallback];

/** An operation takes its own arguments, then the two callbacks, and makes one native call. */
const operation =
  <A extends unknown[] = []>(service: string, action: string) =>
  (...args: [...A, ...Callbacks]): void => {
    const [ok, failed] = args.slice(-2) as Callbacks;
    nativeCall(ok, failed, service, action, args.slice(0, -2));
  };

const commandText = (type: 'READ' | 'WRITE', action: string, value?: string): string =>
  JSON.stringify({ type, action, value });

/** Offline punches, kept by the device until the server has them. */
export const meridaneOffline = {
  submitPunch: operation<[transfer: unknown, cancelDeduction: unknown]>('OfflinePunch', 'submitPunch'),
  uploadPunches: operation<[user: unknown]>('OfflinePunch', 'uploadPunches'),
  getOfflinePunches: operation('OfflinePunch', 'getPunches'),
};

export const taldorDatabase = {
  setStringValues: operation<[command: string, value: string]>('DatabaseAccess', 'setStringValues'),
  getStringValues: operation<[command: string, criteria: string]>('DatabaseAccess', 'getStringValues'),
  setObjectValues: operation<[command: string, value: unknown]>('DatabaseAccess', 'setObjectValues'),
  getObjectValues: operation<[command: string, criteria: unknown]>('DatabaseAccess', 'getObjectValues'),
  setStringPropertyValue: operation<[command: string, key: string, value: string]>(
    'DatabaseAccess',
    'setStringPropertyValue',
  ),
  getStringPropertyValue: operation<[command: string, key: string]>('DatabaseAccess', 'getStringPropertyValue'),
};

export const taldorLocalAuth = {
  anyAuth: operation<[msg: string]>('LocalAuth', 'anyAuth'),
  bioAuth: operation<[msg: string]>('LocalAuth', 'bioAuth'),
};

export const taldorUtilities = { performCommand: operation<[command: string]>('Utilities', 'performCommand') };

const wifi = (command: string, ok: PluginCallback, failed?: PluginCallback): void =>
  nativeCall(ok, failed, 'WifiLocation', 'performCommand', [command]);
export const taldorWifiLocation = {
  getWiFiLocation: (ok: PluginCallback, failed: PluginCallback): void =>
    wifi(commandText('READ', 'WIFI_LOC'), ok, failed),
  setAddresFormatColon: (ok: PluginCallback): void => wifi(commandText('WRITE', 'ADDR_FORMAT', 'AF_COLON'), ok),
  setAddresFormatDash: (ok: PluginCallback): void => wifi(commandText('WRITE', 'ADDR_FORMAT', 'AF_DASH'), ok),
};

const askPunchMap = (action: string, args: readonly unknown[]): Promise<unknown> =>
  new Promise((resolve, reject) => nativeCall(resolve, reject, 'QARNPunchMap', action, args));
/** Shows punches on a native map; its data cross in chunks, numbered from "0". */
export const qarnPunchMap = {
  saveDataChunk: (mapID: string, sequenceID: string, dataType: string, smallerArray: string) =>
    askPunchMap('saveDataChunk', [mapID, sequenceID, dataType, smallerArray]),
  launchMap: (mapID: string, useRadius: boolean) => askPunchMap('launchMap', [mapID, useRadius]),
};

/** Hands the messaging product the session of this app. */
export const ChatwellHalvoAuth = {
  saveTokenToStore: operation<[msg: string]>('ChatwellHalvoAuth', 'saveTokenToStore'),
  clearTokenStore: operation<[msg: string]>('ChatwellHalvoAuth', 'clearTokenStore'),
};
