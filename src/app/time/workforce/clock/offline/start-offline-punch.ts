import { EnvironmentInjector, createEnvironmentInjector, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { getAppIsOffline } from '../../../../core/app-state';
import { OfflineStrip } from '../../../../core/pages/standing-task';
import { TextFiles } from '../../../../core/text/text-files';
import { OfflinePunchService } from './offline-punch.service';
import { areOfflinePunchesWaiting } from './offline-punch.state';
import { OfflinePunchLaunchButton, QarnOfflinePunchModule } from './qarn-offline-punch.module';

/** While there is a connection: later it would be too late. */
export async function startOfflinePunch(injector: EnvironmentInjector): Promise<void> {
  await injector.get(TextFiles).open('time');
  const isAppOfflineFactoryProvider = { useFactory: () => inject(Store).select(getAppIsOffline) };
  createEnvironmentInjector([QarnOfflinePunchModule.forRoot({ isAppOfflineFactoryProvider })], injector);
  const strip = injector.get(OfflineStrip);
  strip.action.set(OfflinePunchLaunchButton);
  injector.get(OfflinePunchService).providerIds$.subscribe((ids) => strip.isOfUse.set(ids.length > 0));
  const isWaiting$ = injector.get(Store).select(areOfflinePunchesWaiting);
  isWaiting$.subscribe((isWaiting) => strip.waiting.set(isWaiting ? 'mobile.time.offlinePunch.signedOut' : null));
}
