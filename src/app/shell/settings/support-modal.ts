/*
 * Supplies the function behind SHOW_SUPPORT_MODAL$, which fetches the modal controller and the
 * support page only when called.
 */
import { Injector, Provider, inject } from '@angular/core';
import { SHOW_SUPPORT_MODAL$ } from '../../auth/auth.tokens';
import { OverlayOpener } from '../../core/overlays/overlay-opener.service';

/** Who can't sign in needs help most. */
export const provideSupportModal = (): Provider => ({
  provide: SHOW_SUPPORT_MODAL$,
  useFactory: () => {
    // inject() works only while the factory runs, and the function below is called later.
    const [injector, overlays] = [inject(Injector), inject(OverlayOpener)];
    return () =>
      void overlays.open(async () => {
        // Both imports start together, so neither waits for the other.
        const [{ ModalController }, { SUPPORT_MODAL, SupportPage }] = await Promise.all([
          import('../../core/overlays/modal-controller'),
          import('./support.page'),
        ]);
        return injector
          .get(ModalController)
          .create({ id: SUPPORT_MODAL, component: SupportPage, componentProps: { modalId: SUPPORT_MODAL } });
      });
  },
});
