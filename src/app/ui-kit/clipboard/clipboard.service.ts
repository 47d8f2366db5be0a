import { DOCUMENT, Injectable, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { ShowTranslatedToast, ToastType, showFailure } from '../../core/errors/toast.actions';

/** Copies a text for another app. */
@Injectable({ providedIn: 'root' })
export class ClipboardService {
  private readonly clipboard = inject(DOCUMENT).defaultView?.navigator.clipboard;
  private readonly store = inject(Store);

  isSupported(): boolean {
    return typeof this.clipboard?.writeText === 'function';
  }

  /** For the page or modal that offers to copy; nothing has to be prepared any more. */
  initClipboard(_id?: string): void {
    // the browser copies by itself
  }

  async copyText(text: string | null | undefined): Promise<void> {
    if (!text || !this.clipboard) return;
    try {
      await this.clipboard.writeText(text);
      const payload = { id: 'TextCopied', translationKey: 'mobile.support.copied', type: ToastType.Success };
      this.store.dispatch(ShowTranslatedToast({ payload }));
    } catch {
      this.store.dispatch(showFailure('mobile.core.error'));
    }
  }
}
