import { Directive, ElementRef, effect, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { TranslocoService } from '@jsverse/transloco';
import { LocalizedString, localizedText } from '../../core/text/localized-string';

/** Shows a localized string as the text of its element; a key counts before a value. */
@Directive({ selector: '[pxaLocalizedString]' })
export class LocalizedStringDirective {
  readonly pxaLocalizedString = input<LocalizedString | null>();

  constructor() {
    const element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    const transloco = inject(TranslocoService);
    const changed = toSignal(transloco.events$);
    effect(() => {
      changed();
      element.textContent = localizedText(this.pxaLocalizedString(), (key) => transloco.translate(key), 'key first');
    });
  }
}
