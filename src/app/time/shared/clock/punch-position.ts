import { MissingPositionError } from './punch-refusal';

export interface PunchPosition {
  readonly latitude: number;
  readonly longitude: number;
}

/** Where a punch happens, or null where that is unknown and nobody insists on it. */
export function positionOfPunch(
  { latitude, longitude }: { readonly latitude: number | null; readonly longitude: number | null },
  isEnforced: boolean,
): PunchPosition | null {
  if (latitude !== null && longitude !== null) return { latitude, longitude };
  if (isEnforced) throw new MissingPositionError();
  return null;
}
