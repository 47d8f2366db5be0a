/*
 * Works out what a single history record has changed, cut down to what the viewer's rights allow.
 * The salary and job parts each return an object that has keys only for what there is to tell;
 * these are spread into one, and no keys means no changes. An absent key therefore differs from a
 * key holding an empty text or -1, which says that a value was taken away. Any key added without a
 * condition would make every record look changed.
 */
import {
  Described,
  EmploymentHistoryItem,
  EmploymentHistoryItemDetails,
  EmploymentHistoryType,
  HistoryValueChange,
  JobHistoryDetail,
  JobHistoryRecord,
  OtherRate,
  RatesData,
  SalaryHistoryDetail,
} from './job-history.model';

/**
 * Each right opens its own part of the details. The same object also steers the choice of the
 * summary in history-items.
 */
export interface HistoryRights {
  readonly salary: boolean;
  readonly job: boolean;
  readonly status: boolean;
}

type Details = EmploymentHistoryItemDetails;
type Found = Partial<Details>;
/**
 * The part itself may be missing, and being there isn't enough: its changed flag says whether the
 * value is new.
 */
type Change<T> = HistoryValueChange<T> | null | undefined;

/** Stands for a new number that is missing. */
const MISSING = -1;
/**
 * Fixes the order in which the rates are told. `as const` keeps the names literal, so they can
 * index the typed rates.
 */
const OTHER_RATES = [
  ['otherRate1', 'pellix.OtherRate1'],
  ['otherRate2', 'pellix.OtherRate2'],
  ['otherRate3', 'pellix.OtherRate3'],
  ['otherRate4', 'pellix.OtherRate4'],
] as const;

/** Null where the viewer may know nothing of what has changed. */
export function transformHistoryItemDetails(
  record: JobHistoryRecord,
  item: Pick<EmploymentHistoryItem, 'id' | 'effectiveDate' | 'summaryType'>,
  rights: HistoryRights,
): Details | null {
  // Null differs from noChangesDetected, which is for a viewer who may look but finds nothing.
  if (!rights.salary && !rights.job && !rights.status) return null;
  const { salaryHistoryDetail, jobHistoryDetail, statusHistoryDetailDto, isStatusChange } = record;
  const status = statusHistoryDetailDto?.employeeStatusCode;
  // An unfulfilled condition spreads an empty object and leaves no key behind. isStatusChange is a
  // key like the others, so it counts as a change.
  const found: Found = {
    ...(rights.salary && salaryHistoryDetail ? salaryChanges(salaryHistoryDetail) : {}),
    ...(rights.job && jobHistoryDetail ? jobChanges(jobHistoryDetail, item.summaryType) : {}),
    ...(rights.status && isStatusChange && status?.changed ? { isStatusChange } : {}),
  };
  // otherRates is judged by its length, since the key is there even when the list is empty. One
  // unchanged rate gives an empty list, no other keys, and so noChangesDetected is true.
  const { otherRates, ...rest } = found;
  return {
    id: item.id,
    effectiveDate: item.effectiveDate,
    title: (isStatusChange ? status?.newValue?.description : record.reasonCode?.description) ?? '',
    ...found,
    noChangesDetected: Object.keys(rest).length === 0 && !otherRates?.length,
  };
}

/**
 * A raise from 50,000 to 55,000 USD by 10 percent gives both yearly amounts, 10 and the currency;
 * without a percentage it is told as 0. The currency is added only beside an amount that needs it,
 * or it would pass for a change by itself.
 */
function salaryChanges({ payRates, currencyCode, percentChange, otherRates }: SalaryHistoryDetail): Found {
  const currency = currencyCode?.newValue?.code;
  const annual = payRates?.annualSalaryRate;
  // Asks for no changed flag: a complete table of rates is told, and counts as a change, even if
  // none of them is new.
  const ratesData = toRatesData(payRates, currency);
  const changedRates = otherRates && getOtherRatesInfo(otherRates);
  return {
    // other rates are told in it as well
    ...(currency && (annual?.changed || changedRates?.length) && { salaryCurrency: currency }),
    ...(annual?.changed && {
      newYearlySalary: annual.newValue,
      prevYearlySalary: annual.oldValue,
      percentageSalaryChange: percentChange?.newValue ?? 0,
    }),
    ...(changedRates && { otherRates: changedRates }),
    ...(ratesData && { ratesData }),
  };
}

/** All four or none: half a table says nothing. */
function toRatesData(rates: SalaryHistoryDetail['payRates'], currencyCode: string | undefined): RatesData | null {
  // Turned into text before the test below, because 0 is falsy and '0' is not: an hourly rate of 0
  // keeps the table, a missing one drops it. The names must stay in the order of the list.
  const [hourly, weekly, period, annual] = [
    rates?.hourlyRate,
    rates?.weeklyRate,
    rates?.periodRate,
    rates?.annualSalaryRate,
  ].map((rate) => rate?.newValue?.toString());
  return currencyCode && hourly && weekly && period && annual ? { currencyCode, hourly, weekly, period, annual } : null;
}

/**
 * An unchanged rate adds an empty list, which flatMap swallows. A rate that went from 5 to null is
 * kept as -1 with 5 as its old value.
 */
function getOtherRatesInfo(rates: NonNullable<SalaryHistoryDetail['otherRates']>): OtherRate[] {
  return OTHER_RATES.flatMap(([name, translationStr]) => {
    const rate = rates[name];
    return rate?.changed ? [{ rate: { ...rate, newValue: rate.newValue ?? MISSING }, translationStr }] : [];
  });
}

function jobChanges(job: JobHistoryDetail, summaryType: EmploymentHistoryType): Found {
  const { altJobTitle, scheduledWorkHours, payPeriodCode, payScaleCode, payScaleStepNumber, employeeStatusCode } = job;
  // A termination tells its status even when that isn't flagged as changed, by way of the last
  // argument of described.
  const isTermination = summaryType === EmploymentHistoryType.Termination;
  const textOf = (value: Described | null | undefined): string => value?.description?.trim() ?? '';
  /** A new description is what counts: without one there is nothing to tell. */
  const described = (
    change: Change<Described>,
    tell: (now: string, before?: string) => Found,
    always = false,
  ): Found =>
    (change?.changed || always) && change?.newValue?.description
      ? tell(change.newValue.description, change.oldValue?.description)
      : {};
  // Two ways to treat a lost value meet here. Job title, full or part time, salaried or hourly and
  // status go through described and are left out without a new description. The others are told
  // all the same: an alternative title going from ' Boss ' to null gives an empty text after
  // 'Boss', and hours going from 40 to null give -1, while 40 to 0 stays 0.
  return {
    ...described(job.jobCode, (jobTitle, prevJobTitle) => ({ jobTitle, prevJobTitle })),
    ...(altJobTitle?.changed && {
      altJobTitle: altJobTitle.newValue?.trim() ?? '',
      prevAltJobTitle: altJobTitle.oldValue?.trim() ?? null,
    }),
    ...(scheduledWorkHours?.changed && {
      scheduledWorkHours: scheduledWorkHours.newValue ?? MISSING,
      prevScheduledWorkHours: scheduledWorkHours.oldValue,
    }),
    ...(payPeriodCode?.changed && {
      payPeriod: payPeriodCode.newValue?.description ?? '',
      prevPayPeriod: payPeriodCode.oldValue?.description,
    }),
    ...described(job.fullOrPartTimeCode, (fullOrPartTime, prevFullOrPartTime) => ({
      fullOrPartTime,
      prevFullOrPartTime,
    })),
    ...described(job.salaryOrHourlyCode, (salaryOrHourly, prevSalaryOrHourly) => ({
      salaryOrHourly,
      prevSalaryOrHourly,
    })),
    ...described(
      employeeStatusCode,
      (employeeStatus, prevEmployeeStatus) => ({ employeeStatus, prevEmployeeStatus }),
      isTermination,
    ),
    ...(payScaleCode?.changed && {
      payScale: textOf(payScaleCode.newValue),
      prevPayScale: textOf(payScaleCode.oldValue) || undefined,
    }),
    ...(payScaleStepNumber?.changed && {
      payScaleStepNumber: payScaleStepNumber.newValue ?? MISSING,
      prevPayScaleStepNumber: payScaleStepNumber.oldValue,
    }),
  };
}
