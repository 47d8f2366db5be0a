import { Signal, effect, inject, signal, untracked } from '@angular/core';
import { ModalController } from '../../core/overlays/modal-controller';

/**
 * Closes a form's modal once its own change is through. Call `expect` with the change; a failed one leaves the form open.
 * What another form has on its way when this one opens doesn't count. The store must have the error, or whatever else keeps
 * the form open, before `submitting` ends.
 */
export function closeAfterSuccess(form: {
  readonly modalId: string;
  readonly submitting: Signal<boolean>;
  readonly error: Signal<unknown>;
  /** With what the modal closes, for whoever has opened it. */
  readonly result?: unknown;
}): { expect: () => void } {
  const modals = inject(ModalController);
  const isSent = signal(false);
  effect(() => {
    if (!isSent() || form.submitting()) return;
    untracked(() => {
      isSent.set(false);
      // the user may have closed it meanwhile
      if (!form.error()) void modals.dismiss(form.result, undefined, form.modalId).catch(() => false);
    });
  });
  return { expect: () => isSent.set(true) };
}
