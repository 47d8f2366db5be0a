import { Provider, inject } from '@angular/core';
import { SHOW_SUPPORT_MODAL$ } from '../../auth/auth.tokens';
import { ModalController } from '../../core/overlays/modal-controller';
import { OverlayOpener } from '../../core/overlays/overlay-opener.service';

/** Who can't sign in needs help most. */
export const provideSupportModal = (): Provider => ({
  provide: SHOW_SUPPORT_MODAL$,
  useFactory: () => {
    const [modals, overlays] = [inject(ModalController), inject(OverlayOpener)];
    return () =>
      void overlays.open(async () => {
        const { SUPPORT_MODAL, SupportPage } = await import('./support.page');
        return modals.create({ id: SUPPORT_MODAL, component: SupportPage, componentProps: { modalId: SUPPORT_MODAL } });
      });
  },
});
