import { Injectable, Pipe, PipeTransform, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { formatDecimal } from '../../core/numbers/number-formatter';
import { roundHalfUp } from '../../core/numbers/rounding';
import { activeLanguage } from '../../core/text/active-language';
import { ShownTexts } from '../../core/text/shown-texts';
import { WfmDurationDisplayOption, WfmTimeOffUnit } from '../../../wfm-timesheets';
import { getDurationDisplayOption } from './toa-company.state';
import { WfmPolicy } from './toa.model';

const USUAL_PRECISION = 2;

/** "1,234.50": with the digits that the policy wants. */
@Pipe({ name: 'wfmTimeOffAmount', pure: false })
export class WfmTimeOffAmountPipe implements PipeTransform {
  private readonly language = activeLanguage();

  transform(amount: number | null | undefined, policy?: Pick<WfmPolicy, 'decimalPrecision'> | null): string {
    if (typeof amount !== 'number') return '';
    const digits = policy?.decimalPrecision || USUAL_PRECISION;
    return formatDecimal(Math.sign(amount) * roundHalfUp(Math.abs(amount), digits), this.language(), digits);
  }
}

/** Hours as hours and minutes, in the format that is given or in the usual one. */
@Pipe({ name: 'wfmTimeOffDurationDisplayPreference', pure: false })
export class WfmTimeOffDurationDisplayPreferencePipe implements PipeTransform {
  private readonly texts = inject(ShownTexts);

  transform(hours: number, format?: string): string {
    const magnitude = Math.abs(hours);
    const numHours = String(Math.floor(magnitude));
    const numMinutes = String(Math.abs(Math.round((hours % 1) * 60)));
    const text = format
      ? format.replace('{{numHours}}', () => numHours).replace('{{numMinutes}}', () => numMinutes)
      : this.texts.translate('wfm.toa.page.dashboard.balanceWidget.hoursMinutesFormat', { numHours, numMinutes });
    return `${hours < 0 ? '-' : ''}${text}`;
  }
}

export interface AmountOptions {
  /** One day is "1.00 day", not "1.00 days". */
  readonly hasSingular?: boolean;
  /** "7.50 hours", also where the company wants hours and minutes. */
  readonly isDecimal?: boolean;
}

/** An amount of a policy as people read it: in hours and minutes where the company wants that. */
@Injectable({ providedIn: 'root' })
export class AmountText {
  private readonly texts = inject(ShownTexts);
  private readonly option = inject(Store).selectSignal(getDurationDisplayOption);
  private readonly amounts = new WfmTimeOffAmountPipe();
  private readonly durations = new WfmTimeOffDurationDisplayPreferencePipe();

  of(amount: number, policy: WfmPolicy, { hasSingular = false, isDecimal = false }: AmountOptions = {}): string {
    const { displayUnit } = policy;
    const isInHours = displayUnit === WfmTimeOffUnit.HOURS;
    if (isInHours && !isDecimal && this.option() === WfmDurationDisplayOption.HOURS_AND_MINUTES)
      return this.durations.transform(amount);
    const number = this.amounts.transform(amount, policy);
    if (displayUnit === WfmTimeOffUnit.DOLLARS) return `$ ${number}`;
    const isOne = hasSingular && Math.abs(amount) === 1;
    const unit = isInHours ? 'mobile.time.hours' : isOne ? 'mobile.time.day' : 'mobile.time.days';
    return `${number} ${this.texts.translate(unit)}`;
  }
}
