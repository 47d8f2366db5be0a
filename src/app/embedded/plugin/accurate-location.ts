import { Injectable, inject } from '@angular/core';
import { POSITION_SOURCE, PositionSource } from '../../platform/location';
import { tdorDatabase } from '../../platform/plugins/tdor-database';

/** In metres. */
const FINE_ACCURACY = 20;
const USUAL_ACCURACY = 100;
/** In milliseconds. */
const INITIAL_TIMEOUT = 5_000;
const TRACKING_TIMEOUT = 15_000;
const ONE_MINUTE = 60_000;
const ZERO_DELTA = 0;
const RETRIEVAL_OPTIONS: PositionOptions = { enableHighAccuracy: true, maximumAge: 0, timeout: TRACKING_TIMEOUT };
const FINE_LOCATION_TYPE = 'FINE';
const COARSE_LOCATION_TYPE = 'COARSE';

interface Fix {
  readonly latitude: number;
  readonly longitude: number;
  readonly accuracy: number;
  readonly timestamp: number;
}
export interface AccurateLocationResult extends Omit<Fix, 'timestamp'> {
  readonly locationType: string;
}
const isBetter = (fix: Fix, best: Fix | undefined): boolean => {
  if (!best) return true;
  const newer = fix.timestamp - best.timestamp;
  if (newer > ONE_MINUTE) return true;
  if (newer < -ONE_MINUTE) return false;
  const worse = fix.accuracy - best.accuracy;
  return worse < ZERO_DELTA || (worse === ZERO_DELTA && newer > ZERO_DELTA);
};

/** Waits a little for a good position, and takes what there is after that. */
@Injectable({ providedIn: 'root' })
export class AccurateLocation {
  private desiredAccuracy = USUAL_ACCURACY;
  /** A test brings its own. */
  watcher: PositionSource | undefined = inject(POSITION_SOURCE);

  async getAccurateLocation(
    success: (location: AccurateLocationResult) => void,
    failure?: (error?: unknown) => void,
  ): Promise<void> {
    if (typeof success !== 'function') throw new Error('Success callback must be specified.');
    const watcher = this.watcher;
    if (!watcher) return failure?.('Geolocation cannot be retrieved');
    const stored = await tdorDatabase.getGlobalLocationAccuracy();
    if (stored.status && Number(stored.value) > 0) this.desiredAccuracy = Number(stored.value);

    let best: Fix | undefined;
    let mayAcceptDesired = false;
    let isOver = false;
    const stop = (): boolean => {
      if (isOver) return false;
      isOver = true;
      watcher.clearWatch(watch);
      clearTimeout(initial);
      clearTimeout(tracking);
      return true;
    };
    const finish = (): void => {
      if (!stop()) return;
      if (!best) return failure?.();
      const { latitude, longitude, accuracy } = best;
      const locationType = accuracy <= FINE_ACCURACY ? FINE_LOCATION_TYPE : COARSE_LOCATION_TYPE;
      success({ latitude, longitude, accuracy, locationType });
    };
    const initial = setTimeout(() => {
      if (best && best.accuracy <= this.desiredAccuracy) finish();
      else mayAcceptDesired = true;
    }, INITIAL_TIMEOUT);
    const tracking = setTimeout(finish, TRACKING_TIMEOUT);
    const watch = watcher.watchPosition(
      ({ coords: { latitude, longitude, accuracy }, timestamp }) => {
        const fix = { latitude, longitude, accuracy, timestamp };
        if (isBetter(fix, best)) best = fix;
        if (accuracy <= FINE_ACCURACY || (mayAcceptDesired && accuracy <= this.desiredAccuracy)) finish();
      },
      (error) => {
        if (stop()) failure?.(error);
      },
      RETRIEVAL_OPTIONS,
    );
  }
}
