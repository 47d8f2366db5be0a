import { Action, createAction, createActionGroup, emptyProps, props } from '@ngrx/store';

export enum ToastType {
  Success = 'success',
  Danger = 'danger',
}

interface ToastOptions {
  readonly id: string;
  readonly type?: ToastType;
  /** Milliseconds before it shows. */
  readonly delay?: number;
  /** Milliseconds for which it stays, instead of the usual ones. */
  readonly duration?: number;
  /** Takes the toast away, and sends the action. */
  readonly button?: { readonly translationKey: string; readonly action: Action };
}

/** Shown by the app shell. */
export const ShowTranslatedToast = createAction(
  '[Toast] Show Translated',
  props<{
    payload: ToastOptions & {
      readonly translationKey: string;
      readonly translationParams?: Readonly<Record<string, unknown>>;
    };
  }>(),
);

/** Tells that something the user asked for has failed. */
export const showFailure = (translationKey: string): ReturnType<typeof ShowTranslatedToast> =>
  ShowTranslatedToast({ payload: { id: crypto.randomUUID(), translationKey, type: ToastType.Danger } });

export const ShowToastMessage = createAction(
  '[Toast] Show Message',
  props<{ payload: ToastOptions & { readonly message: string } }>(),
);
export const toastActions = createActionGroup({ source: 'Toast', events: { Hide: emptyProps() } });
