import { Injectable, Pipe, PipeTransform, inject } from '@angular/core';
import { formatDecimal } from '../../../core/numbers/number-formatter';
import { activeLanguage } from '../../../core/text/active-language';
import { ShownTexts } from '../../../core/text/shown-texts';

const DECIMALS = 2;

/** Hours as the product shows them everywhere. */
@Injectable({ providedIn: 'root' })
export class TavroHoursText {
  private readonly language = activeLanguage();
  private readonly texts = inject(ShownTexts);

  /** "7.50" */
  readonly amount = (value: number | null | undefined): string => formatDecimal(value ?? 0, this.language(), DECIMALS);
  /** "7.50 hours" */
  readonly hours = (hours: number | null | undefined): string =>
    this.texts.translate(hours === 1 ? 'mobile.time.hourWithValue' : 'mobile.time.hoursWithValue', {
      value: this.amount(hours),
    });
}

@Pipe({ name: 'tavroAmount', pure: false })
export class TavroAmountPipe implements PipeTransform {
  readonly transform = inject(TavroHoursText).amount;
}

@Pipe({ name: 'tavroHours', pure: false })
export class TavroHoursPipe implements PipeTransform {
  readonly transform = inject(TavroHoursText).hours;
}
