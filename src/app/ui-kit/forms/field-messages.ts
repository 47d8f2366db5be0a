import { Injectable, inject } from '@angular/core';
import { ShownTexts } from '../../core/text/shown-texts';

/** What forms say of a field, by its label. */
@Injectable({ providedIn: 'root' })
export class FieldMessages {
  private readonly texts = inject(ShownTexts);

  required(labelKey: string): string {
    return this.about(labelKey, 'mobile.input.validation.required');
  }

  invalid(labelKey: string): string {
    return this.about(labelKey, 'mobile.input.validation.invalid');
  }

  private about(labelKey: string, key: string): string {
    return this.texts.translate(key, { label: this.texts.translate(labelKey) });
  }
}
