import { Injectable, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { TranslocoService } from '@jsverse/transloco';
import { EMPTY, catchError, map, switchMap } from 'rxjs';
import { LocalizedOrder, LocalizedString, localizedText } from './localized-string';

/**
 * Texts for templates, and for what code puts together for them. It is drawn again when the texts have come, or those of
 * another language; until then a text is empty, never a key.
 */
@Injectable({ providedIn: 'root' })
export class ShownTexts {
  private readonly texts = inject(TranslocoService);
  /** The one whose texts are there. */
  readonly language = toSignal(
    this.texts.langChanges$.pipe(
      // switchMap: only the newest language counts; the one before stays until it is there
      switchMap((language) =>
        this.texts.load(language).pipe(
          map(() => language),
          catchError(() => EMPTY),
        ),
      ),
    ),
  );

  translate(key: string, params: Record<string, unknown> = {}): string {
    const language = this.language();
    return language ? this.texts.translate(key, params, language) : '';
  }

  of(text: LocalizedString | null | undefined, order?: LocalizedOrder): string {
    return localizedText(text, (key) => this.translate(key), order);
  }
}
