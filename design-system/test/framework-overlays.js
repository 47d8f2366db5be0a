// The framework's own types would change what `expect` takes in every test: this file has none of them.
import { initialize } from '@ionic/core/components';
import { defineCustomElement as defineAlert } from '@ionic/core/components/ion-alert.js';
import { defineCustomElement as defineModal } from '@ionic/core/components/ion-modal.js';

export function defineFrameworkOverlays() {
  initialize({ mode: 'md' });
  defineAlert();
  defineModal();
}
