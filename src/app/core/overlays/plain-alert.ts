import type { AlertButton, AlertOptions, OverlayEventDetail } from '@ionic/core';

export interface PlainAlertOptions extends Omit<AlertOptions, 'buttons'> {
  readonly buttons: AlertButton[];
}

/** An alert of the browser's own, for what can't wait for scripts: it says and asks the same. */
export function plainAlert({ header, message, buttons }: PlainAlertOptions) {
  const dialog = document.createElement('dialog');
  dialog.setAttribute('role', 'alertdialog');
  // also before the app shows anything
  dialog.style.cssText = 'visibility: visible; max-width: 20rem; border: 0; border-radius: 1rem; padding: 1.5rem';

  const title = document.createElement('h2');
  title.textContent = header ?? '';
  const text = document.createElement('p');
  text.className = 'alert-message';
  text.textContent = typeof message === 'string' ? message : '';
  const answers = buttons.map(({ text, role = '' }) => {
    const button = document.createElement('button');
    button.textContent = text ?? '';
    button.style.cssText = 'min-height: 2.75rem; margin-inline-end: 0.5rem; padding-inline: 1rem; font: inherit';
    button.onclick = () => dialog.close(role);
    return button;
  });
  dialog.setAttribute('aria-label', header ?? text.textContent);
  dialog.append(...(header ? [title] : []), text, ...answers);

  const closed = new Promise<OverlayEventDetail>((resolve) => {
    dialog.onclose = () => {
      dialog.remove();
      resolve({ role: dialog.returnValue || 'cancel' });
    };
  });
  return Object.assign(dialog, {
    present: () => {
      document.body.append(dialog);
      dialog.showModal();
      return Promise.resolve();
    },
    onWillDismiss: () => closed,
    onDidDismiss: () => closed,
  });
}
