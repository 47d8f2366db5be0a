import { qarnPunchMap } from './workforce-plugin';

/** What the native map and the workforce server call things. */
export const DATA_CHUNK_SIZE = 5_000;
export const KNOWN_PLACES_ENDPOINT = 'mobileapp/knownplaces';
export const TIMECARD_ENDPOINT = 'mobileapp/timecarddata';
export const KNOWN_PLACES_MULTI_ENDPOINT = 'mobileapp/knownplacesmulti';
export const MAPPING_USE_RADIUS = 'EMPLOYEE_VIEW_KNOWNPLACE_AREA';
export const DATA_TYPES = { PUNCH_DATA: 'knownplaces', TIMECARD_DATA: 'users' } as const;
export const MAPS = { PUNCH_MAP: 'punch', TIMECARD_MAP: 'timecard' } as const;
export const TOTAL_USERS = 150;
export const EDIT_BY_EMPLOYEE = -1;
export const VALIDATION = { GPS: 'GPS', WIFI: 'WIFI' } as const;
export const GEOFENCE_METHOD_ID = { NONE: -1, GPS: 0, WIFI: 1 } as const;
export const GEOFENCE_METHOD = { GPS: 'gps', WIFI: 'wifi' } as const;

export const chunkSubstr = (text = '', size = 0): string[] =>
  size === 0
    ? []
    : Array.from({ length: Math.ceil(text.length / size) }, (_, i) => text.slice(i * size, (i + 1) * size));

/** The bridge takes no long texts: the data cross in numbered pieces, in their order. */
export async function sendMapData(mapId: string, dataType: string, data: unknown): Promise<void> {
  for (const [sequence, chunk] of chunkSubstr(JSON.stringify(data), DATA_CHUNK_SIZE).entries())
    await qarnPunchMap.saveDataChunk(mapId, String(sequence), dataType, chunk);
}
