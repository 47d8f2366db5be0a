import { createAction, props } from '@ngrx/store';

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
export const ShowToastMessage = createAction(
  '[Toast] Show Message',
  props<{ payload: { id: string; message: string; type?: ToastType; delay?: number } }>(),
);
export const HideToast = createAction('[Toast] Hide');
