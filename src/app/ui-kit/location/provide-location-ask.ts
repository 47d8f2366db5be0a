import { EnvironmentProviders, Injectable, inject, makeEnvironmentProviders } from '@angular/core';
import { Actions, createEffect, ofType, provideEffects } from '@ngrx/effects';
import { exhaustMap, map } from 'rxjs';
import {
  PresentSoftPermissionAsk,
  geolocationActions,
  provideGeolocation,
} from '../../core/location/geolocation.store';
import { LoggerService } from '../../core/logging/logger.service';
import { ModalController } from '../../core/overlays/modal-controller';

@Injectable()
class LocationAskEffects {
  private readonly actions$ = inject(Actions);
  private readonly modals = inject(ModalController);
  private readonly logger = inject(LoggerService);

  /** Whoever waits for the answer goes on also where the question could not be asked. */
  readonly presentSoftPermissionAsk$ = createEffect(() =>
    this.actions$.pipe(
      ofType(PresentSoftPermissionAsk),
      exhaustMap(({ payload }) => this.ask(payload.forFeatureToken)),
      map(() => geolocationActions.softPermissionAskClosed()),
    ),
  );

  private async ask(forFeatureToken: string): Promise<void> {
    try {
      const { LocationSoftPermissionModal } = await import('./location-soft-permission.modal');
      const modal = await this.modals.create({
        component: LocationSoftPermissionModal,
        componentProps: { forFeatureToken },
        cssClass: 'lum-form',
      });
      await modal.present();
      await modal.onDidDismiss();
    } catch (error) {
      this.logger.warn('LocationAskEffects: the question for the location could not be shown.', { error });
    }
  }
}

/** The device's place, for features that ask the user for it themselves. */
export const provideLocationAsk = (): EnvironmentProviders =>
  makeEnvironmentProviders([provideGeolocation(), provideEffects(LocationAskEffects)]);
