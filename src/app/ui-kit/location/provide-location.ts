import { EnvironmentProviders, Injectable, inject, makeEnvironmentProviders } from '@angular/core';
import { Actions, createEffect, ofType, provideEffects } from '@ngrx/effects';
import { exhaustMap, map } from 'rxjs';
import {
  PresentSoftPermissionAsk,
  geolocationActions,
  provideGeolocation,
} from '../../core/location/geolocation.store';
import { ModalController } from '../../core/overlays/modal-controller';
import { OverlayOpener } from '../../core/overlays/overlay-opener.service';
import { provideStoredPaths } from '../../core/storage-sync/storage-sync.meta-reducer';

@Injectable()
export class SoftPermissionAskEffects {
  private readonly actions$ = inject(Actions);
  private readonly modals = inject(ModalController);
  private readonly overlays = inject(OverlayOpener);

  /** Whoever waits for the answer goes on, also when the question could not be shown. */
  readonly ask$ = createEffect(() =>
    this.actions$.pipe(
      ofType(PresentSoftPermissionAsk),
      exhaustMap(({ payload }) => this.ask(payload.forFeatureToken)),
      map(() => geolocationActions.softPermissionAskClosed()),
    ),
  );

  private async ask(forFeatureToken: string): Promise<void> {
    let modal: HTMLIonModalElement | undefined;
    await this.overlays.open(async () => {
      const { LocationSoftPermissionModal } = await import('./location-soft-permission-modal.component');
      modal = await this.modals.create({
        component: LocationSoftPermissionModal,
        componentProps: { forFeatureToken },
        cssClass: 'lum-form',
      });
      return modal;
    });
    if (modal?.isConnected) await modal.onDidDismiss();
  }
}

/** For the routes of features that need to know where the device is, and may have to ask for it. */
export const provideLocation = (): EnvironmentProviders =>
  makeEnvironmentProviders([
    provideGeolocation(),
    // who has agreed isn't asked again with every start of the app
    provideStoredPaths({ persist: ['geolocation.hasSoftPermission'] }),
    provideEffects(SoftPermissionAskEffects),
  ]);
