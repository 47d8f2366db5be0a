/*
 * Turns the newest pay with hours at one company into the settings from which a modelled paycheck
 * starts. Payroll figures come in as cents and hundredths of hours and go out as dollars and
 * hours. The result has the fields that calculate in modelled-pay.ts reads, so a change of unit or
 * name here has to be matched there.
 */
import { problem } from '../frame/answer';
import type { Employee } from '../workforce';
import { PLANT_ADDRESS } from './local-taxes';
import { keepsOldElections } from './pay-taxes';
import { payHistory, sum } from './payroll';
import { categoryOf, stateForm } from './withholding-questions';

/**
 * Goes with PLANT_ADDRESS, which lies in the same state; move both together.
 */
const HOME_STATE = 'IL';
/**
 * Also turns hundredths of hours into hours: 8000 becomes 80.
 */
const toDollars = (cents: number): number => cents / 100;

/** The last regular pay, and what it was reckoned from. */
export function settingsOf(employee: Employee, companyId: string, today: string) {
  // The search covers three pays of all companies together, not three of this one. A pay whose
  // hours are missing or zero is passed over, which also keeps the rates below from dividing by
  // zero.
  const pay = payHistory(employee, today, 3).find(
    ({ company, hundredthsOfHours }) => company.companyId === companyId && hundredthsOfHours,
  );
  if (!pay) throw problem(404, 'No regular pay at this company');
  // Decides two things at once: allowances or dollar amounts in the federal settings, and which
  // state form is asked for.
  const isOld = keepsOldElections(employee);
  // Stays in cents for the rates: cents by hundredths of hours give dollars by the hour, since
  // both hundreds cancel. 200000 cents over 8000 hundredths make 25, kept to four decimals.
  const gross = sum(pay.earnings);
  const hours = toDollars(pay.hundredthsOfHours!);
  return {
    companyId,
    totalEarningAmount: toDollars(gross),
    totalDeductionAmount: toDollars(sum(pay.deductions)),
    totalTaxAmount: toDollars(sum(pay.taxes)),
    regularPay: {
      payFrequency: 'S',
      scheduledHours: hours,
      annualSalary: toDollars(employee.annualPay),
      payRate: Math.round((gross / pay.hundredthsOfHours!) * 10_000) / 10_000,
    },
    earnings: pay.earnings.map(({ name, cents }, at) => ({
      recordId: at + 1,
      description: name,
      payType: 'HoursPayRate',
      flatAmount: 0,
      hours,
      payRate: Math.round((cents / pay.hundredthsOfHours!) * 10_000) / 10_000,
      calculatedAmount: toDollars(cents),
      regularPay: true,
      fromLastPayStatement: true,
      exemptFromFIT: false,
      exemptFromSOC: false,
      exemptFromState: false,
      exemptFromLocal: false,
      exemptFromMED: false,
      isSupplementalWages: false,
      taxCategory: '',
      taxReportingType: '',
    })),
    deductions: pay.deductions.map(({ name, cents }, at) => {
      // Known by its exact name alone. Savings go out as a share of gross, 0.06 and not 6, with a
      // flat amount of 0; anything else is a flat amount under category 125, with the first three
      // letters of its name as code.
      const isSaving = name === '401(k)';
      return {
        recordId: at + 1,
        code: isSaving ? '401K' : name.slice(0, 3).toUpperCase(),
        description: name,
        payType: isSaving ? 'Percent' : 'FlatAmount',
        flatAmount: isSaving ? 0 : toDollars(cents),
        rateOrPct: isSaving ? 0.06 : 0,
        calculatedAmount: toDollars(cents),
        calcMethod: isSaving ? 'PCT' : 'AMT',
        taxCategory: categoryOf(isSaving ? '401K' : '125'),
        fromLastPayStatement: true,
      };
    }),
    federalTaxSettings: {
      has2020FederalW4: !isOld,
      filingStatus: 'S',
      fedTaxExempt: false,
      socTaxExempt: false,
      medicareTaxExempt: false,
      additionalWithholding: 0,
      ...(isOld
        ? { totalAllowancesClaimed: 1 }
        : { hasMultipleJobs: false, hasIncomeUnder: true, dependentAmount: 0, otherIncome: 0, deductionAmount: 0 }),
    },
    stateAbbreviation: HOME_STATE,
    stateTaxSettings: {
      useFederalElections: false,
      allowances: 0,
      additionalWithholding: 0,
      exempt: false,
      filingStatus: null,
      totalAllowancesClaimed: 1,
    },
    stateTaxInfoSetup: stateForm(HOME_STATE, isOld ? 0 : -1),
    workAddress: PLANT_ADDRESS,
    localTaxes: [],
  };
}
