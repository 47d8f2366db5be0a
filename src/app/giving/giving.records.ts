import { CalendarDay } from '../core/dates/time-kinds';
import { DonationStatus } from './giving-formats';

/** A good cause for which the company collects donations. */
export interface Campaign {
  readonly campaignId: string;
  readonly name: string;
  /** Markup; `GIVING_DESCRIPTION_SANITIZER_CONFIG` cleans it. */
  readonly description: string;
  /** A whole CSS background image, used as it stands. Empty without a picture. */
  readonly imageUrl: string;
  /** Its last day. */
  readonly campaignEndDate?: CalendarDay;
  /** The last pay date on which a recurring donation is taken. */
  readonly deductionEndDate?: CalendarDay;
  readonly isTaxDeductible: boolean;
  /** What the company adds, in percent of a donation. */
  readonly companyMatch?: number;
  /** Above 0 the campaign has one. */
  readonly goal?: number;
  /** By all employees. */
  readonly totalEmployeesPledged: number;
  readonly allowRecurring: boolean;
}

/** A company through whose payroll the user can donate. */
export interface DonationCompany {
  readonly companyId: string;
  readonly name: string;
  readonly possibleDeductionDates: readonly CalendarDay[];
}

/** A campaign as its forms need it. */
export interface CampaignDetail extends Campaign {
  /** At most three. */
  readonly presetAmounts: readonly number[];
  readonly maxAmount: number;
  readonly companies: readonly DonationCompany[];
  readonly defaultCompanyId: string;
}

/** One deduction of the signed-in employee; a recurring one stands for those that follow it. */
export interface Donation {
  readonly donationId: string;
  readonly campaignId: string;
  readonly campaignName: string;
  readonly amount: number;
  readonly donationDate: CalendarDay;
  readonly isRecurring: boolean;
  readonly status: DonationStatus;
  readonly companyId: string;
}

export interface DonationYearTotal {
  readonly year: number;
  readonly total: number;
}

export interface CampaignDonationTotal {
  readonly campaignId: string;
  readonly campaignName: string;
  readonly total: number;
}

/** What has been taken in one year. */
export interface DonationYtdSummary {
  readonly year: number;
  readonly campaigns: readonly CampaignDonationTotal[];
}

/** All that the employee gives to one campaign in one year. */
export interface CampaignDonationYearTotal {
  readonly year: string;
  readonly total: number;
}

/** Whose donations to which campaign in which year, as the address of the history page has them. */
export interface CampaignYear {
  readonly campaignId: string;
  readonly employeeId: string;
  /** Four digits. */
  readonly year: string;
}

/** The core form's answers. */
export interface DonationChoice {
  readonly amount: number;
  readonly companyId: string;
  readonly deductionStartDate: CalendarDay;
}
export interface NewDonation extends DonationChoice {
  readonly campaignId: string;
  readonly isRecurring: boolean;
}
export interface DonationEdit extends DonationChoice {
  readonly donationId: string;
  readonly campaignId: string;
  readonly employeeId: string;
}
export interface DonationStop {
  readonly eeId: string;
  readonly campaignId: string;
  readonly donationId: string;
  readonly year: string;
}
