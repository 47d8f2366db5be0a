import { ElementRef, Signal, WritableSignal, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Actions } from '@ngrx/effects';
import { ActionCreator } from '@ngrx/store';

/**
 * For a form in a modal: while its change is on its way. The modal closes once the change is through; a failed one leaves it
 * open with what was typed. Set it when the change is sent.
 */
export function sentForm(done: ActionCreator, failed: ActionCreator): WritableSignal<boolean> & Signal<boolean> {
  const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  const isSent = signal(false);
  inject(Actions)
    .pipe(takeUntilDestroyed())
    .subscribe(({ type }) => {
      if (!isSent() || (type !== done.type && type !== failed.type)) return;
      isSent.set(false);
      // its own, never another one on top
      if (type === done.type) void host.closest<HTMLIonModalElement>('ion-modal')?.dismiss();
    });
  return isSent;
}
