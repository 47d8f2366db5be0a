export const LOCATION_ERROR_CODE = 'LOCATION_ERROR';

export interface PunchPosition {
  readonly latitude: number;
  readonly longitude: number;
}

/** The company wants to know where people punch, and nobody knows it. */
export class MissingPositionError extends Error {
  readonly code = LOCATION_ERROR_CODE;
  override readonly message = 'Geolocation is enforced but missing coordinates!';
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
