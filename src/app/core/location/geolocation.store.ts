import { EnvironmentProviders, Injectable, inject, makeEnvironmentProviders } from '@angular/core';
import { Actions, createEffect, ofType, provideEffects } from '@ngrx/effects';
import {
  Action,
  Store,
  createAction,
  createActionGroup,
  createFeature,
  createReducer,
  createSelector,
  emptyProps,
  on,
  props,
  provideState,
} from '@ngrx/store';
import { EMPTY, Observable, catchError, concat, map, merge, of, startWith, switchMap, takeUntil, tap } from 'rxjs';
import {
  DeviceLocation,
  DevicePosition,
  HIGH_ACCURACY_MODE,
  LocationFailure,
  LocationSettings,
  UNKNOWN_LOCATION_SETTINGS,
} from '../../platform/location';
import { runsInNativeShell } from '../../platform/provide-platform';
import { AppPlatformResume } from '../app-state';
import { AuthDataService } from '../session/session';

/** `forFeatureToken` is the key of the feature's name. */
export const StartGeolocationForFeature = createAction(
  '[Geolocation] Start For Feature',
  props<{ payload: { readonly forFeatureToken: string } }>(),
);
export const PresentSoftPermissionAsk = createAction(
  '[Geolocation] Present Soft Permission Ask',
  props<{ payload: { readonly forFeatureToken: string } }>(),
);
export const EnableLocation = createAction('[Geolocation] Enable Location');
export const OpenLocationSettings = createAction('[Geolocation] Open Location Settings');
export const RetryGeolocationWatch = createAction('[Geolocation] Retry Watch');
export const ClearSoftPermission = createAction('[Geolocation] Clear Soft Permission');
export const geolocationActions = createActionGroup({
  source: 'Geolocation',
  events: {
    /** The page that needed the position was left. */
    Stop: emptyProps(),
    'Soft Permission Ask Closed': emptyProps(),
    'Settings Read': props<{ payload: LocationSettings }>(),
    'Position Received': props<{ payload: DevicePosition }>(),
    'Position Failed': props<{ payload: LocationFailure }>(),
  },
});

export interface GeolocationState {
  readonly isWatching: boolean;
  readonly loading: boolean;
  readonly position: DevicePosition | null;
  readonly settings: LocationSettings;
  readonly error: LocationFailure | null;
  /** The app's own question was answered with yes. */
  readonly hasSoftPermission: boolean;
  readonly isEnrollmentModalOpen: boolean;
  readonly hasSeenSoftPermissionAsk: boolean;
  readonly hasSeenNativePermissionAsk: boolean;
}

const initialState: GeolocationState = {
  isWatching: false,
  loading: false,
  position: null,
  settings: UNKNOWN_LOCATION_SETTINGS,
  error: null,
  hasSoftPermission: false,
  isEnrollmentModalOpen: false,
  hasSeenSoftPermissionAsk: false,
  hasSeenNativePermissionAsk: false,
};

/** A browser asks its own question. */
const hasConsent = (hasSoftPermission: boolean): boolean => hasSoftPermission || !runsInNativeShell();

/** The place is looked for anew, unless the user hasn't agreed yet. One from before the phone slept may be hours old. */
const search = (state: GeolocationState): GeolocationState =>
  state.isWatching ? { ...state, loading: hasConsent(state.hasSoftPermission), position: null, error: null } : state;

const feature = createFeature({
  name: 'geolocation',
  reducer: createReducer(
    initialState,
    on(StartGeolocationForFeature, (state): GeolocationState => search({ ...state, isWatching: true })),
    on(RetryGeolocationWatch, AppPlatformResume, (state): GeolocationState => search(state)),
    on(geolocationActions.stop, (state): GeolocationState => ({
      ...state,
      isWatching: false,
      loading: false,
      position: null,
      error: null,
    })),
    on(EnableLocation, (state): GeolocationState =>
      search({ ...state, hasSoftPermission: true, hasSeenNativePermissionAsk: true }),
    ),
    on(ClearSoftPermission, (state): GeolocationState => search({ ...state, hasSoftPermission: false })),
    on(PresentSoftPermissionAsk, (state): GeolocationState => ({
      ...state,
      isEnrollmentModalOpen: true,
      hasSeenSoftPermissionAsk: true,
    })),
    on(geolocationActions.softPermissionAskClosed, (state): GeolocationState => ({
      ...state,
      isEnrollmentModalOpen: false,
    })),
    on(geolocationActions.settingsRead, (state, { payload: settings }): GeolocationState => ({
      ...state,
      settings,
      loading: state.loading && !settings.isOff,
    })),
    on(geolocationActions.positionReceived, (state, { payload }): GeolocationState =>
      state.isWatching ? { ...state, position: payload, loading: false, error: null } : state,
    ),
    on(geolocationActions.positionFailed, (state, { payload }): GeolocationState =>
      state.isWatching ? { ...state, position: null, loading: false, error: payload } : state,
    ),
  ),
});

export const getGeolocationIsWatching = feature.selectIsWatching;
export const getGeolocationLoading = feature.selectLoading;
export const getGeolocationIsEnrollmentModalOpen = feature.selectIsEnrollmentModalOpen;
export const getGeolocationHasSeenSoftPermissionAsk = feature.selectHasSeenSoftPermissionAsk;
export const getGeolocationHasSeenNativePermissionAsk = feature.selectHasSeenNativePermissionAsk;
export const getGeolocationSoftPermissionNeeded = (state: object): boolean =>
  !hasConsent(feature.selectHasSoftPermission(state));
export const getGeolocationNativePermissionNeeded = createSelector(
  feature.selectError,
  (error) => error?.isDenied === true,
);
export const getGeolocationServicesDisabled = createSelector(feature.selectSettings, ({ isOff }) => isOff);
export const getGeolocationLocationMode = createSelector(feature.selectSettings, ({ mode }) => mode);
export const getGeolocationHighAccuracyNeeded = createSelector(
  getGeolocationLocationMode,
  (mode) => mode !== null && mode !== HIGH_ACCURACY_MODE,
);
export const getGeolocationError = createSelector(feature.selectError, (error) =>
  error && !error.isDenied ? error : null,
);
export const getGeolocationCoordinates = createSelector(feature.selectPosition, (position) => ({
  latitude: position?.latitude ?? null,
  longitude: position?.longitude ?? null,
}));
export const getGeolocationLatitude = createSelector(getGeolocationCoordinates, ({ latitude }) => latitude);
export const getGeolocationLongitude = createSelector(getGeolocationCoordinates, ({ longitude }) => longitude);
export const getGeolocationAccuracy = createSelector(feature.selectPosition, (position) => position?.accuracy ?? null);
export const getGeolocationTimestamp = createSelector(
  feature.selectPosition,
  (position) => position?.timestamp ?? null,
);
export const getGeolocationNativePermission = createSelector(feature.selectPosition, (position) => position !== null);
/** As long as nobody knows where the device is, nothing that needs a place can happen. */
export const getGeolocationShowRequirementSplash = createSelector(
  feature.selectPosition,
  getGeolocationSoftPermissionNeeded,
  getGeolocationServicesDisabled,
  getGeolocationHighAccuracyNeeded,
  (position, ...missing) => position === null || missing.includes(true),
);

@Injectable()
class GeolocationEffects {
  private readonly actions$ = inject(Actions);
  private readonly store = inject(Store);
  private readonly device = inject(DeviceLocation);
  private readonly session = inject(AuthDataService);

  readonly watch$ = createEffect(() =>
    this.actions$.pipe(
      ofType(StartGeolocationForFeature),
      // switchMap: one watch, for whoever asked last
      switchMap(() => {
        const left = merge(this.actions$.pipe(ofType(geolocationActions.stop)), this.session.onLogout());
        const again = merge(
          this.actions$.pipe(ofType(RetryGeolocationWatch, AppPlatformResume, EnableLocation, ClearSoftPermission)),
          this.device.granted(),
        );
        return again.pipe(
          startWith(undefined),
          switchMap(() => this.device.settings()),
          switchMap((settings) =>
            concat(
              of(geolocationActions.settingsRead({ payload: settings })),
              settings.isOff ? EMPTY : this.positions(),
            ),
          ),
          takeUntil(left),
        );
      }),
    ),
  );
  readonly openLocationSettings$ = createEffect(
    () =>
      this.actions$.pipe(
        ofType(OpenLocationSettings),
        tap(() => this.device.openSettings()),
      ),
    { dispatch: false },
  );

  /** The system asks its own question as soon as somebody looks for the place: not before the user has agreed here. */
  private positions(): Observable<Action> {
    if (this.store.selectSignal(getGeolocationSoftPermissionNeeded)()) return EMPTY;
    return this.device.watch().pipe(
      catchError((failure: LocationFailure) => of(failure)),
      map((found) =>
        'isDenied' in found
          ? geolocationActions.positionFailed({ payload: found })
          : geolocationActions.positionReceived({ payload: found }),
      ),
    );
  }
}

/** For the routes of features that need to know where the device is. */
export const provideGeolocation = (): EnvironmentProviders =>
  makeEnvironmentProviders([provideState(feature), provideEffects(GeolocationEffects)]);
