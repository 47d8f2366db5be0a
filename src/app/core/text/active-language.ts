import { Signal, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { TranslocoService } from '@jsverse/transloco';

/** The language in which the app speaks now, for texts and formats that a component puts together itself. */
export function activeLanguage(): Signal<string> {
  const texts = inject(TranslocoService);
  return toSignal(texts.langChanges$, { initialValue: texts.getActiveLang() });
}
