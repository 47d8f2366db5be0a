import { PLUGIN_FAILED, PluginAnswer } from '../app/platform/plugins/native-call';
import { DATA_CHUNK_SIZE, chunkSubstr } from '../app/platform/plugins/punch-map-data';
import { qarnPunchMap } from '../app/platform/plugins/workforce-plugin';

type ReviewFunction = (...args: unknown[]) => void;
interface ReviewWindow {
  taldorAppReview?: Record<string, ReviewFunction | undefined>;
}
/** Rejects also where the device has no such function. */
const review = (name: string, ...args: readonly unknown[]): Promise<unknown> =>
  new Promise((resolve, reject) => {
    const plugin = ((window as ReviewWindow).taldorAppReview ??= {});
    const call = plugin[name];
    if (!call) throw new Error(`The app review has no ${name}.`);
    call(...args, resolve, reject);
  });
export const tdorAppReview = {
  saveEvent: (event: string) => review('saveEvent', event),
  saveConfig: (config: unknown) => review('saveConfig', config),
  readConfig: () => review('readConfig'),
};

const answered = (call: Promise<unknown>): Promise<PluginAnswer> =>
  call.then((answer) => answer as PluginAnswer).catch(() => PLUGIN_FAILED);
export const orvoMapping = {
  launchMap: (mapId: string, useRadius: boolean) => answered(qarnPunchMap.launchMap(mapId, useRadius)),
  saveDataChunk: (mapId: string, sequence: string, dataType: string, chunk: string) =>
    answered(qarnPunchMap.saveDataChunk(mapId, sequence, dataType, chunk)),
};

export async function showMap(dataType: string, data: unknown, useRadius: boolean): Promise<PluginAnswer> {
  const mapId = String(Date.now());
  for (const [sequence, chunk] of chunkSubstr(JSON.stringify(data), DATA_CHUNK_SIZE).entries())
    await orvoMapping.saveDataChunk(mapId, String(sequence), dataType, chunk);
  return orvoMapping.launchMap(mapId, useRadius);
}
