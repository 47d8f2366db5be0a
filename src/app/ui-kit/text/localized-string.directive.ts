import { Directive, inject, input } from '@angular/core';
import { LocalizedString } from '../../core/text/localized-string';
import { ShownTexts } from '../../core/text/shown-texts';

/** Shows a localized string as the text of its element; a key counts before a value. */
@Directive({
  selector: '[pxaLocalizedString]',
  host: { '[textContent]': "texts.of(pxaLocalizedString(), 'key first')" },
})
export class LocalizedStringDirective {
  protected readonly texts = inject(ShownTexts);
  readonly pxaLocalizedString = input<LocalizedString | null>();
}
