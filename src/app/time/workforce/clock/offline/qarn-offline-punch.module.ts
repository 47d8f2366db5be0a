import { EnvironmentProviders, FactoryProvider, Provider, makeEnvironmentProviders } from '@angular/core';
import { provideEffects } from '@ngrx/effects';
import { provideState } from '@ngrx/store';
import { of } from 'rxjs';
import { provideStoredPaths } from '../../../../core/storage-sync/storage-sync.meta-reducer';
import { provideLocation } from '../../../../ui-kit/location/provide-location';
import { OFFLINE_PUNCH_FEATURE, offlinePunchReducer } from './offline-punch.state';
import { IS_APP_OFFLINE, QarnOfflinePunchEffects } from './qarn-offline-punch.effects';

export { OfflinePunchLaunchButton } from './offline-punch-buttons';

interface OfflinePunchConfig {
  /** Gives a stream: whether the app is offline. Without it the app never is. */
  readonly isAppOfflineFactoryProvider?: Omit<FactoryProvider, 'provide'>;
}

export const getQarnOfflinePunchProviders = ({ isAppOfflineFactoryProvider }: OfflinePunchConfig): Provider[] => [
  isAppOfflineFactoryProvider
    ? { ...isAppOfflineFactoryProvider, provide: IS_APP_OFFLINE }
    : { provide: IS_APP_OFFLINE, useValue: of(false) },
];

export const QarnOfflinePunchModule = {
  forRoot: (config: OfflinePunchConfig): EnvironmentProviders =>
    makeEnvironmentProviders([
      getQarnOfflinePunchProviders(config),
      provideLocation(),
      provideStoredPaths({ persist: ['offlinePunch.lastLoadedOfflineUser'] }),
      provideState(OFFLINE_PUNCH_FEATURE, offlinePunchReducer),
      provideEffects(QarnOfflinePunchEffects),
    ]),
};
