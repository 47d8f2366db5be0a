/*
 * Answers what an embedded application asks about location, wifi, biometrics and barcodes, handing
 * each result to a callback. A location request first settles the permission through the store,
 * starting or retrying the watch if needed, and then reads the coordinates once loading has ended.
 * The class also keeps track of whether the running watch was started for its own feature, so that
 * stopping spares a watch that belongs to another.
 */
import { Injectable, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Actions, ofType } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import {
  Observable,
  catchError,
  combineLatest,
  filter,
  first,
  firstValueFrom,
  map,
  of,
  switchMap,
  take,
  timeout,
} from 'rxjs';
import { BiometricsService } from '../../auth/local-auth/biometrics.service';
import {
  PresentSoftPermissionAsk,
  RetryGeolocationWatch,
  StartGeolocationForFeature,
  geolocationActions,
  getGeolocationAccuracy,
  getGeolocationCoordinates,
  getGeolocationIsEnrollmentModalOpen,
  getGeolocationIsWatching,
  getGeolocationLoading,
  getGeolocationNativePermission,
  getGeolocationSoftPermissionNeeded,
  getGeolocationTimestamp,
} from '../../core/location/geolocation.store';
import { LoggerService } from '../../core/logging/logger.service';
import { ShownTexts } from '../../core/text/shown-texts';
import { DevicePlugins } from '../../platform/plugins/device-plugins';
import {
  BiometricsAnswer,
  Coordinates,
  GeoAnswer,
  ScanAnswer,
  WifiAnswer,
} from '../frame/qarn-iframe-messaging.service';

/**
 * In milliseconds. The wait for the permission and the wait for the coordinates each have this
 * limit, so one attempt can take about 30 seconds, not counting the time a prompt is open.
 */
const LOCATION_LIMIT = 15_000;
const PUNCH = 'mobile.punch.keyword.punch';
/**
 * Altitude, its accuracy, heading and speed are not read from the store; their zeros are fillers
 * and no measurements.
 */
const at = (latitude: number | null, longitude: number | null, accuracy: number | null): Coordinates => ({
  latitude,
  longitude,
  altitude: 0,
  accuracy,
  altitudeAccuracy: 0,
  heading: 0,
  speed: 0,
});
/**
 * Lets pending promise callbacks and a round of the event loop pass before going on.
 */
const turn = () => new Promise((resolve) => setTimeout(resolve));

/** What the workforce application asks of the device. A page brings its own, since a watch of the place ends with it. */
@Injectable()
export class DeviceAnswers {
  private readonly store = inject(Store);
  private readonly biometrics = inject(BiometricsService);
  private readonly plugins = inject(DevicePlugins);
  private readonly texts = inject(ShownTexts);
  private readonly logger = inject(LoggerService);
  /**
   * True while the latest start carried `PUNCH`. A start for any other feature turns it off again.
   */
  private isOwnWatch = false;

  /**
   * `takeUntilDestroyed` without an argument needs an injection context, which the constructor
   * gives. Subscribing here also catches the starts that this class dispatches itself.
   */
  constructor() {
    // there is one watch, for whoever asked last: the next page may do so before this one has gone
    inject(Actions)
      .pipe(ofType(StartGeolocationForFeature), takeUntilDestroyed())
      .subscribe(({ payload }) => (this.isOwnWatch = payload.forFeatureToken === PUNCH));
  }

  /** `prompts`: asks for the permission when it is missing. */
  async provideGeolocation(answer: (...answer: GeoAnswer) => void, prompts = false): Promise<void> {
    const name = 'QarnAppContainerPage.provideGeolocation';
    if (await this.findsPlace()) {
      const place = await firstValueFrom(this.place());
      const { latitude, longitude, accuracy, timestamp } = place;
      // Compared with null because 0 is a real latitude and longitude. A missing place is still
      // answered, with the nulls in it and marked as failed.
      const isMissing = latitude === null || longitude === null;
      if (isMissing) this.logger.info(`${name}: Either latitude or longitude is null`);
      return answer(!place.hasFailed && !isMissing, false, timestamp, at(latitude, longitude, accuracy));
    }
    if (prompts) {
      this.logger.info(`${name}: show location prompt`);
      this.store.dispatch(PresentSoftPermissionAsk({ payload: { forFeatureToken: PUNCH } }));
      // Gives the dispatch time to open the modal. Otherwise the wait below could take the closed
      // state from before for the user's answer.
      await turn();
      await firstValueFrom(this.store.select(getGeolocationIsEnrollmentModalOpen).pipe(first((isOpen) => !isOpen)));
      await turn();
      // Called without `prompts`, so the user is asked once at most: if the permission is still
      // missing, the second round ends in the refusal below.
      return this.provideGeolocation(answer);
    }
    this.logger.info(`${name}: location prompt shown but native permissions not enabled`);
    answer(false, false, 0, at(0, 0, 0));
  }

  /** No plug-in tells the name and the address of an access point: to the application it is as in a browser. */
  provideWifiInformation(answer: (...answer: WifiAnswer) => void): void {
    this.logger.warn('QarnAppContainerPage.provideWifiInformation: Error fetching wifi information.', {
      error: 'No plug-in tells it',
    });
    answer(false, null, null);
  }

  async challengeBiometrics(answer: (...answer: BiometricsAnswer) => void): Promise<void> {
    const isAvailable = await firstValueFrom(this.biometrics.isAvailable());
    // Without biometrics `verify` is not called and the answer is false, false. A check that fails
    // or rejects gives true, false, so the application can tell the two cases apart.
    const isOwner =
      isAvailable &&
      (await this.biometrics.verify(this.texts.translate('meridane.localAuthPunch')).then(
        ({ success }) => success,
        () => false,
      ));
    answer(isAvailable, isOwner);
  }

  async doScan(answer: (...answer: ScanAnswer) => void): Promise<void> {
    if (!this.plugins.canScan) {
      this.logger.warn('QarnAppContainerPage: the barcode-scanner plug-in is missing');
      return answer(null, 'Barcode scanner plugin not available');
    }
    try {
      // A scan answers with its result alone; a failure answers null and the error itself, where a
      // missing plug-in gives a fixed text.
      answer(await this.plugins.scan(this.texts.translate('meridane.doScan')));
    } catch (error) {
      this.logger.warn('QarnAppContainerPage: camera permission is not turned on');
      answer(null, error);
    }
  }

  /** Nobody looks at what wanted to know it any more. */
  stop(): void {
    // Both conditions count: a watch that another feature has taken over must go on, and without a
    // running watch there is nothing to stop.
    if (this.isOwnWatch && this.store.selectSignal(getGeolocationIsWatching)())
      this.store.dispatch(geolocationActions.stop());
  }

  /** Whether the device may tell: it is asked only once the user has agreed in the app. */
  private async findsPlace(): Promise<boolean> {
    // The store gives its current state on subscription, so this is one snapshot and no wait.
    // `isKnown` is the native permission.
    const [needsConsent, isWatching, isKnown] = await firstValueFrom(
      combineLatest([
        this.store.select(getGeolocationSoftPermissionNeeded),
        this.store.select(getGeolocationIsWatching),
        this.store.select(getGeolocationNativePermission),
      ]),
    );
    // A granted permission is enough, even if consent is still marked as needed. Without it,
    // needed consent ends the matter with false before the device is asked.
    if (isKnown || needsConsent) return isKnown;
    if (isWatching) this.store.dispatch(RetryGeolocationWatch());
    else this.store.dispatch(StartGeolocationForFeature({ payload: { forFeatureToken: PUNCH } }));
    // The permission is selected anew after loading, because the snapshot above dates from before
    // the dispatch. An error or a wait beyond the limit counts as not granted.
    return firstValueFrom(
      this.store.select(getGeolocationLoading).pipe(
        first((isLoading) => !isLoading),
        switchMap(() => this.store.select(getGeolocationNativePermission)),
        timeout(LOCATION_LIMIT),
        catchError(() => of(false)),
      ),
    );
  }

  private place(): Observable<{
    latitude: number | null;
    longitude: number | null;
    accuracy: number | null;
    timestamp: number | null;
    /**
     * Tells a failure from a real place: the failure carries latitude 0 and longitude 0, which
     * would pass the check for null.
     */
    hasFailed: boolean;
  }> {
    // Coordinates are read only once loading has ended, so a request made during loading does not
    // get values from before. The second `take(1)` makes it a single reading, although the watch
    // may go on changing the store.
    return this.store.select(getGeolocationLoading).pipe(
      filter((isLoading) => !isLoading),
      take(1),
      switchMap(() =>
        combineLatest([
          this.store.select(getGeolocationCoordinates),
          this.store.select(getGeolocationAccuracy),
          this.store.select(getGeolocationTimestamp),
        ]),
      ),
      take(1),
      map(([coordinates, accuracy, timestamp]) => ({ ...coordinates, accuracy, timestamp, hasFailed: false })),
      timeout(LOCATION_LIMIT),
      catchError(() => of({ latitude: 0, longitude: 0, accuracy: 0, timestamp: 0, hasFailed: true })),
    );
  }
}
