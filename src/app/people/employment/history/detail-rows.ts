import { formatDate } from '../../../core/dates/date-format';
import { formatMoneyWithCode } from '../../../core/numbers/money';
import { ShownTexts } from '../../../core/text/shown-texts';
import { FactRow } from '../views/fact-rows.component';
import { EmploymentHistoryItemDetails } from './job-history.model';
import { yearlyPay } from './yearly-pay';

type Details = EmploymentHistoryItemDetails;
/** A text or a number of the details, its value before, and its caption. An absent one hasn't changed. */
type Fact = readonly [now: string | number | undefined, before: string | number | null | undefined, caption: string];

const NO_VALUE = { translationKey: 'mobile.people.history.noValue' };

function factRow([now, before, translationKey]: Fact): FactRow[] {
  if (now === undefined) return [];
  const isMissing = now === '' || (typeof now === 'number' && now < 0);
  return [
    {
      value: isMissing ? NO_VALUE : { value: String(now) },
      previous: before === null || before === undefined || before === '' ? undefined : String(before),
      caption: { translationKey },
    },
  ];
}

/** Hours of 0 are hours; a step of 0 is none. */
const hoursBefore = ({ prevScheduledWorkHours: hours }: Details) => (hours && hours < 0 ? null : hours);

function salaryRow(details: Details, language: string, texts: Pick<ShownTexts, 'translate'>): FactRow[] {
  const { newYearlySalary, prevYearlySalary, percentageSalaryChange, salaryCurrency, ratesData } = details;
  if (!newYearlySalary) return [];
  return [
    {
      value: { value: yearlyPay(newYearlySalary, salaryCurrency, language, texts) },
      previous: prevYearlySalary ? yearlyPay(prevYearlySalary, salaryCurrency, language, texts) : undefined,
      percentChange: percentageSalaryChange,
      caption: { translationKey: 'pellix.PayRate' },
      hasCalculations: !!ratesData,
    },
  ];
}

const otherRateRows = ({ otherRates, salaryCurrency }: Details, language: string): FactRow[] =>
  (otherRates ?? []).map(({ rate: { newValue, oldValue }, translationStr }, at) => ({
    value: (newValue ?? -1) < 0 ? NO_VALUE : { value: formatMoneyWithCode(newValue ?? 0, language, salaryCurrency) },
    previous: oldValue ? formatMoneyWithCode(oldValue, language, salaryCurrency) : undefined,
    caption: { translationKey: translationStr },
    valueKey: `new-rate-item${at}`,
    previousKey: `prev-rate-item${at}`,
  }));

/** All that an event has changed, each with what it was before. */
export function detailRows(details: Details, language: string, texts: Pick<ShownTexts, 'translate'>): FactRow[] {
  if (details.noChangesDetected) {
    return [{ value: { translationKey: 'mobile.people.noChangesEmploymentHistoryItem' } }];
  }
  const { isStatusChange, title, effectiveDate } = details;
  const facts: readonly Fact[] = [
    [details.jobTitle || undefined, details.prevJobTitle, 'pellix.Title'],
    [details.altJobTitle, details.prevAltJobTitle, 'pellix.AlternateTitle'],
    [details.employeeStatus || undefined, details.prevEmployeeStatus, 'pellix.Status'],
    [details.scheduledWorkHours, hoursBefore(details), 'pellix.ScheduledHours'],
    [details.payPeriod, details.prevPayPeriod, 'pellix.Payperiod'],
    [details.fullOrPartTime || undefined, details.prevFullOrPartTime, 'pellix.FullTime'],
    [details.salaryOrHourly || undefined, details.prevSalaryOrHourly, 'pellix.HourlySalaried'],
    [details.payScale, details.prevPayScale, 'pellix.PayScale'],
    [details.payScaleStepNumber, details.prevPayScaleStepNumber || null, 'mobile.people.payScaleStepNumber'],
  ];
  return [
    {
      value: { translationKey: title },
      caption: { translationKey: isStatusChange ? 'pellix.Status' : 'pellix.Reason' },
    },
    {
      value: { value: formatDate(effectiveDate, language, 'longDate') },
      caption: { translationKey: 'pellix.EffectiveDate' },
    },
    ...salaryRow(details, language, texts),
    ...otherRateRows(details, language),
    ...facts.flatMap(factRow),
  ];
}
