import { Injectable, inject } from '@angular/core';
import { TranslocoService } from '@jsverse/transloco';
import { GENERIC_ERROR_KEY, getDefaultError } from './error-messages';
import { ShowTranslatedToast, ToastType } from './toast.actions';

@Injectable({ providedIn: 'root' })
export class ToastFromErrorService {
  private readonly texts = inject(TranslocoService);

  /** For the caller to dispatch. */
  createToastFromError(error: unknown, id: string, type: ToastType): ReturnType<typeof ShowTranslatedToast> {
    const translationKey = this.getValidTranslationKey(getDefaultError(error)?.type);
    return ShowTranslatedToast({ payload: { id, translationKey, type } });
  }

  /** Servers choose keys that this version of the app may not know. */
  getValidTranslationKey(key: string | null | undefined): string {
    return key && this.texts.translate<string>(key) !== key ? key : GENERIC_ERROR_KEY;
  }
}
