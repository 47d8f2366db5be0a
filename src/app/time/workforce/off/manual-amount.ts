import { roundHalfUp } from '../../../core/numbers/rounding';
import { WfmBalanceAdjustmentType, WfmTimeOffUnit } from './time-off';
import { WfmBalanceTransaction } from './toa.model';

export const isDaysOrDollarUnit = (unit: string | undefined): boolean =>
  unit === WfmTimeOffUnit.DAYS || unit === WfmTimeOffUnit.DOLLARS;

/** With the sign that the record type gives it; hours at full precision. */
export function getTimeUnitValue(
  value: number | null,
  minutes: number | null,
  hours: number | null,
  recordType: string | null,
): number {
  const amount = value ?? (60 * (hours ?? 0) + (minutes ?? 0)) / 60;
  return recordType === WfmBalanceAdjustmentType.SUBTRACTION && amount !== 0 ? -amount : amount;
}

/** A balance that nothing was added to has been lowered. */
export const recordTypeOf = (value: number): WfmBalanceAdjustmentType =>
  value > 0 ? WfmBalanceAdjustmentType.ADDITION : WfmBalanceAdjustmentType.SUBTRACTION;

export const hoursAndMinutes = (value: number) => {
  const hours = Math.floor(Math.abs(value));
  return { hours, minutes: Math.round((Math.abs(value) - hours) * 60) };
};

/** What was booked, without its sign. */
export function getValue({ value, policy }: WfmBalanceTransaction, hoursText: string): string {
  const amount = Math.abs(value);
  const { accrualUnit, displayUnit, decimalPrecision } = policy;
  if (accrualUnit === WfmTimeOffUnit.DAYS) return `${amount} days`;
  if (accrualUnit === WfmTimeOffUnit.HOURS) {
    const { hours, minutes } = hoursAndMinutes(value);
    return `${hours}h ${minutes}m`;
  }
  if (accrualUnit !== WfmTimeOffUnit.DOLLARS) return '';
  const digits = decimalPrecision ?? 0;
  const number = roundHalfUp(amount, digits).toFixed(digits);
  if (displayUnit === WfmTimeOffUnit.HOURS) return `${number} ${hoursText}`;
  return displayUnit === WfmTimeOffUnit.DOLLARS ? `$ ${number}` : '';
}
