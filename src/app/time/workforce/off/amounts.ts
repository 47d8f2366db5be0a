import { Injectable, Pipe, PipeTransform, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { formatDecimal } from '../../../core/numbers/number-formatter';
import { roundHalfUp } from '../../../core/numbers/rounding';
import { activeLanguage } from '../../../core/text/active-language';
import { ShownTexts } from '../../../core/text/shown-texts';
import { WfmTimeOffUnit } from './time-off';
import { WfmDurationDisplayOption } from '../shared/domain/timesheets';
import { hoursAndMinutes } from './manual-amount';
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
    const rounded = Math.sign(amount) * roundHalfUp(Math.abs(amount), digits);
    // nothing has no sign
    return formatDecimal(rounded || 0, this.language(), digits);
  }
}

/** Hours as hours and minutes, in the format that is given or in the usual one. */
@Pipe({ name: 'wfmTimeOffDurationDisplayPreference', pure: false })
export class WfmTimeOffDurationDisplayPreferencePipe implements PipeTransform {
  private readonly texts = inject(ShownTexts);

  transform(hours: number, format?: string): string {
    const { hours: whole, minutes } = hoursAndMinutes(hours);
    const [numHours, numMinutes] = [String(whole), String(minutes)];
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

export interface AmountPart {
  readonly text: string;
  readonly isUnit: boolean;
}

/** An amount of a policy as people read it: in hours and minutes where the company wants that. */
@Injectable({ providedIn: 'root' })
export class AmountText {
  private readonly texts = inject(ShownTexts);
  private readonly option = inject(Store).selectSignal(getDurationDisplayOption);
  private readonly amounts = new WfmTimeOffAmountPipe();
  private readonly durations = new WfmTimeOffDurationDisplayPreferencePipe();

  of(amount: number, policy: WfmPolicy, options: AmountOptions = {}): string {
    if (this.isInMinutes(policy, options)) return this.durations.transform(amount);
    return this.partsOf(amount, policy, options)
      .map(({ text }) => text)
      .join(' ');
  }

  /** The same in its parts, for places where the figure is larger than its unit. */
  partsOf(amount: number, policy: WfmPolicy, options: AmountOptions = {}): readonly AmountPart[] {
    const unit = (key: string): AmountPart => ({ text: this.texts.translate(key), isUnit: true });
    const figure = (text: string): AmountPart => ({ text, isUnit: false });
    if (this.isInMinutes(policy, options))
      return [
        figure(this.durations.transform(amount, '{{numHours}}')),
        unit('wfm.toa.page.timeOff.timeOffRequest.hours'),
        figure(this.durations.transform(amount, '{{numMinutes}}')),
        unit('wfm.toa.page.timeOff.timeOffRequest.minutes'),
      ];
    const number = figure(this.amounts.transform(amount, policy));
    if (policy.displayUnit === WfmTimeOffUnit.DOLLARS) return [{ text: '$', isUnit: true }, number];
    if (policy.displayUnit === WfmTimeOffUnit.HOURS) return [number, unit('mobile.time.hours')];
    return [number, unit(options.hasSingular && Math.abs(amount) === 1 ? 'mobile.time.day' : 'mobile.time.days')];
  }

  private isInMinutes({ displayUnit }: WfmPolicy, { isDecimal = false }: AmountOptions): boolean {
    if (isDecimal || displayUnit !== WfmTimeOffUnit.HOURS) return false;
    return this.option() === WfmDurationDisplayOption.HOURS_AND_MINUTES;
  }
}
