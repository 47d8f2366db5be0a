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

/** Without the sign. 7.9999 hours are 8 hours, not 7 and 60 minutes. */
export const hoursAndMinutes = (value: number) => {
  const total = Math.round(Math.abs(value) * 60);
  return { hours: Math.floor(total / 60), minutes: total % 60 };
};

/** The fields hold whole minutes: 1.33 hours that nobody has changed stay 1.33. */
export function correctedHours(typed: number, booked: number | undefined): number {
  if (booked === undefined) return typed;
  const { hours, minutes } = hoursAndMinutes(booked);
  return typed === getTimeUnitValue(null, minutes, hours, recordTypeOf(booked)) ? booked : typed;
}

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
