import { InjectionToken, Signal, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { TranslocoService } from '@jsverse/transloco';

const ACTIVE_LANGUAGE = new InjectionToken<Signal<string>>('Active language', {
  providedIn: 'root',
  factory: () => {
    const texts = inject(TranslocoService);
    return toSignal(texts.langChanges$, { initialValue: texts.getActiveLang() });
  },
});

/** The language in which the app speaks now, for texts and formats that are put together in code. */
export const activeLanguage = (): Signal<string> => inject(ACTIVE_LANGUAGE);
