import { Refusal } from '../../../core/http/retry-with-backoff';
export const LOCATION_ERROR_CODE = 'LOCATION_ERROR';

export interface PunchPosition {
  readonly latitude: number;
  readonly longitude: number;
}

/** The company wants to know where people punch, and nobody knows it. */
export class MissingPositionError extends Refusal {
  readonly code = LOCATION_ERROR_CODE;

  constructor() {
    super('Geolocation is enforced but missing coordinates!');
  }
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
