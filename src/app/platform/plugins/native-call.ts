export type PluginCallback = (answer?: unknown) => void;

/** The native shell's way to a plug-in: `exec(ok, failed, service, action, arguments)`. */
export type NativeExec = (
  ok: PluginCallback | undefined,
  failed: PluginCallback | undefined,
  service: string,
  action: string,
  args: readonly unknown[],
) => void;

export interface PluginWindow {
  readonly cordova?: { readonly exec?: NativeExec };
  /** In a developer's browser. */
  developmentPlugins?: NativeExec;
}

/** What plug-ins answer: a value, mostly JSON text, or why there is none. */
export interface PluginAnswer {
  readonly status: boolean;
  readonly value?: string;
  readonly msg?: string;
}

export const PLUGIN_FAILED: PluginAnswer = { status: false, msg: 'Plugin call has failed.' };

const wayToPlugins = (): NativeExec | undefined => {
  const { cordova, developmentPlugins } = window as PluginWindow;
  return cordova?.exec ?? developmentPlugins;
};
/** False in a browser. */
export const hasPlugins = (): boolean => wayToPlugins() !== undefined;

/** Throws where there is no native shell. */
export const nativeCall: NativeExec = (...call) => {
  const exec = wayToPlugins();
  if (!exec) throw new Error('No native shell');
  exec(...call);
};

/** For questions that nothing may fail by: without an answer the plug-in counts as one that refused. */
export const answerOf = <A = PluginAnswer>(
  call: (ok: PluginCallback, failed: PluginCallback) => void,
): Promise<A | PluginAnswer> =>
  new Promise((resolve) => {
    const failed = () => resolve(PLUGIN_FAILED);
    try {
      call((answer) => resolve(answer as A), failed);
    } catch {
      failed();
    }
  });
