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

  /** `most` as the field itself writes it: money, a percentage. */
  atMost(labelKey: string, most: string): string {
    return this.about(labelKey, 'mobile.input.validation.max', { most });
  }

  /** For a field that can be missing, or wrong in the given ways. */
  of(labelKey: string, ...errors: readonly string[]): Readonly<Record<string, string>> {
    const invalid = this.invalid(labelKey);
    return { required: this.required(labelKey), ...Object.fromEntries(errors.map((error) => [error, invalid])) };
  }

  private about(labelKey: string, key: string, values: Readonly<Record<string, string>> = {}): string {
    return this.texts.translate(key, { ...values, label: this.texts.translate(labelKey) });
  }
}
