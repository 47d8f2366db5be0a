import { EnvironmentInjector, createEnvironmentInjector, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { getAppIsOffline } from '../../../../core/app-state';
import { OfflineStrip } from '../../../../core/pages/standing-task';
import { TextFiles } from '../../../../core/text/text-files';
import { OfflinePunchLaunchButton, QarnOfflinePunchModule } from './qarn-offline-punch.module';

/** While there is a connection: later it would be too late. */
export async function startOfflinePunch(injector: EnvironmentInjector): Promise<void> {
  await injector.get(TextFiles).open('time');
  const isAppOfflineFactoryProvider = { useFactory: () => inject(Store).select(getAppIsOffline) };
  createEnvironmentInjector([QarnOfflinePunchModule.forRoot({ isAppOfflineFactoryProvider })], injector);
  injector.get(OfflineStrip).action.set(OfflinePunchLaunchButton);
}
