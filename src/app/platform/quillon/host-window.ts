import { PluginCallback, PluginWindow } from '../plugins/native-call';

interface IosHandler {
  postMessage(text: string): void;
}

/** What the host puts on the page before the first script runs, or a little later. */
export interface HostWindow extends PluginWindow {
  readonly OrvoIdProvider?: { getID(): string };
  /** Only on Android. */
  readonly OrvoPlatform?: unknown;
  readonly OrvoEvent?: { fireEvent(text: string): void };
  readonly OrvoMobileLog?: { log(text: string): void };
  readonly webkit?: { readonly messageHandlers?: Readonly<Record<string, IosHandler | undefined>> };
  readonly taldorUtilities?: {
    performCommand(command: string, ok: PluginCallback, failed: PluginCallback): void;
  };
  readonly taldorDatabase?: {
    setStringPropertyValue(
      command: string,
      key: string,
      value: string,
      ok: PluginCallback,
      failed: PluginCallback,
    ): void;
    getStringPropertyValue(command: string, key: string, ok: PluginCallback, failed: PluginCallback): void;
  };
}

/** The host's message: the `detail` of the document event "OrvoEvent". */
export interface HostMessage<D = unknown> {
  readonly requestID?: number | string;
  readonly action: string;
  readonly respondingTo?: string;
  readonly data?: D;
}

export interface HostReply<D = unknown> extends HostMessage<D> {
  readonly status: boolean;
  readonly msg: string;
}

const has = (window: object, name: string): boolean => Object.prototype.hasOwnProperty.call(window, name);

export const providerReady = (window: HostWindow): boolean => has(window, 'OrvoIdProvider');
export const isAndroid = (window: HostWindow): boolean => has(window, 'OrvoPlatform');

/** Hands a text to one of the host's two native handlers. */
export function callHost(window: HostWindow, handler: 'OrvoEvent' | 'OrvoMobileLog', text: string): void {
  if (!isAndroid(window)) window.webkit!.messageHandlers![handler]!.postMessage(text);
  else if (handler === 'OrvoEvent') window.OrvoEvent!.fireEvent(text);
  else window.OrvoMobileLog!.log(text);
}
