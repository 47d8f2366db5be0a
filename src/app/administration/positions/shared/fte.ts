import { Directive } from '@angular/core';
import { numberFormatter } from '../../../core/numbers/number-formatter';

/** A share of a full-time job as it is typed, in hundredths. Keyboards of phones have the point of their language. */
export const isFte = (text: string): boolean => /^(?:\d+(?:[.,]\d{0,2})?|[.,]\d{1,2})$/.test(text.trim());
export const toFte = (text: string): number => Number(text.trim().replace(',', '.'));
/** As people read and type it: half a job is 0.5, in French 0,5. The service may know more decimals, or none at all. */
export const shownFte = (fte: number | null | undefined, language: string): string =>
  fte == null ? '' : numberFormatter(language, { maximumFractionDigits: 20, useGrouping: false }).format(fte);

/** Only digits and a decimal point can be typed or pasted here. */
@Directive({
  selector: '[bspaNumericDecimal]',
  host: { inputmode: 'decimal', '(beforeinput)': 'keepDecimal($event)' },
})
export class NumericDecimalDirective {
  protected keepDecimal(event: InputEvent): void {
    const text = event.data ?? event.dataTransfer?.getData('text/plain') ?? '';
    if (/[^\d.,]/.test(text.trim())) event.preventDefault();
  }
}
