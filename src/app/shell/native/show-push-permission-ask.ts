import { Provider, inject } from '@angular/core';
import { ModalController } from '../../core/overlays/modal-controller';
import { OverlayOpener } from '../../core/overlays/overlay-opener.service';
import { SHOW_PUSH_PERMISSION_ASK } from '../../core/push/push-notification.effects';
import { TextFiles } from '../../core/text/text-files';

export const provideShowPushPermissionAsk = (): Provider => ({
  provide: SHOW_PUSH_PERMISSION_ASK,
  useFactory: () => {
    const [modals, overlays, texts] = [inject(ModalController), inject(OverlayOpener), inject(TextFiles)];
    return () =>
      void overlays.open(async () => {
        const [{ PushNotificationModal }] = await Promise.all([
          import('../notifications/push-notification-modal.component'),
          texts.open('notifications'),
        ]);
        return modals.create({ component: PushNotificationModal, backdropDismiss: false });
      });
  },
});
