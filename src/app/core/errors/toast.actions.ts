import { createAction, createActionGroup, emptyProps, props } from '@ngrx/store';

export enum ToastType {
  Success = 'success',
  Danger = 'danger',
}

/** Shown by the app shell, after `delay` milliseconds when one is given. */
export const ShowTranslatedToast = createAction(
  '[Toast] Show Translated',
  props<{
    payload: {
      id: string;
      translationKey: string;
      translationParams?: Readonly<Record<string, unknown>>;
      type?: ToastType;
      delay?: number;
    };
  }>(),
);

/** Tells that something the user asked for has failed. */
export const showFailure = (translationKey: string): ReturnType<typeof ShowTranslatedToast> =>
  ShowTranslatedToast({ payload: { id: crypto.randomUUID(), translationKey, type: ToastType.Danger } });

export const ShowToastMessage = createAction(
  '[Toast] Show Message',
  props<{ payload: { id: string; message: string; type?: ToastType; delay?: number } }>(),
);
export const toastActions = createActionGroup({ source: 'Toast', events: { Hide: emptyProps() } });
