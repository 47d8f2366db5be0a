import { StoredOfflinePunch, tdorDatabase, valueOf } from '../../platform/plugins/tdor-database';

const PROPERTY = 'REFUSED_OFFLINE_PUNCHES';

const ids = async () => valueOf<readonly string[]>(await tdorDatabase.getGlobalProperty(PROPERTY), []);

/** The device keeps what the server has refused for good, as the only proof of it; it doesn't go out again. */
export async function refusedAmong<T extends StoredOfflinePunch>(punches: readonly T[]): Promise<readonly T[]> {
  const refused = punches.length > 0 ? await ids() : [];
  return punches.filter(({ id }) => id !== undefined && refused.includes(id));
}

export async function rememberRefused(punches: readonly StoredOfflinePunch[]): Promise<void> {
  const added = punches.flatMap(({ id }) => id ?? []);
  if (added.length > 0) await tdorDatabase.setGlobalProperty(PROPERTY, JSON.stringify([...(await ids()), ...added]));
}
